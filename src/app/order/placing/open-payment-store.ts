import { inject, Injectable } from '@angular/core';
import { SettingsService } from '../../core/storage';
import type { PlacedOrder } from './placed-order';

/** An order whose payment has begun, with what its result needs. */
export interface OpenPayment {
  order: PlacedOrder;
  typeCode?: number;
  /** The table at which it was ordered, or nothing. */
  deskNumber: string;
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

  markAsPaid(paymentId: string): void {
    const payment = this.read();
    if (payment?.order.payment_id === paymentId) this.keep({ ...payment, isPaid: true });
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
