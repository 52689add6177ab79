import { DestroyRef, inject, Injectable } from '@angular/core';
import { LibraryFunctionService, type ProductListNoAuth, productsOf } from '../../core/product';
import { CartStore } from '../params';
import { ShopSettingsStore } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

/**
 * Finds the showcase for a product or a category, and so the brand. Old orders, products of the main page and links do not
 * name it, but the menus do.
 */
@Injectable({ providedIn: 'root' })
export class MenuFinder {
  private readonly destroyRef = inject(DestroyRef);
  private readonly functions = inject(LibraryFunctionService);
  private readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly shop = inject(ShopSettingsStore);

  /**
   * The showcase that sells most of these products; of equal ones, one of the order's `showCaseIds`, and of these the
   * chosen one, else the main one of a brand. An empty text when none sells any, null when a menu can't be loaded, which
   * the guest has been told unless it `isQuiet`.
   */
  find(productIds: string[], isQuiet = false): Promise<string | null> {
    const countIn = (menu: ProductListNoAuth | null) => {
      const sold = productsOf(menu).map(({ id }) => id);
      return productIds.filter((id) => sold.includes(id)).length;
    };
    return this.findBest(productIds.length, countIn, isQuiet);
  }

  /** The showcase with this category, or an answer as that of `find`. */
  findByCategory(categoryId: string): Promise<string | null> {
    return this.findBest(1, (menu) => Number(Object.values(menu ?? {}).some(({ id }) => id === categoryId)));
  }

  private async findBest(
    most: number,
    countIn: (menu: ProductListNoAuth | null) => number,
    isQuiet = false,
  ): Promise<string | null> {
    const all = this.shop.getShowCaseListByCity(this.place.cityId).map(({ id }) => id);
    if (all.length < 2) return all.at(0) ?? '';
    const chosen = all.filter((id) => id === this.cartStore.showCaseId);
    const brandOf = (id: string) => this.shop.getBrandIdByShowCaseId(id) ?? '';
    const ofType = this.orderType.showCaseIds;
    const main = all.filter((id) => id === this.shop.getShowCaseIdByBrandId(brandOf(id), ofType));
    const inOrder = [...chosen, ...main, ...all];
    let best = { id: '', count: 0 };
    try {
      for (const id of new Set([...inOrder.filter((id) => ofType.includes(id)), ...inOrder])) {
        const question = { product_showcase_id: id };
        const menu = await this.functions.getProductsForSliderNoAuth(question, this.destroyRef, isQuiet);
        const count = countIn(menu);
        if (count > best.count) best = { id, count };
        if (count === most) break;
      }
      return best.id;
    } catch {
      return null;
    }
  }
}
