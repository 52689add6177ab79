import { Injectable } from '@angular/core';
import type { ModifierPrices } from './line-cost';

/** The prices of the modifiers that the app has met: a cart line names its modifiers by id alone. */
@Injectable({ providedIn: 'root' })
export class ModifierPriceList {
  readonly modifiersDataInfo: Record<string, ModifierPrices[string]> = {};

  /** Later prices replace earlier ones. */
  save(prices: ModifierPrices): void {
    Object.assign(this.modifiersDataInfo, prices);
  }
}
