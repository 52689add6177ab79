import { InjectionToken } from '@angular/core';
import type { ShopAtStart } from '../../order/at-start';

/** The shop's part of the start. It stands above the shell: `main.ts` hands it over. */
export const SHOP = new InjectionToken<ShopAtStart>('the shop at the start');
