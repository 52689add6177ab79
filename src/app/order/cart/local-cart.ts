import { inject, Injectable } from '@angular/core';
import type {
  Cart,
  CartKitGroup,
  CartModifiers,
  CartProduct,
  CartProductRecord,
  Cutlery,
} from '../../core/order-records';
import { getDefaultFeature } from '../../core/product';
import type { ProductFeature } from '../../core/server';
import { Store } from '../../core/store';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { PresentService } from '../presents/present-service';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { type AddCartItem, cartKeyOf, type CartProducts, type RemoveCartItem } from './cart';
import { addUnits, removeUnits, withoutAmount } from './cart-lines';
import { modifierPricesOf } from './cart-reply';
import { CartReports } from './cart-reports';
import { sumCart } from './cart-sums';
import { lineCost, type Units } from './line-cost';
import { ModifierPriceList } from './modifier-price-list';
import { type OrderedUnits, withoutOrdered } from './ordered-lines';

export interface RemoveFromCart extends RemoveCartItem {
  /** The row of the cart page that loses the unit. While that row has units, no present is given back. */
  fromCartCount?: { count: number } | false;
  fromCartPresent?: boolean;
}

type ChosenAnew = Pick<AddCartItem, 'product' | 'modifiers' | 'modifiersDescription' | 'kit'>;

/** The lines of the cart and their sums. Records go in and come out as copies: a caller's own stay the caller's. */
@Injectable({ providedIn: 'root' })
export class LocalCart {
  private readonly states = inject(Store);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly presents = inject(PresentService);
  private readonly prices = inject(ModifierPriceList);
  private readonly reports = inject(CartReports);

  // ── Reading ──

  /** A copy that may be changed. */
  getCart(): Cart | null {
    return structuredClone(this.orderCart.cart);
  }

  /** The units under a cart key: a product id, followed by "promo" for a promotional product. */
  countProduct(cartKey: string): number {
    return this.line(cartKey)?.count ?? 0;
  }

  countFeature(cartKey: string, featureId: string): number {
    return this.line(cartKey)?.features[featureId]?.count ?? 0;
  }

  getDefaultFeature(product: Pick<CartProductRecord, 'features'>): ProductFeature {
    return getDefaultFeature(product);
  }

  getModifiersForProductId(cartKey: string): CartModifiers | null {
    return structuredClone(this.line(cartKey)?.modifiers ?? null);
  }

  getModifiersForForKitItemByProductId(
    cartKey: string,
    kitGroupId: string,
  ): CartKitGroup['modifiers'] | null {
    return structuredClone(this.line(cartKey)?.kit?.groups?.[kitGroupId]?.modifiers ?? null);
  }

  /** What these units cost, in the cart or on the way there. */
  costOf(units: Units): number {
    return lineCost(units, this.prices.modifiersDataInfo);
  }

  // ── Changing ──

  /** Adds units and reports it to the analytics SDK. */
  handleAddItem(item: AddCartItem): void {
    this.reports.added(item.product);
    this.add(item);
  }

  add(item: AddCartItem): void {
    if (item.fromCart) this.presents.takeUnits(item);
    const own = structuredClone(item);
    this.meet(own.product, !!own.product.is_promotional || !this.line(own.product.id));
    this.changeProducts((products) => addUnits(products, [own]));
  }

  remove({ fromCartCount, fromCartPresent, ...item }: RemoveFromCart): void {
    this.reports.removed(item.product);
    const isPresentLeft = !!fromCartCount && fromCartCount.count >= 1;
    if (!fromCartPresent && !isPresentLeft) this.presents.addToLocalPresentList(item.product);
    this.changeProducts((products) => removeUnits(products, item));
    if (!this.orderCart.count) this.forgetCalculation();
  }

