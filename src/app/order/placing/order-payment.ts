import { inject, Injectable } from '@angular/core';
import { ToastControllerService } from '../../core/alerts';
import { answerOf } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import type { OrderType } from '../../core/platform';
import { type ApiReply, ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import { unitsOf } from '../cart/ordered-lines';
import { OtherTabs } from '../cart/other-tabs';
import { CartStateService } from '../params/cart-state-service';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { AcquiringCardPaymentService } from './acquiring-card-payment-service';
import { type LastOrder, LastOrderStore } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderNews } from './order-news';
import { OrderReports } from './order-reports';
import { UnansweredOrder } from './unanswered-order';

/** Statuses of a payment. Once the bank's page has closed, any other than these two counts as paid. */
const NOT_PAID_YET = 1;
const REFUSED = 4;
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;
/** The server may hear of the money so much later than the guest. */
const MONEY_TAKES_MS = 20_000;
/** A guest who went to the bank's own app to pay is back by then; meanwhile the phone may have ended this one. */
const PAYING_TAKES_MS = 15 * 60_000;

/** The online payment of a placed order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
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
  private readonly news = inject(OrderNews);
  private readonly reports = inject(OrderReports);
  private readonly tabs = inject(OtherTabs);
  private settling?: Promise<boolean>;

  /** Shows the payment page, then asks the server how it went. True when the order is paid. */
  async processContinuePayment(
    orderType: OrderType | null,
    order: PlacedOrder,
    products = this.orderCart.products,
  ): Promise<boolean> {
    const last = this.lastOrder.keep(order, orderType, products, 'awaited');
    const bankSaysPaid = await this.showBank(order);
    const mayHavePaid = bankSaysPaid ?? this.poll.wasSent(order.payment_id ?? '');
    const isPaid = await this.askServer(order, mayHavePaid).catch(warn);
    if (isPaid) await this.finish(last);
    // The waiter has the dishes by now: trying again would order them twice.
    else if (this.ending.isAtTable) await this.ending.finish(last, true);
    else if (isPaid === false && !this.isAwaitingMoney) await this.news.tell(last, 'failed');
    else await this.news.tell(last, bankSaysPaid ? 'unconfirmed' : 'unknown');
    return !!isPaid;
  }

  /** The guest may have paid, and the server has yet to confirm it. */
  get isAwaitingMoney(): boolean {
    return this.lastOrder.read()?.money === 'awaited';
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
    const unread = last?.unread ?? (last?.money === 'refused' && 'failed');
    if (last && unread && unread !== 'number') await this.news.tell(last, unread, false);
    await this.unanswered.tell();
  }

  /** The app was closed while the guest paid, or while it waited for the money. */
  private get isBeingPaid(): boolean {
    const { money, unread, placedAt = 0 } = this.lastOrder.read() ?? {};
    return money === 'awaited' && !unread && Date.now() - placedAt < PAYING_TAKES_MS;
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
  private async askServer(order: PlacedOrder, mayHavePaid: boolean): Promise<boolean> {
    if (mayHavePaid) {
      const check = this.isPaid(order, MONEY_TAKES_MS);
      void this.toasts.showWhile(check, 'Проверяем оплату…').catch(console.warn);
      return check;
    }
    const isPaid = await this.isPaid(order);
    if (!isPaid && this.isAwaitingMoney) this.lastOrder.note(order, { money: 'missing' });
    return isPaid;
  }

  private async finishIfPaid(last: LastOrder, patienceMs: number): Promise<boolean> {
    const { order, money, ordered, unread } = last;
    if (unread !== 'number') {
      if (!order.payment_id || !(money === 'paid' || (await this.isPaid(order, patienceMs)))) return false;
      const isSameCart = JSON.stringify(ordered) === JSON.stringify(unitsOf(this.orderCart.products));
      if (isSameCart) {
        await this.finish(last);
        return true;
      }
      await this.notePaid(order);
    }
    await this.news.tell(last, 'number', false);
    return true;
  }

  private async finish(last: LastOrder): Promise<void> {
    await this.notePaid(last.order);
    await this.ending.finish(last);
  }

  private async notePaid(order: PlacedOrder): Promise<void> {
    this.lastOrder.note(order, { money: 'paid', unread: 'number' });
    this.cache.deleteCache(CacheId.ACQUIRING_CARDS); // the payment may have saved its card
    await this.reports.paid(order);
  }

  /**
   * Whether the server, or the poll at any time, says that it is paid. A failed request is repeated, since the buyer
   * may have paid; a payment that is not there yet is asked for again for `patienceMs`, or until the next order waits.
   */
  private async isPaid(order: PlacedOrder, patienceMs = 0): Promise<boolean> {
    const paymentId = order.payment_id ?? '';
    const end = Date.now() + patienceMs;
    const isLate = () => Date.now() >= end || this.cartState.loadingOrder;
    for (let attempt = 1; !this.poll.hasGoneThrough(paymentId); attempt++) {
      try {
        const status = await this.askStatus(paymentId);
        if (this.poll.hasGoneThrough(paymentId)) break;
        if (status === REFUSED) this.lastOrder.note(order, { money: 'refused' });
        if (status !== NOT_PAID_YET && status !== REFUSED) break;
        if (status === REFUSED || isLate()) return false;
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
