import { inject, Injectable } from '@angular/core';
import { SettingsService } from '../../core/storage';
import type { PlacedOrder } from '../result-sheet/placed-order';

/** Hours later the guest has the meal, and has mostly read the number before the app was closed. */
const STANDS_AS_NEWS_MS = 3 * 3600 * 1000;

/** Why an order has no result to show. */
export type Notice = 'failed' | 'unknown' | 'unconfirmed' | 'atTable';

/** An order with what its result needs, and with what is known of it. */
export interface LastOrder {
  order: PlacedOrder;
  typeCode?: number;
  /** What was ordered, as `cartMark` has it. Without it the cart on show counts as the ordered one. */
  cartMark?: string;
  /** The bank's page has said so, or nobody could say what became of it: the server may hear of the money later. */
  mayBePaid?: boolean;
  /** The server has said so, and need not be asked again. */
  isPaid?: boolean;
  /** The server has said so: no money will come. */
  isRefused?: boolean;
  /** What the guest has yet to read of it: the next start tells it. */
  unread?: 'result' | Notice;
  keptAt?: number;
}

/**
 * Keeps an order on the device while its payment is open, and until the guest has read what has become of it: the app
 * may be closed while the bank takes the money, or before the order's number is on show.
 */
@Injectable({ providedIn: 'root' })
export class LastOrderStore {
  private readonly settings = inject(SettingsService);

  keep(last: LastOrder): void {
    this.settings.set('lastOrder', JSON.stringify({ ...last, keptAt: Date.now() }));
  }

  /** Adds what has become known, unless another order is kept by now. */
  note(paymentId: string | undefined, news: Partial<LastOrder>): void {
    const last = this.read();
    if (last && last.order.payment_id === paymentId) this.keep({ ...last, ...news });
  }

  /** `told`: the order that the guest has read of. Another tab of the browser may keep a newer one by now. */
  forget(told?: PlacedOrder): void {
    if (told && this.read()?.order.order_id !== told.order_id) return;
    this.settings.remove('lastOrder');
    this.settings.remove('openPayment');
  }

  read(): LastOrder | null {
    const revive = (key: string, value: string) =>
      key === 'shipping_date' && value ? new Date(value) : value;
    // The app may have been updated while the bank took the money.
    const text = this.settings.get('lastOrder') ?? this.settings.get('openPayment');
    try {
      const last = JSON.parse(text ?? 'null', revive) as LastOrder | null;
      return last && isOldNews(last) ? null : last;
    } catch (error) {
      console.warn('The stored order cannot be read', error);
      return null;
    }
  }
}

function isOldNews({ unread, keptAt = 0 }: LastOrder): boolean {
  const stands = unread === 'result' || unread === 'atTable';
  return stands && Date.now() - keptAt > STANDS_AS_NEWS_MS;
}
