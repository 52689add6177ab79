import { inject, Injectable } from '@angular/core';
import { AlertService, ToastControllerService } from '../../core/alerts';
import { answerOf } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import { OrderType } from '../../core/platform';
import { type ApiReply, ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import type { CartProducts } from '../cart/cart';
import { cartMark } from '../cart/ordered-lines';
import { OtherTabs } from '../cart/other-tabs';
import { CartStateService } from '../params/cart-state-service';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { AcquiringCardPaymentService } from './acquiring-card-payment-service';
import { type LastOrder, LastOrderStore, type Notice } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderReports } from './order-reports';
import { quietly } from './quietly';
import { UnansweredOrder } from './unanswered-order';

/** Statuses of a payment. Once the bank's page has closed, any other than these two counts as paid. */
const NOT_PAID_YET = 1;
const REFUSED = 4;
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;
/** So much later than the guest the server may hear of the money. */
const MONEY_TAKES_MS = 20_000;
/** A guest who went to the bank's own app to pay is back by then; meanwhile the phone may have ended this one. */
const PAYING_TAKES_MS = 15 * 60_000;

const CHECKING_TEXT = 'Проверяем оплату…';
const UNCONFIRMED = 'Оплата ещё не подтверждена';
const NOTICES: Readonly<Record<Notice, string>> = {
  failed: 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.',
  unknown: 'Мы пока не знаем, прошла ли оплата. Проверьте свои заказы, чтобы не заплатить дважды.',
  unconfirmed:
    'Банк сообщил об успешной оплате, подтверждение придёт позже. Заказ вы найдёте среди своих заказов.',
  atTable: 'Заказ принят. Если он ещё не оплачен, воспользуйтесь кнопкой «Официант» в нижнем меню.',
};
/** The mark of no cart at all. */
const NO_CART = 'none';

