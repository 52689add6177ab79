import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService, type SheetHeight } from '../../core/modals';
import { NavService } from '../../core/navigation';
import type { Cart } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import type { ApiReply, PlaceOrderRequest, PlaceOrderResult } from '../../core/server';
import { type OrderState, OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { EcomGoalCode, OrderProcessingStatus } from '../../shell/events';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderEventTypeConverter } from '../placing/order-event-type-converter';
import { TABLE_POPOVERS } from '../placing/table-popovers';
import { toDate } from '../times/moments';
import { CalculatedCart } from './calculated-cart';

/** The answer to a placed order, with its date as a date. */
export interface PlacedOrder extends Omit<PlaceOrderResult, 'shipping_date'> {
  shipping_date?: Date;
}

const PAYMENT_FAILED_STATUSES = [1, 4];
const PAYMENT_FAILED_TEXT = 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.';
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;

/** The buyer's cart, from the first unit to the placed and paid order. */
@Injectable({ providedIn: 'root' })
export class ShopCartService extends CalculatedCart {
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly comment = inject(OrderCommentStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly tablePopovers = inject(TABLE_POPOVERS);
  private isPlacing = false;

  constructor() {
    super();
  }

  /**
   * Places the order, or adds the cart to the one that is open at the buyer's table. True when it went through its
   * result or its payment. A second tap meanwhile does nothing. `keepsPlace`: type and place serve the next order.
   */
  async placeOrder(keepsPlace = false): Promise<boolean> {
    if (this.isPlacing) return false;
    this.isPlacing = true;
    this.cartState.setLoadingOrder(true);
    try {
      return await this.confirmAndPlace(keepsPlace);
    } finally {
      this.isPlacing = false;
      this.cartState.setLoadingOrder(false);
    }
  }

  private async confirmAndPlace(keepsPlace: boolean): Promise<boolean> {
    const cart = this.orderCart.cart!;
    this.cartStore.updateOrderTime().catch(console.error);
    const request = this.buildRequest(cart);
    const { purchaseAmount = 1 } = this.cartState.calcedCart;
    if (purchaseAmount <= 0 && !this.orderType.type?.isBooking) {
      this.cartState.setLoadingOrder(false);
      await this.alerts.error(this.texts.getVariable('order.error.nullOrderSum'));
      return false;
    }
    const { orderId, isAddOrderAllow } = this.table;
    const isAddition = !!orderId && isAddOrderAllow;
    if ((isAddition || this.isAtTable) && !(await this.tablePopovers.submitCart())) return false;
    return isAddition
      ? this.addToTableOrder(request, orderId)
      : this.placeNewOrder(request, cart, keepsPlace);
  }

  private buildRequest({ products }: Cart): PlaceOrderRequest {
    const { cartState, userInfo, dateTime } = this;
    const { order_time = null, physical_sale_point_id } = this.getOrderParams();
    return {
      phone: userInfo.getPhone(),
      name: userInfo.getName(),
      surname: userInfo.getSurname(),
      middle_name: userInfo.getMiddleName(),
      date: this.getDeliveryDate(true),
      comment: this.comment.comment,
      changeFrom: cartState.changeFrom,
      payment_type: cartState.paymentType,
      writeOffType: this.getWriteOffType(),
      write_off_bonus: cartState.writeOffBonus,
      promocodeText: cartState.promocode,
      items: this.spawnRequestItems(products),
      delivery_type: this.shop.delivery_type ?? '',
      interval_period: dateTime.intervalPeriod,
      persons: userInfo.getPersons(),
      cutlery: this.shop.is_cutlery_enabled ? { ...userInfo.getCutlery() } : null,
      is_nearest_delivery_time: dateTime.isNearestTime,
      brand_id: this.place.brandId,
      order_time,
      allowCardBinding: this.getIsAllowBindCard(),
      ...(cartState.acquiringCardId && { card_id: cartState.acquiringCardId }),
      physical_sale_point_id,
    };
  }

  /** Pays with a new card that is to be kept. */
  getIsAllowBindCard(): boolean {
    const { isActive, isBind } = this.cartState.newCardPayment;
    return isActive && isBind && !this.cartState.acquiringCardId;
  }

  /** The cart joins the order that is open at the table; its result is not shown. */
  private async addToTableOrder(request: PlaceOrderRequest, orderId: string): Promise<false> {
    try {
      const { type } = await this.serverState.get();
      const order_type = OrderType.getCodeByValue(type ?? '');
      await this.api.shopEditOrder({ ...request, order_id: orderId, order_type });
    } catch (error) {
      this.cartState.setLoadingOrder(false);
      await this.alerts.alert('', (error as ApiReply).error_description);
      return false;
    }
    this.cartState.setLoadingOrder(false);
    await quietly(() => this.tablePopovers.acceptedOrder());
    void this.nav.shop();
    await this.clear(true);
    return false;
  }

  private async placeNewOrder(request: PlaceOrderRequest, cart: Cart, keepsPlace: boolean): Promise<boolean> {
    let reply: PlaceOrderResult;
    try {
      reply = await this.api.shopPlaceOrder(request);
    } catch (error) {
      this.cartState.setLoadingOrder(false);
      if (request.promocodeText) {
        this.cartState.setPromocode('');
        void this.remoteCalcCart(); // the next try costs more than the sum on show
      }
      await this.alerts.error(error);
      return false;
    }
    this.cartState.setLoadingOrder(false);
    const { shipping_date, ...rest } = reply;
    const order: PlacedOrder = { ...rest, ...(shipping_date && { shipping_date: toDate(shipping_date) }) };
    const type = this.orderType.type;
    if (order.error && !order.order_id) {
      await this.showResult(type, order, 'auto-height'); // nothing was placed: the cart stays
      return false;
    }
    // The order stands from here on: what fails now must not tell the buyer otherwise.
    this.setOrderIdToState(order.order_id);
    await quietly(() => this.reportOrder(request, cart, order));
    if (order.continue_payment) return this.processContinuePayment(type, order);
    this.cartState.setPromocode('');
    if (this.isAtTable) await quietly(() => this.tablePopovers.acceptedOrder());
    return this.finishOrderProcessing(type, order, keepsPlace);
  }

  /** At a table the next cart is added to this order. */
  setOrderIdToState(orderId: string): void {
    if (this.table.deskNumber) this.orderState.setOrderId(orderId);
  }

  /** Shows the payment page, then asks the server how it went. True when the order is paid. */
  async processContinuePayment(orderType: OrderType | null, order: PlacedOrder): Promise<boolean> {
    let status: number;
    try {
      await this.nav.openModal(
        'ShopPaymentModal',
        { canDismiss: () => Promise.resolve(this.modals.getIsCanDismissValue()) },
        { url: order.payment_url, paymentId: order.payment_id },
      );
      status = await this.askPaymentStatus(order.payment_id ?? '');
    } catch (error) {
      console.warn('catch error ', (error as ApiReply).error_description ?? error);
      await this.alerts.error(PAYMENT_FAILED_TEXT);
      return false;
    }
    if (PAYMENT_FAILED_STATUSES.includes(status)) {
      await this.alerts.error(PAYMENT_FAILED_TEXT);
      return false;
    }
    this.cartState.setPromocode('');
    await quietly(() => this.wexor.getEvents().goal(EcomGoalCode.PayOrder, { item_id: order.order_id }));
    await quietly(() => this.showResult(orderType, order, 'medium-height'));
    await this.deleteOrderValue();
    await this.clear();
    void this.nav.main();
    return true;
  }

  /** The buyer may have paid: a lost answer is no answer. */
  private async askPaymentStatus(paymentId: string): Promise<number> {
    for (let attempt = 1; ; attempt++) {
      try {
        const { status } = await this.api.acquiringStatus({ payment_id: paymentId });
        if (status === undefined || status === null) throw new Error('The payment has no status');
        return Number(status);
      } catch (error) {
        if (attempt === STATUS_TRIES) throw error;
        await new Promise((resolve) => setTimeout(resolve, STATUS_PAUSE_MS));
      }
    }
  }

  /** Shows the result, except at a table, and makes room for the next order. */
  async finishOrderProcessing(
    orderType: OrderType | null,
    order: PlacedOrder,
    keepsPlace = false,
  ): Promise<true> {
    if (this.isAtTable) {
      await this.clear(keepsPlace);
      void this.nav.shop();
      return true;
    }
    await quietly(() => this.showResult(orderType, order, 'auto-height'));
    if (!keepsPlace) await this.deleteOrderValue();
    await this.clear(keepsPlace);
    return true;
  }

  /** Forgets the order type and the place of the order. */
  async deleteOrderValue(): Promise<void> {
    this.orderType.clearType();
    this.place.clearState();
    this.place.setDeliveryAddressId(null);
    const nothing = { address_id: null, type: null, takeaway_physical_sale_point_id: null };
    await quietly(() => this.serverState.set(nothing));
  }

  private showResult(
    orderType: OrderType | null,
    result: PlacedOrder,
    cssClass: SheetHeight,
  ): Promise<unknown> {
    return this.nav.openModal('ShopOrderResultModal', { cssClass }, { orderType, result });
  }

  private async reportOrder(request: PlaceOrderRequest, cart: Cart, order: PlacedOrder): Promise<void> {
    const { phone, date, payment_type, promocodeText: promocode, items } = request;
    const { order_id } = order;
    const { type } = this.orderType;
    const events = this.wexor.getEvents();
    events.goal(EcomGoalCode.PlaceOrder, {
      item_id: order_id,
      phone,
      date,
      payment_type,
      promocode,
      order_type: type?.code,
      sum: cart.sum,
      items: items.map(({ id, count }) => ({ item_id: id, item_quantity: count })),
    });
    const isBrought = type?.isDelivery || type?.isTakeAway;
    events.orderStatus({
      order_id,
      status: OrderProcessingStatus.InProcessing,
      phone,
      payment: {
        type: OrderEventTypeConverter.convertPaymentType(Number(payment_type)),
        sum: cart.sum,
        discount: order.discount_korvala ?? 0,
        currency: 'RUB',
        promocode,
      },
      delivery: isBrought
        ? { type: OrderEventTypeConverter.convertDeliveryType(type.code), date, address: null }
        : null,
      items: this.toEcomItems(cart.products),
    });

    await this.metrica.event(this.metrica.map.order_has_created);
    const units = Object.values(cart.products).flatMap(({ product, count }) =>
      Array.from({ length: Math.ceil(count) }, () => ({
        id: product.id,
        productName: product.name,
        orderId: order_id,
      })),
    );
    await this.metrica.buyItems(units);
  }

  private get table(): OrderState {
    return this.orderState.getOrderState();
  }

  /** At a table whose order may grow. */
  private get isAtTable(): boolean {
    return !!this.table.deskNumber && this.table.isAddOrderAllow;
  }
}

/** For what follows a placed order: a failure is ours to know, not the buyer's. */
async function quietly(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error(error);
  }
}
