import { inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { LibraryFunctionService } from '../../core/product';
import { ShopCartService } from '../../order/cart';
import { OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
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
  private readonly cart = inject(ShopCartService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  private readonly shop = inject(ShopSettingsStore);
  /** Products for which the order is being set up: a second tap on one of them is the same wish. */
  private readonly beingChecked = new Set<string>();

  /** A shop without a cart only shows its products: a list opens them unchecked, the slider not at all. */
  async openProductModal(card: ProductCard): Promise<void> {
    const mayOpen = this.shop.hide_mobile_app_cart ? !card.fromSlider : await this.checkProduct(card.row);
    if (mayOpen) await this.showProduct(card);
  }

  /** Adds the first step, unless there is something to choose. A row's button does so even while the search is in use. */
  async onProductPriceClick(card: ProductCard, isSearchFocus = false): Promise<void> {
    const { row } = card;
    const hasChoices = this.functions.checkModifiers(row) || this.functions.checkKit(row);
    if (isSearchFocus && (hasChoices || card.viewType !== 'row')) return;
    if (!this.hasPriceTap(card) || !(await this.checkProduct(row))) return;
    if (hasChoices) await this.showProduct(card);
    else this.addOneItemToCart(row);
  }

  hasPriceTap({ viewType, fromSlider }: ProductCard): boolean {
    return !this.shop.hide_mobile_app_cart || (viewType === 'row' && !fromSlider);
  }

  addOneItemToCart(row: ProductRow): void {
    if (!isAvailable(row) || !isActive(row)) return;
    this.cart.handleAddItem({ product: row.product });
    void this.cart.remoteCalcCart();
  }

  removeOneItemFromCart(row: ProductRow): void {
    if (isAvailable(row)) this.cart.removeItem(row.product);
  }

  /** Asks for what the order lacks; true when the product may then go into the cart. */
  private async checkProduct(row: ProductRow): Promise<boolean> {
    const { order, beingChecked } = this;
    const { id } = row.product;
    if (!isAvailable(row) || !isActive(row) || beingChecked.has(id)) return false;
    beingChecked.add(id);
    await order.prepareCartData(row).finally(() => beingChecked.delete(id));
    return (
      !order.isExcludedInDelivery(row) && !order.isExcludedInTakeAway(row) && !order.isInvalidOrderParams()
    );
  }

  /** From the slider a set opens in the product's own sheet, which has rows for its items. */
  private async showProduct({ row, viewType, fromSlider }: ProductCard): Promise<void> {
    const { product } = row;
    if (this.functions.checkKit(row) && !fromSlider) {
      await this.nav.openModal('ShopProductViewComboModal', { cssClass: 'large-height' }, { product });
      return;
    }
    const inputs = { product, viewType, hideProduct: !!product.is_hidden };
    await this.nav.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, inputs);
  }
}
