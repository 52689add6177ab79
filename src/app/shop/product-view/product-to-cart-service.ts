import { DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import type { CartKit, CartModifiers, CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { cartKeyOf } from '../../order/cart';
import { ProductGate } from '../../order/gate';
import { CartStore } from '../../order/params';
import { MenuFinder, OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
import { ShopCartService } from '../../order/shop-cart';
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
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly products = inject(LibraryFunctionService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly gate = inject(ProductGate);
  private readonly menus = inject(MenuFinder);
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);

  /** False: it did not go in, and the guest knows why. */
  async put(wanted: ChosenProduct, entersShop: boolean): Promise<boolean> {
    const isInCart = this.cart.countProduct(cartKeyOf(wanted.product)) > 0;
    const isReady = !entersShop && (isInCart || (await this.order.hasBrand()));
    const chosen = isReady ? wanted : await this.enterShop(wanted);
    if (!chosen) return false;
    const apply = () => {
      if (!chosen.product.is_promotional) this.addRemoveItem(chosen);
      this.cart.handleUpdateMetrics(chosen);
    };
    if (!this.cart.countProduct(cartKeyOf(chosen.product))) return this.gate.put(chosen, { enter: apply });
    if (!(await this.order.setupOrderType())) return false;
    apply();
    void this.cart.remoteCalcCart();
    return true;
  }

  /** With several brands the guest gets what the brand of the order sells, and may choose that brand on the way. */
  private async enterShop(wanted: ChosenProduct): Promise<ChosenProduct | undefined> {
    const isInShop = await this.nav.shopCategoryList();
    const { id } = wanted.product;
    const { lacksBrand } = this.order;
    if (!(lacksBrand ? await this.order.waitForBrand() : isInShop)) return undefined;
    if (!this.shop.is_brands_enabled) return wanted;
    if (!lacksBrand && !(await this.takeBrandOf(id))) return undefined;
    const menu = this.cartStore.showCaseId ?? undefined;
    const product = await this.products.getProductFromProductId(this.destroyRef, id, menu);
    if (product) return { ...wanted, product };
    if (product === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    return undefined;
  }

  /** False when the guest goes on with the order of another brand, or the menus can't be had. */
  private async takeBrandOf(productId: string): Promise<boolean> {
    const menu = await this.menus.find([productId]);
    const brandId = menu && this.shop.getBrandIdByShowCaseId(menu);
    if (!brandId) return menu !== null;
    return (await this.order.takeBrand(brandId)) === 'new';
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
