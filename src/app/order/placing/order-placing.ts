import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import type { Cart } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import {
  type ApiReply,
  ApiService,
  type ConnectionWarning,
  isRefusal,
  type PlaceOrderRequest,
  type PlaceOrderResult,
  StatefullService,
} from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { CartCalculation } from '../cart/cart-calculation';
import { cartMark } from '../cart/ordered-lines';
import { OtherTabs } from '../cart/other-tabs';
import { toDate } from '../moments/moments';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PopoverCtrlService, RegDeskPopoverTemplateSubmitCartComponent } from '../popovers';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { OrderTelling } from '../telling/order-telling';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { LastOrderStore } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderPayment } from './order-payment';
import { OrderReports } from './order-reports';
import { OrderRequest } from './order-request';
import { UnansweredOrder } from './unanswered-order';

/** A tap may bring up the thanks for an earlier order, which the guest would take for those for the new one. */
const NOT_ORDERED_YET = 'Это был ваш прошлый заказ. То, что сейчас в корзине, ещё не заказано.';

/** Turns the cart into an order. */
@Injectable({ providedIn: 'root' })
export class OrderPlacing {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly serverState = inject(StatefullService);
  private readonly orderState = inject(OrderStateService);
  private readonly calculation = inject(CartCalculation);
  private readonly cartStore = inject(CartStore);
  private readonly cartState = inject(CartStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly request = inject(OrderRequest);
  private readonly payment = inject(OrderPayment);
  private readonly places = inject(ChooseAddressService);
  private readonly ending = inject(OrderEnding);
  private readonly reports = inject(OrderReports);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly offlinePage = inject(OfflinePageHold);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly telling = inject(OrderTelling);
  private readonly tabs = inject(OtherTabs);
  private readonly popovers = inject(PopoverCtrlService);
  private isPlacing = false;
  /** At the last tap the server did not say whether an earlier payment has gone through. */
  private hadNoAnswer = false;
  /** What was on show at the tap. */
  private confirmed = '';

  /**
   * Places the order, or adds the cart to the one that is open at the buyer's table. True when it went through its
   * result or its payment. A second tap meanwhile does nothing. `keepsPlace`: type and place serve the next order.
   */
  async placeOrder(keepsPlace = false): Promise<boolean> {
    return !this.isPlacing && this.offlinePage.during(() => this.placeOnce(keepsPlace));
  }

  private async placeOnce(keepsPlace: boolean): Promise<boolean> {
    this.isPlacing = true;
    this.cartState.setLoadingOrder(true);
    this.confirmed = this.shown;
    try {
      return !(await this.hasChangedElsewhere()) && (await this.placeUnlessPaid(keepsPlace));
    } finally {
      this.isPlacing = false;
      this.cartState.setLoadingOrder(false);
    }
  }

  /** Whether another tab of the browser has changed the cart or ordered it. Then the guest has been told so. */
  private async hasChangedElsewhere(): Promise<boolean> {
    if (!(await this.tabs.catchUp())) return false;
    this.cartState.setLoadingOrder(false);
    await this.alerts.alert('', 'Корзина изменилась в другой вкладке. Проверьте заказ.');
    return true;
  }

  /** The bank may have taken the money for this cart after its page had closed. */
  private async placeUnlessPaid(keepsPlace: boolean): Promise<boolean> {
    let mayBePaid: boolean;
    try {
      if (await this.payment.settleLastOrder()) {
        if (this.orderCart.count) await this.alerts.alert('', NOT_ORDERED_YET);
        return true;
      }
      mayBePaid = this.payment.isAwaitingMoney;
      this.hadNoAnswer = false;
    } catch (failure) {
      const { url, status } = failure as Partial<ConnectionWarning>;
      const isSilent = !!url && !status;
      const isFirstTime = isSilent && !this.hadNoAnswer;
      this.hadNoAnswer = isSilent;
      if (isFirstTime) return this.refuse(failure);
      mayBePaid = true; // nobody can say any more, and that must not hold up every order to come
    }
    const mayOrder = mayBePaid
      ? await this.unanswered.warnOfPayment()
      : await this.unanswered.maySendAnother();
    // While the question stood, the guest may have paid for the same cart in another tab.
    return mayOrder && this.shown === this.confirmed && this.confirmAndPlace(keepsPlace);
  }

  private async confirmAndPlace(keepsPlace: boolean): Promise<boolean> {
    const { lastId } = this;
    try {
      await this.places.completeDelivery(); // forgets an address that nobody serves
      await this.telling.settle(); // else the order would be of the type and go to the place that the server knows
    } catch (failure) {
      return this.refuse(failure);
    }
    const { purchaseAmount } = this.cartState.calcedCart;
    if ((purchaseAmount ?? 1) <= 0 && !this.orderType.type?.isBooking) {
      return this.refuse(this.texts.getVariable('order.error.nullOrderSum'));
    }
    if (this.ending.isAtTable && !(await this.confirmAtTable())) return false;
    // All this may have taken so long that the guest has ordered in another tab.
    if ((await this.hasChangedElsewhere()) || !(await this.unanswered.maySendAnother())) return false;
    // The page, or the question, may have stood open for hours.
    if (!(await this.cartStore.updateOrderTime(true)) || this.cartStore.isTimeMissing) return false;
    // On a poor line the guest may have gone back to the cart meanwhile, and has not seen what the new one costs. Or
    // another check has just told that the chosen time can't be had.
    if (this.shown !== this.confirmed) return false;
    if (this.lastId !== lastId) return this.placeUnlessPaid(keepsPlace); // another tab has begun to pay an order
    const cart = this.orderCart.cart!;
    const { type } = this.orderType;
    const request = this.request.build(cart); // empties a cart of nothing but charges
    const openOrderId = this.ending.isAtTable && this.orderState.getOrderState().orderId;
    return openOrderId
      ? this.addToTableOrder(request, cart, openOrderId)
      : this.placeNewOrder(request, cart, type, keepsPlace);
  }

  /** The cart joins the order that is open at the table; its result is not shown. */
  private async addToTableOrder(
    request: PlaceOrderRequest,
    { products }: Cart,
    orderId: string,
  ): Promise<false> {
    try {
      const { type } = await this.serverState.get();
      const order_type = OrderType.getCodeByValue(type ?? '');
      await this.send(() => this.api.shopEditOrder({ ...request, order_id: orderId, order_type }));
    } catch (error) {
      if (!(await this.tellIfLost())) await this.alerts.alert('', this.textOf(error));
      return false;
    }
    this.cartState.setLoadingOrder(false);
    this.lastOrder.keep({ order: { order_id: orderId }, unread: 'atTable' });
    await this.ending.asOrdered(products, async () => {
      await this.ending.showAccepted();
      void this.nav.shop();
      this.ending.clear(products, true);
    });
    return false;
  }

  /** What is told afterwards is told of this order, whatever the guest has changed or added meanwhile. */
  private async placeNewOrder(
    request: PlaceOrderRequest,
    cart: Cart,
    type: OrderType | null,
    keepsPlace: boolean,
  ): Promise<boolean> {
    let reply: PlaceOrderResult;
    try {
      reply = await this.send(() => this.api.shopPlaceOrder(request));
    } catch (error) {
      if (await this.tellIfLost()) return false;
      return this.refuse(isRefusal(error) && request.promocodeText ? this.dropPromocode(error) : error);
    }
    this.cartState.setLoadingOrder(false);
    const { shipping_date, ...rest } = reply;
    const order: PlacedOrder = { ...rest, ...(shipping_date && { shipping_date: toDate(shipping_date) }) };
    if (order.error && !order.order_id) {
      await this.ending.showResult(type, order); // nothing was placed: the cart stays
      return false;
    }
    // The order stands from here on: what fails now must not tell the buyer otherwise.
    const reported = this.reports.placed(request, cart, type, order);
    this.ending.setOrderIdToState(order.order_id);
    if (order.continue_payment) {
      await reported;
      return this.payment.processContinuePayment(type, order, cart.products);
    }
    const unread = this.ending.isAtTable ? 'atTable' : 'result';
    this.lastOrder.keep({ order, typeCode: type?.code, unread });
    await this.ending.asOrdered(cart.products, async () => {
      await reported;
      this.cartState.setPromocode('');
      if (this.ending.isAtTable) await this.ending.showAccepted();
      await this.ending.finishOrderProcessing(type, order, keepsPlace, cart.products);
    });
    return true;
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

  /** The page takes taps again while the guest reads why nothing has been ordered. */
  private async refuse(reason: unknown): Promise<false> {
    this.cartState.setLoadingOrder(false);
    await this.alerts.error(reason);
    return false;
  }

  private send<Reply>(post: () => Promise<Reply>): Promise<Reply> {
    const answer = this.telling.holdFor(this.unanswered.send(post));
    this.tabs.noteOrder(answer);
    return answer;
  }

  private get lastId(): string | undefined {
    return this.lastOrder.read()?.order.order_id;
  }

  /** What is ordered, how, where to and for when. */
  private get shown(): string {
    const { orderType, orderSalePoint, deliveryAddressId, timeWish } = this.cartStore.cartParams;
    const place = [orderType?.code, orderSalePoint?.id, deliveryAddressId];
    return JSON.stringify([cartMark(this.orderCart.products), ...place, timeWish]);
  }

  /** The restaurant may close the table while the question stands. */
  private async confirmAtTable(): Promise<boolean> {
    const { data } = await this.popovers.createPopover(RegDeskPopoverTemplateSubmitCartComponent);
    if (data !== true || this.ending.isAtTable) return data === true;
    return this.refuse('Столик уже закрыт, поэтому заказ не отправлен. Блюда остались в корзине.');
  }
}
