import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { OrderUnderWay } from '../../core/network';
import type { Cart } from '../../core/order-records';
import type { OrderType } from '../../core/platform';
import {
  type ApiReply,
  ApiService,
  isRefusal,
  type PlaceOrderRequest,
  type PlaceOrderResult,
} from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { CartCalculation } from '../cart/cart-calculation';
import { toDate } from '../moments/moments';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { OrderParamsPaymentsStateService } from '../params/order-params-payments-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderChecks } from './order-checks';
import { OrderEnding } from './order-ending';
import { OrderNews } from './order-news';
import { OrderPayment } from './order-payment';
import { OrderReports } from './order-reports';
import { OrderRequest } from './order-request';
import { UnansweredOrder } from './unanswered-order';

/** Turns the cart into an order. */
@Injectable({ providedIn: 'root' })
export class OrderPlacing {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly texts = inject(VariablesStateService);
  private readonly calculation = inject(CartCalculation);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly underWay = inject(OrderUnderWay);
  private readonly checks = inject(OrderChecks);
  private readonly request = inject(OrderRequest);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly reports = inject(OrderReports);
  private readonly payment = inject(OrderPayment);
  private readonly payments = inject(OrderParamsPaymentsStateService);
  private readonly ending = inject(OrderEnding);
  private readonly news = inject(OrderNews);
  /** From the tap until the guest has read what became of the order, and while the app tells of an earlier one. */
  readonly isBusy = this.underWay.isOn;

  /**
   * Places the order, or adds the cart to the one that is open at the buyer's table. True when it went through its
   * result or its payment. A second tap meanwhile does nothing. `keepsPlace`: type and place serve the next order.
   */
  async placeOrder(keepsPlace = false): Promise<boolean> {
    return !this.isBusy() && this.underWay.during(() => this.placeOnce(keepsPlace));
  }

  private async placeOnce(keepsPlace: boolean): Promise<boolean> {
    this.cartState.setLoadingOrder(true);
    try {
      return (await this.checks.mayOrder()) && (await this.send(keepsPlace));
    } finally {
      this.cartState.setLoadingOrder(false);
    }
  }

  private send(keepsPlace: boolean): Promise<boolean> {
    const cart = this.orderCart.cart!;
    const request = this.request.build(cart); // empties a cart of nothing but charges
    const { openOrderId } = this.ending;
    return openOrderId
      ? this.addToTableOrder(request, cart, openOrderId)
      : this.placeNewOrder(request, cart, this.orderType.type, keepsPlace);
  }

  /** The cart joins the order that is open at the table; its result is not shown. */
  private async addToTableOrder(request: PlaceOrderRequest, cart: Cart, orderId: string): Promise<false> {
    try {
      const addition = await this.request.addTo(orderId, request);
      await this.unanswered.send(() => this.api.shopEditOrder(addition));
    } catch (error) {
      if (!(await this.tellIfLost())) await this.alerts.alert('', this.textOf(error));
      return false;
    }
    this.cartState.setLoadingOrder(false);
    await this.ending.finish(await this.ending.keep({ order_id: orderId }, null, cart), { isForTable: true });
    return false;
  }

  /** What is told afterwards is told of this order, whatever the guest has changed or added meanwhile. */
  private async placeNewOrder(
    request: PlaceOrderRequest,
    cart: Cart,
    type: OrderType | null,
    keepsPlace: boolean,
  ): Promise<boolean> {
    // The next one of this type is paid so, too, also where the guest has only left it as it was. But the only one on
    // offer takes the place of no earlier choice.
    const isNews =
      this.cartStore.correctPaymentTypesCount > 1 || !this.payments.getLastUsedPaymentType(type?.code);
    if (type && !this.ending.isAtTable && isNews) this.payments.setNewPaymentType(type, request.payment_type);
    let reply: PlaceOrderResult;
    try {
      reply = await this.unanswered.send(() => this.api.shopPlaceOrder(request));
    } catch (error) {
      if (await this.tellIfLost()) return false;
      return this.checks.refuse(
        isRefusal(error) && request.promocodeText ? this.dropPromocode(error) : error,
      );
    }
    this.cartState.setLoadingOrder(false);
    const { shipping_date, ...rest } = reply;
    const order: PlacedOrder = {
      ...rest,
      card_id: request.card_id,
      ...(shipping_date && { shipping_date: toDate(shipping_date) }),
    };
    if (order.error && !order.order_id) {
      // Nothing was placed: the cart stays.
      await this.news.showResult({ order, typeCode: type?.code, touchedAt: Date.now() });
      return false;
    }
    // The order stands from here on: what fails now must not tell the buyer otherwise.
    void this.reports.placed(request, cart, type, order);
    return order.continue_payment
      ? this.payment.processContinuePayment(type, order, cart)
      : this.ending.finishOrderProcessing(type, order, keepsPlace, cart);
  }

  /** Whether the server may have taken the order although it has failed. Then the guest has been told so. */
  private async tellIfLost(): Promise<boolean> {
    this.cartState.setLoadingOrder(false);
    if (!this.unanswered.isOpen) return false;
    await this.unanswered.tell();
    return true;
  }

  /** A refused order costs the promo code. Answers with what there is to say. */
  private dropPromocode(refusal: ApiReply): string {
    this.cartState.setPromocode('');
    void this.calculation.remoteCalcCart(); // the next try costs more than the sum on show
    return `${this.textOf(refusal)}<br>Промокод больше не учитывается.`;
  }

  private textOf(failure: unknown): string {
    return (failure as ApiReply).error_description ?? this.texts.getVariable('global.baseErrorText');
  }
}
