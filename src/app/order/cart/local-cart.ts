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
import { NOBODY, OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { PresentService } from '../presents/present-service';
import { type AddCartItem, cartKeyOf, type CartProducts, type RemoveCartItem } from './cart';
import { addUnits, removeUnits, withoutAmounts } from './cart-lines';
import { modifierPricesOf } from './cart-reply';
import { CartReports } from './cart-reports';
import { sumCart } from './cart-sums';
import { lineCost, type Units } from './line-cost';
import { ModifierPriceList } from './modifier-price-list';
import { stillOrdered, unitsOf, withoutOrdered } from './ordered-lines';

export interface RemoveFromCart extends RemoveCartItem {
  /** The row of the cart page from which the unit is taken. A present is given back only when the row is empty. */
  fromCartCount?: { count: number } | false;
  fromCartPresent?: boolean;
}

type ChosenAnew = Pick<AddCartItem, 'product' | 'modifiers' | 'modifiersDescription' | 'kit'>;

/**
 * The lines of the cart and their sums. It copies the records that it takes and gives, so nobody changes the cart from
 * outside.
 */
@Injectable({ providedIn: 'root' })
export class LocalCart {
  private readonly states = inject(Store);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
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

  /** What these units cost, whether they are in the cart or not yet. */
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
    if (!this.orderCart.count) this.forgetCart();
  }

  /** Changes the modifiers or the set of a line, as far as they are given. Promotional lines stay as they are. */
  handleUpdateMetrics(item: ChosenAnew): void {
    const { product, modifiers, modifiersDescription, kit } = item;
    if (product.is_promotional || !this.line(product.id)) return this.recalcCart();
    this.changeLine(product.id, (line) => ({
      ...line,
      ...((modifiers || kit) && { features: withoutAmounts(line.features) }),
      ...(modifiers && { modifiers }),
      ...(modifiersDescription !== undefined && { modifiers_description: modifiersDescription }),
      // `kit_info` is the earlier choice, as the server has priced it
      ...(kit && { kit, product: { ...line.product, kit_info: undefined } }),
    }));
  }

  /** Replaces all lines by those that the server has priced. `amount` is what is to be paid for them. */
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

  /**
   * Empties the cart and the order parameters. With `keepsPlace` the order type, the sale point and the delivery
   * address stay.
   */
  clear(keepsPlace = false): void {
    this.states.batch(() => {
      this.cartStore.clear(keepsPlace);
      this.clearProducts();
    });
  }

  /** This has been ordered. It stays in the cart until the order is paid, or until the guest has heard of it. */
  noteOrdered({ products, params: orderedParams }: Pick<Cart, 'products' | 'params'>): void {
    const cart = this.orderCart.cart!;
    const ordered = stillOrdered(unitsOf(products), cart.products);
    this.orderCart.setCart({ ...cart, ordered, orderedParams });
  }

  /**
   * After an order: as `clear`. But if more has come into the cart, that stays with its type, place and brand, and with
   * what was chosen for it alone. If the guest has emptied the cart meanwhile, all that they chose since stays, too. Answers
   * whether there is more.
   */
  clearOrdered(keepsPlace: boolean): boolean {
    const cart = this.orderCart.cart!;
    const left = withoutOrdered(cart);
    const hasMore = Object.keys(left).length > 0;
    if (hasMore || !cart.count) {
      this.cartStore.clearSpent(cart.orderedParams, hasMore);
      this.changeProducts(() => left);
      this.noteOrdered({ products: {} });
    } else this.clear(keepsPlace);
    return hasMore;
  }

  /** Empties the cart; the order parameters stay. */
  clearProducts(): void {
    for (const { product } of Object.values(this.orderCart.products)) {
      this.reports.removed(product);
    }
    this.forgetCart();
    const { params, orderedParams } = this.orderCart.cart ?? {};
    this.setCart({ products: {}, count: 0, sum: 0, params, orderedParams });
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

  /**
   * The server's prices were for the old cart: the next one must not show them until it has been priced itself. Nor is it
   * for whom the old one was, unless that is the buyer.
   */
  private forgetCart(): void {
    this.cartState.setCalcedCart({});
    if (this.userInfo.isForOther) this.userInfo.setCustomer(NOBODY);
  }

  /** Keeps the prices of the product's modifiers. A product that is new in the cart is reported. */
  private meet(product: CartProductRecord, isEntering: boolean): void {
    this.prices.save(modifierPricesOf(product));
    if (isEntering) this.reports.newLine(product);
  }

  private changeProducts(change: (products: CartProducts) => CartProducts, amount?: number): void {
    const cart = this.orderCart.cart ?? { products: {}, count: 0, sum: 0 };
    const changed = { ...cart, products: change(cart.products), amount };
    const summed = sumCart(changed, this.prices.modifiersDataInfo);
    this.setCart({ ...summed, ordered: cart.ordered && stillOrdered(cart.ordered, summed.products) });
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