/** The online payment of a placed order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly alerts = inject(AlertService);
  private readonly toasts = inject(ToastControllerService);
  private readonly api = inject(ApiService);
  private readonly cache = inject(CacheStateService);
  private readonly nav = inject(NavService);
  private readonly cartState = inject(CartStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly poll = inject(AcquiringCardPaymentService);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly offlinePage = inject(OfflinePageHold);
  private readonly ending = inject(OrderEnding);
  private readonly reports = inject(OrderReports);
  private readonly tabs = inject(OtherTabs);
  private settling?: Promise<boolean>;

  /** Shows the payment page, then asks the server how it went. True when the order is paid. */
  async processContinuePayment(
    orderType: OrderType | null,
    order: PlacedOrder,
    ordered: CartProducts = this.orderCart.products,
  ): Promise<boolean> {
    const payment = { order, typeCode: orderType?.code, cartMark: cartMark(ordered), mayBePaid: true };
    this.lastOrder.keep(payment);
    const bankSaysPaid = await this.showBank(order);
    const mayHavePaid = bankSaysPaid ?? this.poll.wasSent(order.payment_id ?? '');
    const isPaid = await this.askServer(order.payment_id, mayHavePaid).catch(warn);
    if (isPaid) await quietly(() => this.finish(payment, ordered));
    else if (this.ending.isAtTable) await this.leaveToWaiter(orderType, order, ordered);
    else if (isPaid === false && !this.isAwaitingMoney) await this.tellUnpaid(order, 'failed');
    else await this.tellUnpaid(order, bankSaysPaid ? 'unconfirmed' : 'unknown');
    return !!isPaid;
  }

  /** The guest may have paid, and the server has yet to confirm it. */
  get isAwaitingMoney(): boolean {
    return !!this.lastOrder.read()?.mayBePaid;
  }

  /**
   * Shows the last order if the guest has not read its number yet, or if it has been paid since the app last looked, and
   * answers whether it has been shown. Fails while the server gives no status: then nobody knows whether the cart is paid.
   */
  settleLastOrder(patienceMs = 0): Promise<boolean> {
    const last = this.lastOrder.read();
    if (!last) return this.settling ?? Promise.resolve(false);
    return (this.settling ??= this.finishIfPaid(last, patienceMs).finally(() => (this.settling = undefined)));
  }

  /** At each start: what the guest has yet to read of the last order, unless the next one is on its way already. */
  async tellOfLastRun(): Promise<void> {
    await this.tabs.waitForOrder();
    if (this.offlinePage.isOn()) return;
    await this.settleLastOrder(this.isBeingPaid ? MONEY_TAKES_MS : 0).catch(warn);
    if (this.cartState.loadingOrder) return;
    const last = this.lastOrder.read();
    const unread = last?.unread ?? (last?.isRefused && 'failed');
    if (last && unread && unread !== 'result') await this.tellUnpaid(last.order, unread);
    await this.unanswered.tell();
  }

  /** The app was closed while the guest paid, or while it waited for the money. */
  private get isBeingPaid(): boolean {
    const { mayBePaid, unread, keptAt = 0 } = this.lastOrder.read() ?? {};
    return !!mayBePaid && !unread && Date.now() - keptAt < PAYING_TAKES_MS;
  }

  /** Whether the bank's page has said that it has the money. Undefined if it was closed before it said anything. */
  private async showBank({
    payment_url: url,
    payment_id: paymentId,
  }: PlacedOrder): Promise<boolean | undefined> {
    // Without a page the sheet still watches the payment: "not paid yet" must not be told as a failure at once.
    if (!url && !paymentId) return false;
    const word = await this.nav.openModal('ShopPaymentModal', {}, { url, paymentId }).catch(warn);
    return answerOf(word);
  }

  /** Fails without an answer. Then the guest may have paid, also when the page went away with the line. */
  private async askServer(paymentId: string | undefined, mayHavePaid: boolean): Promise<boolean> {
    if (mayHavePaid) {
      const check = this.isPaid(paymentId, MONEY_TAKES_MS);
      void this.toasts.showWhile(check, CHECKING_TEXT).catch(console.warn);
      return check;
    }
    const isPaid = await this.isPaid(paymentId);
    if (!isPaid) this.lastOrder.note(paymentId, { mayBePaid: false });
    return isPaid;
  }

  /** At a table whose order may grow the dishes are ordered by now: trying again would order them twice. */
  private async leaveToWaiter(
    orderType: OrderType | null,
    order: PlacedOrder,
    ordered: CartProducts,
  ): Promise<void> {
    this.lastOrder.note(order.payment_id, { cartMark: NO_CART });
    await this.ending.asOrdered(ordered, async () => {
      await this.tellUnpaid(order, 'atTable');
      await this.ending.finishOrderProcessing(orderType, order, true, ordered);
    });
  }

  /** The guest may have to pay again, or not to: until the alert has been closed, the next start tells the same. */
  private async tellUnpaid({ payment_id: paymentId }: PlacedOrder, notice: Notice): Promise<void> {
    this.lastOrder.note(paymentId, { unread: notice });
    if (!(await this.offlinePage.during(() => this.show(notice)))) return;
    if (!paymentId || this.lastOrder.read()?.isRefused) this.lastOrder.forget();
    else this.lastOrder.note(paymentId, { unread: undefined });
  }

  /** Answers whether it has been read. */
  private show(notice: Notice): Promise<boolean> {
    const text = NOTICES[notice];
    if (notice === 'failed') return this.alerts.error(text);
    if (notice === 'unknown') return this.unanswered.sendToOrders(UNCONFIRMED, text);
    return this.alerts.alert(notice === 'unconfirmed' ? UNCONFIRMED : '', text);
  }

  private async finishIfPaid(last: LastOrder, patienceMs: number): Promise<boolean> {
    const { order, isPaid, unread } = last;
    if (unread === 'result') {
      await this.showOrder(last, false);
      return true;
    }
    if (!order.payment_id || !(isPaid || (await this.isPaid(order.payment_id, patienceMs)))) return false;
    const { products } = this.orderCart;
    const isSameCart = !last.cartMark || last.cartMark === cartMark(products);
    await (isSameCart ? this.finish(last, products) : this.showPaid(last, false));
    return true;
  }

  private async finish(payment: LastOrder, ordered: CartProducts): Promise<void> {
    await this.ending.asOrdered(ordered, async () => {
      this.cartState.setPromocode('');
      await this.showPaid(payment);
      void this.nav.main();
      this.ending.clear(ordered);
    });
  }

  /** `movesOn`: to the main page. Not for an order of earlier, while the guest is busy with the next. */
  private async showPaid(payment: LastOrder, movesOn = true): Promise<void> {
    this.lastOrder.keep({ ...payment, unread: 'result' });
    this.cache.deleteCache(CacheId.ACQUIRING_CARDS); // the payment may have saved its card
    await this.reports.paid(payment.order);
    await this.showOrder(payment, movesOn);
  }

  private showOrder({ order, typeCode }: LastOrder, movesOn: boolean): Promise<void> {
    return this.ending.showResult(typeCode ? new OrderType(typeCode) : null, order, movesOn);
  }

  /**
   * Whether the server, or the poll at any time, says that it is paid. A failed request is repeated, since the buyer
   * may have paid; a payment that is not there yet is asked for again for `patienceMs`, or until the next order waits.
   */
  private async isPaid(paymentId = '', patienceMs = 0): Promise<boolean> {
    const end = Date.now() + patienceMs;
    const isLate = () => Date.now() >= end || this.cartState.loadingOrder;
    for (let attempt = 1; !this.poll.hasGoneThrough(paymentId); attempt++) {
      try {
        const status = await this.askStatus(paymentId);
        if (status === REFUSED) this.lastOrder.note(paymentId, { isRefused: true, mayBePaid: false });
        if (status !== NOT_PAID_YET && status !== REFUSED) return true;
        if (status === REFUSED || isLate()) return this.poll.hasGoneThrough(paymentId);
      } catch (error) {
        const isOver = attempt >= STATUS_TRIES && isLate();
        if (isOver && !this.poll.hasGoneThrough(paymentId)) throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, STATUS_PAUSE_MS));
    }
    return true;
  }

  private async askStatus(paymentId: string): Promise<number> {
    const { status } = await this.api.acquiringStatus({ payment_id: paymentId });
    if (status === undefined || status === null) throw new Error('The payment has no status');
    return Number(status);
  }
}

function warn(error: ApiReply | null): undefined {
  console.warn('catch error ', error?.error_description ?? error);
}

/** Without an answer the payment is asked for again before the next order. */
export function tellOfLastRun(): Promise<void> {
  return inject(OrderPayment).tellOfLastRun();
}
