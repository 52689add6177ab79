import { inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { LibraryFunctionService } from '../../core/product';
import { isOnSale, ProductGate } from '../../order/gate';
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
  private readonly cart = inject(ShopCartService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly nav = inject(NavService);
  private readonly gate = inject(ProductGate);
  private readonly shop = inject(ShopSettingsStore);

  /** A shop without a cart only shows its products: they open unchecked. */
  async openProductModal(card: ProductCard): Promise<void> {
    if (this.shop.hide_mobile_app_cart || (await this.mayEnter(card))) await this.showProduct(card);
  }

  /** Adds the first step, unless there is something to choose. A row's button does so even while the search is in use. */
  async onProductPriceClick(card: ProductCard, isSearchFocus = false): Promise<void> {
    const { row } = card;
    const hasChoices = this.functions.checkModifiers(row) || this.functions.checkKit(row);
    if (isSearchFocus && (hasChoices || card.viewType !== 'row')) return;
    if (!this.hasPriceTap(card) || !isOnSale(row.product)) return;
    if (!hasChoices) await this.gate.put({ product: row.product });
    else if (await this.mayEnter(card)) await this.showProduct(card);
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

  /** A card says by its looks that its product is not to be had, and takes no tap. */
  private async mayEnter({ row: { product } }: ProductCard): Promise<boolean> {
    return isOnSale(product) && this.gate.mayEnter(product);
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
