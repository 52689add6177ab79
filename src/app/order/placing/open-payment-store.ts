import { inject, Injectable } from '@angular/core';
import { SettingsService } from '../../core/storage';
import type { PlacedOrder } from '../result-sheet/placed-order';

/** An order whose payment has begun, with what its result needs. */
export interface OpenPayment {
  order: PlacedOrder;
  typeCode?: number;
  /** What was ordered, as `cartMark` has it. Without it the cart on show counts as the ordered one. */
  cartMark?: string;
  /** The bank's page has said so, or nobody could say what became of it: the server may hear of the money later. */
  mayBePaid?: boolean;
  /** The server has said so, and need not be asked again. */
  isPaid?: boolean;
}

/** Keeps a payment on the device until its outcome is known: the app may be closed while the bank takes the money. */
@Injectable({ providedIn: 'root' })
export class OpenPaymentStore {
  private readonly settings = inject(SettingsService);

  keep(payment: OpenPayment): void {
    this.settings.set('openPayment', JSON.stringify(payment));
  }

  /** Adds what has become known, unless another payment is kept by now. */
  note(paymentId: string | undefined, news: Partial<OpenPayment>): void {
    const payment = this.read();
    if (payment && payment.order.payment_id === paymentId) this.keep({ ...payment, ...news });
  }

  forget(): void {
    this.settings.remove('openPayment');
  }

  read(): OpenPayment | null {
    const revive = (key: string, value: string) =>
      key === 'shipping_date' && value ? new Date(value) : value;
    try {
      const payment = JSON.parse(this.settings.get('openPayment') ?? 'null', revive) as OpenPayment | null;
      return payment?.order.payment_id ? payment : null;
    } catch (error) {
      console.warn('The stored payment cannot be read', error);
      return null;
    }
  }
}