  /** Replaces what is given of the guest's choice. Promotional lines stay as they are. */
  handleUpdateMetrics(item: ChosenAnew): void {
    const { product, modifiers, modifiersDescription, kit } = item;
    if (product.is_promotional || !this.line(product.id)) return this.recalcCart();
    this.changeLine(product.id, (before) => {
      const line = modifiers || kit ? withoutAmount(before) : before;
      return {
        ...line,
        ...(modifiers && { modifiers }),
        ...(modifiersDescription !== undefined && { modifiers_description: modifiersDescription }),
        // without the earlier choice, as the server last heard it
        ...(kit && { kit, product: { ...line.product, kit_info: undefined } }),
      };
    });
  }

  /** Takes the lines that the server has priced in the place of all others, and what they cost together. */
  replaceLines(itemsFor: (previous: CartProducts) => AddCartItem[], amount?: number): void {
    this.changeProducts((previous) => {
      const items = itemsFor(previous);
      for (const { product } of items) this.meet(product, !previous[cartKeyOf(product)]);
      return addUnits({}, items);
    }, amount);
  }

  /** Sums the cart anew. */
  recalcCart(): void {
    this.changeProducts((products) => products);
  }

  /** `keepsPlace`: the order type, the sale point and the delivery address stay. */
  clear(keepsPlace = false): void {
    this.states.batch(() => {
      this.cartStore.clear(keepsPlace);
      this.clearProducts();
    });
  }

  /**
   * After an order: as `clear`, but what was put into the cart since then stays, with its type, place and brand. Answers
   * whether there is any.
   */
  clearOrdered(ordered: OrderedUnits, keepsPlace: boolean): boolean {
    const left = withoutOrdered(this.orderCart.products, ordered);
    const hasMore = Object.values(left).some(({ features }) =>
      Object.values(features).some(({ count }) => count > 0),
    );
    const { brandId } = this.place;
    this.states.batch(() => {
      this.clear(keepsPlace || hasMore);
      if (!hasMore) return;
      this.cartStore.setBrandId(brandId);
      this.changeProducts(() => left);
    });
    return hasMore;
  }

  /** Empties the cart; the order parameters stay. */
  clearProducts(): void {
    for (const { product } of Object.values(this.orderCart.products)) {
      this.reports.removed(product);
    }
    this.forgetCalculation();
    this.setCart({ products: {}, count: 0, sum: 0, params: this.orderCart.cart?.params });
  }

  increasePersons(): void {
    this.userInfo.setPersons(this.userInfo.getPersons() + 1);
  }

  decreasePersons(): void {
    this.userInfo.setPersons(Math.max(this.userInfo.getPersons() - 1, 1));
  }

  applyCutlery(cutlery: Cutlery): void {
    this.userInfo.setCutlery(cutlery);
  }

  /** The cart is empty: the sum of the old one must not stand for the next, until that has been priced. */
  private forgetCalculation(): void {
    this.cartState.setCalcedCart({});
  }

  /** Keeps the prices of its modifiers. A product that enters the cart is reported, one priced anew is not. */
  private meet(product: CartProductRecord, isEntering: boolean): void {
    this.prices.save(modifierPricesOf(product));
    if (isEntering) this.reports.newLine(product);
  }

  private changeProducts(change: (products: CartProducts) => CartProducts, amount?: number): void {
    const cart = this.orderCart.cart ?? { products: {}, count: 0, sum: 0 };
    const changed = { ...cart, products: change(cart.products), amount };
    this.setCart(sumCart(changed, this.prices.modifiersDataInfo));
  }

  private changeLine(cartKey: string, change: (line: CartProduct) => CartProduct): void {
    this.changeProducts((products) => ({
      ...products,
      [cartKey]: structuredClone(change(products[cartKey])),
    }));
  }

  private setCart(cart: Cart): void {
    this.orderCart.setCart(cart);
    this.reports.content(cart);
  }

  private line(cartKey: string): CartProduct | undefined {
    return this.orderCart.products[cartKey];
  }
}
