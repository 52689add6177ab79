import { DestroyRef, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { MenuTerms } from '../../core/menus';
import { NavService } from '../../core/navigation';
import { LibraryFunctionService } from '../../core/product';
import type { ServerProduct } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { isOnSale, ProductGate } from '../../order/gate';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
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
  private readonly order = inject(OrderService);
  private readonly router = inject(Router);
  private readonly terms = inject(MenuTerms);
  private readonly texts = inject(VariablesStateService);
  /** The set that is looked up. Another tap on it is the same wish, and one on another card takes its place. */
  private wanted?: string;

  /** A shop without a cart only shows its products: they open unchecked. */
  async openProductModal(card: ProductCard): Promise<void> {
    if (this.cartStore.isForSale) await this.enter(card);
    else await this.showProduct(card);
  }

  /** Adds the first step, unless there is something to choose. A row's button does so even while the search is in use. */
  async onProductPriceClick(card: ProductCard, isSearchFocus = false): Promise<void> {
    const { row } = card;
    const hasChoices = this.functions.checkModifiers(row) || this.functions.checkKit(row);
    if (isSearchFocus && (hasChoices || card.viewType !== 'row')) return;
    if (!isOnSale(row.product)) return;
    if (hasChoices) await this.enter(card);
    else await this.gate.put({ product: row.product });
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
  private async enter(card: ProductCard): Promise<void> {
    const { product } = card.row;
    if (product.id === this.wanted) return;
    this.wanted = undefined;
    const { chosen } = this.terms;
    if (!isOnSale(product) || !(await this.gate.mayEnter(product))) return;
    await this.showProduct(card, chosen === this.terms.chosen);
  }

  /**
   * From the slider a set opens in the product's own sheet, which has rows for its items. A guest who has chosen the café
   * only on the way gets the product as that café sells it, not as the card has it (`isAsOnCard`).
   */
  private async showProduct({ row, viewType, fromSlider }: ProductCard, isAsOnCard = true): Promise<void> {
    const { id, is_hidden } = row.product;
    if (this.functions.checkKit(row) && !fromSlider) {
      const product = isAsOnCard ? row.product : await this.findSet(id);
      if (product)
        await this.nav.openModal('ShopProductViewComboModal', { cssClass: 'large-height' }, { product });
      return;
    }
    const shown = isAsOnCard
      ? { product: row.product }
      : { productId: id, showCaseId: this.order.getProdctShowCaseId() };
    const inputs = { ...shown, viewType, hideProduct: !!is_hidden };
    await this.nav.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, inputs);
  }

  /** Nothing when the guest has turned to something else meanwhile, or has been told why there is no such set. */
  private async findSet(id: string): Promise<ServerProduct | null | undefined> {
    const page = this.router.url;
    const menu = this.order.getProdctShowCaseId() ?? undefined;
    this.wanted = id;
    const found = await this.functions.getProductFromProductId(this.destroyRef, id, menu);
    if (this.wanted !== id) return undefined;
    this.wanted = undefined;
    if (page !== this.router.url) return undefined;
    if (found === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    return found;
  }
}
