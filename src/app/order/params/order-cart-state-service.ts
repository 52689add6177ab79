import { Injectable } from '@angular/core';
import type { Cart, CartParams, CartProduct } from '../../core/order-records';
import { OrderCartActions, OrderCartState, StateFacade } from '../../core/store';

type Products = Record<string, CartProduct>;

const NO_PRODUCTS: Products = {};

/** The lines of the cart. Change them through `LocalCart` only, which also sums them. */
@Injectable({ providedIn: 'root' })
export class OrderCartStateService extends StateFacade<OrderCartState> {
  readonly cart$ = this.get$('cart');
  readonly sum$ = this.select(({ cart }) => cart?.sum || 0);
  readonly count$ = this.select(({ cart }) => cart?.count || 0);
  readonly products$ = this.select(({ cart }) => cart?.products ?? NO_PRODUCTS);

  constructor() {
    super(OrderCartState);
  }

  /** Null until the saved cart has been read. */
  get cart(): Cart | null {
    return this.get('cart');
  }

  /** The server's sum, until a line changes: the device does not know what the presents are worth. */
  get sum(): number {
    return this.cart?.amount || this.cart?.sum || 0;
  }

  get count(): number {
    return this.cart?.count || 0;
  }

  get products(): Products {
    return this.cart?.products ?? NO_PRODUCTS;
  }

  get promoPurchases(): ReadonlySet<string> {
    return this.get('promoPurchases');
  }

  hasPromoPurchases(productId: string): boolean {
    return this.promoPurchases.has(productId);
  }

  setCart(cart: Cart): void {
    void this.dispatch(new OrderCartActions.SetCart(cart));
  }

  setCartProducts(products: Products): void {
    void this.dispatch(new OrderCartActions.SetCartProducts(products));
  }

  setSumAndCount(sum: number, count: number): void {
    void this.dispatch(new OrderCartActions.SetSumAndCount(sum, count));
  }

  setParams(params: CartParams): void {
    void this.dispatch(new OrderCartActions.SetParams(params));
  }

  addPromoPurchases(productId: string): void {
    void this.dispatch(new OrderCartActions.AddPromoPurchases(productId));
  }

  deletePromoPurchases(productId: string): void {
    void this.dispatch(new OrderCartActions.DeletePromoPurchases(productId));
  }

  clearPromoPurchases(): void {
    void this.dispatch(new OrderCartActions.ClearPromoPurchases());
  }
}
