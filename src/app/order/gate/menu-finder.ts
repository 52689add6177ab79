import { DestroyRef, inject, Injectable } from '@angular/core';
import { LibraryFunctionService, productsOf } from '../../core/product';
import { OrderService } from '../set-up';
import { ShopSettingsStore } from '../settings';
import { OrderSalePointStateService } from '../type-and-place';

/**
 * Finds the brand for a product. Old orders and products of the main page do not name it, but the menus of the brands
 * do.
 */
@Injectable({ providedIn: 'root' })
export class MenuFinder {
  private readonly destroyRef = inject(DestroyRef);
  private readonly functions = inject(LibraryFunctionService);
  private readonly order = inject(OrderService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly shop = inject(ShopSettingsStore);

  /**
   * The showcase that sells most of these products; of two equal ones, the chosen one. An empty text when none sells
   * any, null when a menu can't be loaded, which the guest has been told.
   */
  async find(productIds: string[]): Promise<string | null> {
    const all = this.shop.getShowCaseListByCity(this.place.cityId).map(({ id }) => id);
    if (all.length < 2) return all.at(0) ?? '';
    const own = this.order.getProdctShowCaseId();
    const chosen = all.filter((id) => id === own);
    let best = { id: '', count: 0 };
    try {
      for (const id of new Set([...chosen, ...all])) {
        const count = await this.countSold(id, productIds);
        if (count > best.count) best = { id, count };
        if (count === productIds.length) break;
      }
      return best.id;
    } catch {
      return null;
    }
  }

  private async countSold(product_showcase_id: string, productIds: string[]): Promise<number> {
    const menu = await this.functions.getProductsForSliderNoAuth({ product_showcase_id }, this.destroyRef);
    const sold = productsOf(menu).map(({ id }) => id);
    return productIds.filter((id) => sold.includes(id)).length;
  }
}
