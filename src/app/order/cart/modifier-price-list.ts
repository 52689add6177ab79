import { Injectable } from '@angular/core';
import type { ModifierPrices } from './line-cost';

/** The prices of all modifiers that the app has seen. A line of the cart may have no more than their ids. */
@Injectable({ providedIn: 'root' })
export class ModifierPriceList {
  /** Replaced by a new record when a price changes: so the cart sees that its sums may have changed. */
  modifiersDataInfo: ModifierPrices = {};

  /** Later prices replace earlier ones. */
  save(prices: ModifierPrices): void {
    const isNew = ([id, info]: [string, ModifierPrices[string]]) =>
      this.modifiersDataInfo[id]?.price !== info?.price;
    if (Object.entries(prices).some(isNew)) this.modifiersDataInfo = { ...this.modifiersDataInfo, ...prices };
  }
}
