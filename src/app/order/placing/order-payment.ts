import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { type ApiReply, ApiService } from '../../core/server';
import { LocalCart } from '../cart/local-cart';
import { SavedCart } from '../cart/saved-cart';
import { CartStateService } from '../params/cart-state-service';
import { OrderEnding } from './order-ending';
import { OrderReports } from './order-reports';
import { type PlacedOrder, quietly } from './placed-order';

const PAYMENT_FAILED_STATUSES = [1, 4];
const PAYMENT_FAILED_TEXT = 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.';
const STATUS_TRIES = 3;
const STATUS_PAUSE_MS = 1000;

/** The online payment of a placed order. */
@Injectable({ providedIn: 'root' })
export class OrderPayment {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly cart = inject(LocalCart);
  private readonly saved = inject(SavedCart);
  private readonly cartState = inject(CartStateService);
  private readonly ending = inject(OrderEnding);
  private readonly reports = inject(OrderReports);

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
    await this.saved.asOrdered(async () => {
      this.cartState.setPromocode('');
      await this.reports.paid(order);
      await quietly(() => this.ending.showResult(orderType, order, 'medium-height'));
      await this.ending.deleteOrderValue();
      await this.cart.clear();
    });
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
}
