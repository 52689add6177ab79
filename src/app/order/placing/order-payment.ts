import { DOCUMENT, inject, Injectable } from '@angular/core';
import { ToastControllerService } from '../../core/alerts';
import { answerOf } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrderUnderWay } from '../../core/network';
import type { OrderType } from '../../core/platform';
import { type ApiReply, ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import { CartTabs } from '../cart/cart-tabs';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { AcquiringCardPaymentService } from './acquiring-card-payment-service';
import { isRecent, type LastOrder, LastOrderStore, mayBePaid, type Money } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderNews } from './order-news';
import { OrderReports } from './order-reports';
import { UnansweredOrder } from './unanswered-order';

/** Statuses of a payment. Once the bank's page has closed, any other than these two counts as paid. */
const NOT_PAID_YET = 1;
const REFUSED = 4;
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;
/** The server may hear of the money later than the guest has paid. After this time the app stops asking. */
const MONEY_TAKES_MS = 20_000;

/** The online payment of a placed order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly toasts = inject(ToastControllerService);
  private readonly api = inject(ApiService);
  private readonly cache = inject(CacheStateService);
  private readonly nav = inject(NavService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly poll = inject(AcquiringCardPaymentService);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly underWay = inject(OrderUnderWay);
  private readonly ending = inject(OrderEnding);
  private readonly news = inject(OrderNews);
  private readonly reports = inject(OrderReports);
  private readonly tabs = inject(CartTabs);
  private telling?: Promise<void>;

  /** Shows the payment page, then asks the server how it went. True when the order is paid. */
  async processContinuePayment(
    orderType: OrderType | null,
    order: PlacedOrder,
    cart = this.orderCart.cart!,
  ): Promise<boolean> {
    const kept = await this.ending.keep(order, orderType, cart, 'awaited');
    const bankSaysPaid = await this.showBank(order);
    const paymentId = order.payment_id ?? '';
    const mayHavePaid = bankSaysPaid ?? this.poll.wasSent(paymentId);
    const news: Partial<LastOrder> = { touchedAt: Date.now() };
    if (!mayHavePaid && this.poll.isPageMissing(paymentId)) news.money = 'missing'; // whatever the server answers
    const last = await this.check(this.lastOrder.note(kept, news), mayHavePaid);
    if (await this.tellIfDone(last)) return true;
    // The waiter has the dishes by now: trying again would order them twice.
    if (this.ending.isAtTable) await this.ending.finish(last, { isForTable: true });
    else if (last.money !== 'awaited') await this.news.tell(last, 'failed');
    else await this.news.tell(last, bankSaysPaid ? 'unconfirmed' : 'unknown');
    return false;
  }

  /**
   * The last order, once the server has been asked whether its money has come. `hasTapped`: the guest has just tapped the
   * order button, and waits.
   */
  async checkLast(hasTapped = false): Promise<LastOrder | null> {
    const last = this.lastOrder.read();
    if (last) await this.check(last, true, hasTapped);
    return this.lastOrder.read(); // another tab may have begun the next one meanwhile
  }

  /** Tells of an order that is paid, or whose number the guest has not read yet. Answers whether it is such a one. */
  async tellIfDone(last: LastOrder | null, hasTapped = false): Promise<boolean> {
    if (!last || (last.money !== 'paid' && last.unread !== 'number')) return false;
    if (last.unread !== 'number') {
      this.cache.deleteCache(CacheId.ACQUIRING_CARDS); // the payment may have saved its card
      void this.reports.paid(last.order);
    }
    await this.tabs.catchUp(); // the guest may have chosen more in another tab meanwhile
    const { ordered = {}, orderedParams } = this.orderCart.cart ?? {};
    // Its comment and promo code are still there when the guest has taken out its dishes.
    const isInCart = !!orderedParams || Object.keys(ordered).length > 0;
    await (isInCart
      ? this.ending.finish(last, { hasTapped })
      : this.news.tell(last, 'number', { isNew: false, hasTapped }));
    return true;
  }

  /** What there is to say of the last order, unless it, or the next one, is still under way. */
  tellOfLast(): Promise<void> {
    return (this.telling ??= this.lookAgain().finally(() => (this.telling = undefined)));
  }

  private async lookAgain(): Promise<void> {
    await this.tabs.waitForOrder();
    if (this.underWay.isOn()) return;
    const last = await this.checkLast();
    if (!this.underWay.isOn()) await this.underWay.during(() => this.tellNews(last));
  }

  private async tellNews(last: LastOrder | null): Promise<void> {
    if (!(await this.tellIfDone(last)) && last?.unread)
      await this.news.tell(last, last.unread, { isNew: false });
    await this.unanswered.tell();
  }

  /** Whether the bank's page has said that it has the money. Undefined if it was closed before it said anything. */
  private async showBank({
    payment_url: url,
    payment_id: paymentId,
  }: PlacedOrder): Promise<boolean | undefined> {
    // Without a page the sheet still watches the payment: "not paid yet" must not be told as a failure at once.
    if (!url && !paymentId) return false;
    return answerOf(await this.nav.openModal('ShopPaymentModal', {}, { url, paymentId }).catch(warn));
  }

  /** Asks the server how the money stands, for 20 s at most. If it says nothing new, the money stands as before. */
  private async check(last: LastOrder, mayHavePaid: boolean, hasTapped = false): Promise<LastOrder> {
    if (!mayBePaid(last)) return last;
    const asked = Promise.race([this.ask(last, mayHavePaid, hasTapped), pause(MONEY_TAKES_MS)]);
    const isAwaited = this.underWay.isOn(); // else the guest has only come back to the app, and is told nothing yet
    const money = await (isAwaited ? this.toasts.showWhile(asked, 'Проверяем оплату…') : asked);
    if (!money) return this.lastOrder.note(last, {});
    // Whoever has not paid was told at once that the payment failed, and need not read it again.
    const isNews = money === 'refused' && last.money === 'awaited';
    return this.lastOrder.note(last, isNews ? { money, unread: 'failed' } : { money });
  }

  /**
   * Repeats a request that has failed. The server may also answer "not paid yet" after the guest has paid. So while the
   * payment is fresh it is asked again, unless the guest waits to place the next order. If the guest has never sent the
   * bank's page, the first such answer is true.
   */
  private async ask(last: LastOrder, mayHavePaid: boolean, hasTapped: boolean): Promise<Money | undefined> {
    const payment_id = last.order.payment_id ?? '';
    const isPatient = !hasTapped && mayHavePaid && last.money === 'awaited' && isRecent(last);
    const start = Date.now();
    for (let tries = 1; Date.now() - start < MONEY_TAKES_MS; tries++) {
      const reply = await this.api.acquiringStatus({ payment_id }).catch(warn);
      const status = Number(reply?.status ?? NaN);
      const isPaid = status >= 0 && status !== NOT_PAID_YET && status !== REFUSED;
      if (isPaid || this.poll.hasGoneThrough(payment_id)) return 'paid';
      if (status === REFUSED) return 'refused';
      if (!isPatient && status === NOT_PAID_YET) return mayHavePaid ? undefined : 'missing';
      if (!isPatient && tries >= STATUS_TRIES) return undefined;
      await pause(STATUS_PAUSE_MS);
    }
    return undefined;
  }
}

function pause(ms: number): Promise<undefined> {
  return new Promise((resolve) => setTimeout(() => resolve(undefined), ms));
}

function warn(error: ApiReply | null): undefined {
  console.warn('catch error ', error?.error_description ?? error);
}

/** At each start, and whenever the guest comes back to the app. */
export function tellOfLastOrder(): Promise<void> {
  const payment = inject(OrderPayment);
  const page = inject(DOCUMENT);
  page.addEventListener('visibilitychange', () => void (page.hidden || payment.tellOfLast()));
  return payment.tellOfLast();
}
