import { Injectable } from '@angular/core';
import type { NewCardPayment } from '../../core/order-records';
import type { CalcedCart } from '../../core/server';
import { CartActions, CartState, StateFacade } from '../../core/store';

/** The choices of the checkout, and the server's last calculation of the cart. */
@Injectable({ providedIn: 'root' })
export class CartStateService extends StateFacade<CartState> {
  readonly acquiringCardId$ = this.get$('acquiringCardId');
  readonly loading$ = this.get$('loading');
  readonly loadingOrder$ = this.get$('loadingOrder');
  readonly calcedCart$ = this.get$('calcedCart');

  constructor() {
    super(CartState);
  }

  /** What the guest has chosen; empty until then. How the order is really paid is in `CartStore.paymentType`. */
  get paymentType(): string {
    return this.get('paymentType');
  }

  /** The amount from which a courier is to give change. */
  get changeFrom(): number | string | null {
    return this.get('changeFrom');
  }

  get writeOffBonus(): number {
    return this.get('writeOffBonus');
  }

  get promocode(): string {
    return this.get('promocode');
  }

  get refusedPromocode(): CartState['refusedPromocode'] {
    return this.get('refusedPromocode');
  }

  /** The server is calculating the cart. */
  get loading(): boolean {
    return this.get('loading');
  }

  /** An order is being placed. */
  get loadingOrder(): boolean {
    return this.get('loadingOrder');
  }

  /** What the guest has chosen. Which card really pays is in `PaymentCard`. */
  get acquiringCardId(): string | null {
    return this.get('acquiringCardId');
  }

  /** The guest has chosen a card, or to pay with another one. */
  get acquiringCardChanged(): boolean {
    return this.get('acquiringCardChanged');
  }

  get calcedCart(): CalcedCart {
    return this.get('calcedCart');
  }

  get showCaseIdFromBtn(): string {
    return this.get('showCaseIdFromBtn');
  }

  get actionFromBtn(): string {
    return this.get('actionFromBtn');
  }

  get newCardPayment(): NewCardPayment {
    return this.get('newCardPayment');
  }

  setPaymentType(code: string): void {
    void this.dispatch(new CartActions.SetPaymentType(code));
  }

  setChangeFrom(amount: number | string | null): void {
    void this.dispatch(new CartActions.SetChangeFrom(amount));
  }

  setAcquiringCardId(id: string | null): void {
    void this.dispatch(new CartActions.SetAcquiringCardId(id));
  }

  setAcquiringCardChanged(isChanged: boolean): void {
    void this.dispatch(new CartActions.SetAcquiringCardChanged(isChanged));
  }

  setWriteOffBonus(amount: number): void {
    void this.dispatch(new CartActions.SetWriteOffBonus(amount));
  }

  setLoading(isLoading: boolean): void {
    void this.dispatch(new CartActions.SetLoading(isLoading));
  }

  setLoadingOrder(isLoading: boolean): void {
    void this.dispatch(new CartActions.SetLoadingOrder(isLoading));
  }

  setShowCaseIdFromBtn(id: string): void {
    void this.dispatch(new CartActions.SetShowCaseIdFromBtn(id));
  }

  setActionFromBtn(code: string): void {
    void this.dispatch(new CartActions.SetActionFromBtn(code));
  }

  setPromocode(text: string): void {
    void this.dispatch(new CartActions.SetPromocode(text));
  }

  /** Takes the promo code out of the order. The cart page still shows it, with the server's reason. */
  refusePromocode(reason: string): void {
    void this.dispatch(new CartActions.RefusePromocode(reason));
  }

  setCalcedCart(cart: CalcedCart): void {
    void this.dispatch(new CartActions.SetCalcedCart(cart));
  }

  setNewCardPaymentIsBind(isBind: boolean): void {
    void this.dispatch(new CartActions.SetNewCardPaymentIsBind(isBind));
  }

  setNewCardPaymentIsActive(isActive: boolean): void {
    void this.dispatch(new CartActions.SetNewCardPaymentIsActive(isActive));
  }
}
