import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { type ApiReply, ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import { OrderStateService } from '../../core/store';
import { LocalCart } from '../cart/local-cart';
import { CartStateService } from '../params/cart-state-service';
import { AcquiringCardPaymentService } from './acquiring-card-payment-service';
import { type OpenPayment, OpenPaymentStore } from './open-payment-store';
import { OrderEnding } from './order-ending';
import { OrderReports } from './order-reports';
import { type PlacedOrder, quietly } from './placed-order';

/** Statuses of a payment. Once the bank's page has closed, any other than these two counts as paid. */
const NOT_PAID_YET = 1;
const REFUSED = 4;
const PAYMENT_FAILED_TEXT = 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.';
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;

/** The online payment of a placed order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly cache = inject(CacheStateService);
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly cart = inject(LocalCart);
  private readonly cartState = inject(CartStateService);
  private readonly poll = inject(AcquiringCardPaymentService);
  private readonly open = inject(OpenPaymentStore);
  private readonly ending = inject(OrderEnding);
  private readonly reports = inject(OrderReports);
  private settling?: Promise<boolean>;

  /** Shows the payment page, then asks the server how it went. True when the order is paid. */
  async processContinuePayment(orderType: OrderType | null, order: PlacedOrder): Promise<boolean> {
    const payment = { order, typeCode: orderType?.code, deskNumber: this.deskNumber };
    this.open.keep(payment);
    // The line may break while the bank's page is open, and the buyer must still see the order's number.
    import('../result-sheet/shop-order-result-modal').catch(console.warn);
    try {
      const { payment_url: url, payment_id: paymentId } = order;
      // Without a page the sheet still watches the payment: "not paid yet" must not be told as a failure at once.
      if (url || paymentId) await this.nav.openModal('ShopPaymentModal', {}, { url, paymentId });
      if (await this.finishIfPaid(payment)) return true;
    } catch (error) {
      console.warn('catch error ', (error as ApiReply | null)?.error_description ?? error);
    }
    await this.alerts.error(PAYMENT_FAILED_TEXT);
    return false;
  }

  /**
   * Finishes an earlier order if it has been paid since the app last looked, and answers whether it has. Fails while
   * the server gives no status: then nobody knows whether the cart is paid.
   */
  settleOpenPayment(): Promise<boolean> {
    const payment = this.open.read();
    if (!payment) return this.settling ?? Promise.resolve(false);
    return (this.settling ??= this.finishIfPaid(payment).finally(() => (this.settling = undefined)));
  }

  private async finishIfPaid({ order, typeCode, deskNumber, isPaid }: OpenPayment): Promise<boolean> {
    if (!isPaid && !(await this.isPaid(order.payment_id ?? ''))) return false;
    // Only now: a second try after a refusal would else add the same dishes to the table's order once more.
    if (deskNumber === this.deskNumber) this.ending.setOrderIdToState(order.order_id);
    await this.ending.asOrdered(async () => {
      this.open.forget();
      this.cache.deleteCache(CacheId.ACQUIRING_CARDS); // the payment may have saved its card
      this.cartState.setPromocode('');
      await this.reports.paid(order);
      const type = typeCode ? new OrderType(typeCode) : null;
      await quietly(() => this.ending.showResult(type, order, 'medium-height'));
      void this.nav.main(); // at once: after the calls below the buyer may be on another page
      this.ending.deleteOrderValue();
      await this.cart.clear();
    });
    return true;
  }

  /**
   * Whether the server, or the poll at any time, says that it is paid. A failed request is repeated, since the buyer
   * may have paid.
   */
  private async isPaid(paymentId: string): Promise<boolean> {
    for (let attempt = 1; !this.poll.hasGoneThrough(paymentId); attempt++) {
      try {
        const status = await this.askStatus(paymentId);
        if (status === REFUSED) this.open.forget();
        return (status !== NOT_PAID_YET && status !== REFUSED) || this.poll.hasGoneThrough(paymentId);
      } catch (error) {
        if (attempt === STATUS_TRIES && !this.poll.hasGoneThrough(paymentId)) throw error;
        await new Promise((resolve) => setTimeout(resolve, STATUS_PAUSE_MS));
      }
    }
    return true;
  }

  private async askStatus(paymentId: string): Promise<number> {
    const { status } = await this.api.acquiringStatus({ payment_id: paymentId });
    if (status === undefined || status === null) throw new Error('The payment has no status');
    return Number(status);
  }

  private get deskNumber(): string {
    return this.orderState.getOrderState().deskNumber;
  }
}

/** At each start. Without an answer the payment is asked for again before the next order. */
export function settlePaymentOfLastRun(): Promise<unknown> {
  return inject(OrderPayment).settleOpenPayment().catch(console.warn);
}
