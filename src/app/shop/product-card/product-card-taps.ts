import { DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { MenuTerms } from '../../core/menus';
import { NavService } from '../../core/navigation';
import type { CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { isOnSale, ProductGate } from '../../order/gate';
import { CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { ShopCartService } from '../../order/shop-cart';
import type { ProductRow, ViewType } from '../catalogue/product-row';

export interface ProductCard {
  row: ProductRow;
  viewType: ViewType;
  fromSlider: boolean;
}

export const isAvailable = ({ product }: ProductRow): boolean => product.available_today !== false;
export const isActive = ({ product }: ProductRow): boolean => product.is_active !== false;

/** What the taps on a product's card do. */
@Injectable({ providedIn: 'root' })
export class ProductCardTaps {
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly destroyRef = inject(DestroyRef);
  private readonly functions = inject(LibraryFunctionService);
  private readonly nav = inject(NavService);
  private readonly gate = inject(ProductGate);
  private readonly shop = inject(ShopSettingsStore);
  private readonly terms = inject(MenuTerms);
  private readonly texts = inject(VariablesStateService);

  /** A shop without a cart only shows its products: they open unchecked. */
  async openProductModal(card: ProductCard): Promise<void> {
    const { product } = card.row;
    const shown = this.shop.hide_mobile_app_cart ? product : await this.enter(product);
    if (shown) await this.showProduct(shown, card);
  }

  /** Adds the first step, unless there is something to choose. A row's button does so even while the search is in use. */
  async onProductPriceClick(card: ProductCard, isSearchFocus = false): Promise<void> {
    const { row } = card;
    const hasChoices = this.functions.checkModifiers(row) || this.functions.checkKit(row);
    if (isSearchFocus && (hasChoices || card.viewType !== 'row')) return;
    if (!this.hasPriceTap(card) || !isOnSale(row.product)) return;
    if (!hasChoices) return void (await this.gate.put({ product: row.product }));
    const shown = await this.enter(row.product);
    if (shown) await this.showProduct(shown, card);
  }

  hasPriceTap({ viewType, fromSlider }: ProductCard): boolean {
    return !this.shop.hide_mobile_app_cart || (viewType === 'row' && !fromSlider);
  }

  /** One more of what is in the cart. */
  addOneItemToCart({ product }: ProductRow): void {
    if (!isOnSale(product)) return;
    this.cart.handleAddItem({ product });
    void this.cart.remoteCalcCart();
  }

  removeOneItemFromCart(row: ProductRow): void {
    if (isAvailable(row)) this.cart.removeItem(row.product);
  }

  /**
   * The product, if it may go into the cart. A guest who has chosen the café only on the way gets it as that café sells it.
   * A card says by its looks that its product is not to be had, and takes no tap.
   */
  private async enter(product: CartProductRecord): Promise<CartProductRecord | null | undefined> {
    const { chosen } = this.terms;
    if (!isOnSale(product) || !(await this.gate.mayEnter(product))) return undefined;
    if (chosen === this.terms.chosen) return product;
    const menu = this.cartStore.showCaseId ?? undefined;
    const found = await this.functions.getProductFromProductId(this.destroyRef, product.id, menu);
    if (found === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    return found;
  }

  /** From the slider a set opens in the product's own sheet, which has rows for its items. */
  private async showProduct(
    product: CartProductRecord,
    { row, viewType, fromSlider }: ProductCard,
  ): Promise<void> {
    if (this.functions.checkKit({ product }) && !fromSlider) {
      await this.nav.openModal('ShopProductViewComboModal', { cssClass: 'large-height' }, { product });
      return;
    }
    const inputs = { product, viewType, hideProduct: !!row.product.is_hidden };
    await this.nav.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, inputs);
  }
}
