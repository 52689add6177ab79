import { DestroyRef, inject, Injectable } from '@angular/core';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import type { CartKit, CartModifiers, CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService } from '../../core/product';
import type { ServerProduct } from '../../core/server';
import { ShopCartService } from '../../order/cart';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { stepsBetween } from './product-count';

/** A product as the guest wants it in the cart. */
interface ChosenProduct {
  product: CartProductRecord;
  count: number;
  modifiers: CartModifiers;
  kit?: CartKit;
}

/** The ways from a product's sheet into the cart. They go on when the sheet closes meanwhile. */
@Injectable({ providedIn: 'root' })
export class ProductToCartService {
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly products = inject(LibraryFunctionService);
  private readonly destroyRef = inject(DestroyRef);

  /** False when the guest has not logged in or chosen no order type: the cart stays as it is. */
  async put(chosen: ChosenProduct, entersShop: boolean): Promise<boolean> {
    if (entersShop) {
      await this.nav.shopCategoryList();
      if (!this.auth.isLogged()) return false;
    }
    if (!(await this.order.setupOrderType(true))) return false;
    if (!chosen.product.is_promotional) this.addRemoveItem(chosen);
    this.cart.handleUpdateMetrics(chosen);
    void this.cart.remoteCalcCart();
    return true;
  }

  /** Adds one step. Answers with what was added. */
  async putRecommended(productId: string): Promise<ServerProduct | undefined> {
    const found = await this.findProduct(productId);
    if (!found) return undefined;
    this.cart.handleAddItem({ product: this.products.getProduct(found).product });
    void this.cart.remoteCalcCart(true);
    return found;
  }

  private async findProduct(id: string): Promise<ServerProduct | undefined> {
    const { showCaseId } = this.cartStore;
    const params = { ...this.order.getOrderParams(), ...(showCaseId && { product_showcase_id: showCaseId }) };
    // A failed load has been shown to the guest.
    const categories = await this.products
      .getProductsForSliderNoAuth(params, this.destroyRef)
      .catch(() => null);
    return Object.values(categories ?? {}).find((category) => category?.products?.[id])?.products[id];
  }

  /** Step by step, as the cart counts and reports. */
  private addRemoveItem({ count: wanted, ...item }: ChosenProduct): void {
    const { product } = item;
    const inCart = this.cart.countProduct(product.id);
    for (const count of stepsBetween(product, inCart, wanted)) {
      if (wanted > inCart) this.cart.handleAddItem({ ...item, count });
      else this.cart.remove({ product });
    }
  }
}
