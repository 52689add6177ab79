import { inject, InjectionToken, Injector } from '@angular/core';
import type { ShopAtStart } from '../../order/at-start';

/** Loads the shop's part of the start: it stands above the shell, and its code comes while the server answers. */
export const SHOP = new InjectionToken<() => Promise<ShopAtStart>>('the shop at the start', {
  factory: () => {
    const injector = inject(Injector);
    return async () => injector.get((await import('../../order/at-start')).ShopAtStart);
  },
});
