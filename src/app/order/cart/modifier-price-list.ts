import { Injectable } from '@angular/core';
import type { ModifierPrices } from './line-cost';

/** The prices of the modifiers that the app has met: a cart line names its modifiers by id alone. */
@Injectable({ providedIn: 'root' })
export class ModifierPriceList {
  /** Another record after each change of a price, by which the cart knows that its sums may have changed. */
  modifiersDataInfo: ModifierPrices = {};

  /** Later prices replace earlier ones. */
  save(prices: ModifierPrices): void {
    const isNew = ([id, info]: [string, ModifierPrices[string]]) =>
      this.modifiersDataInfo[id]?.price !== info?.price;
    if (Object.entries(prices).some(isNew)) this.modifiersDataInfo = { ...this.modifiersDataInfo, ...prices };
  }
}
