import { inject, Injectable } from '@angular/core';
import { SettingsService } from '../../core/storage';
import type { PlacedOrder } from '../result-sheet/placed-order';

/** A guest who went to the bank's own app to pay is back by then; meanwhile the phone may have ended this one. */
const RECENT_MS = 15 * 60_000;
/** Hours later the guest has the meal, and has mostly read the number before the app was closed. */
const STANDS_AS_NEWS_MS = 3 * 3600 * 1000;

/**
 * How the money of an online payment stands. `awaited`: the guest may have paid, and the server has yet to say so.
 * `missing`: the server has none, and the guest has not sent the bank's page. `refused`: none will come.
 */
export type Money = 'awaited' | 'missing' | 'refused' | 'paid';

/** What a guest can be told of an order. At a table whose order may grow there is no number, only that it is accepted. */
export type News = 'number' | 'table' | 'failed' | 'unknown' | 'unconfirmed';

export interface LastOrder {
  order: PlacedOrder;
  typeCode?: number;
  /** The title of the table at which it was made. */
  table?: string;
  /** When the guest has placed it, or has left the bank's page. */
  touchedAt: number;
  /** An order that needs no online payment has none. */
  money?: Money;
  /** What the guest has yet to read. */
  unread?: News;
}

/**
 * Keeps the last order on the device until the guest has read what has become of it, and for as long as its money may
 * come: the app may be closed while the bank takes the money, or before the order's number is on show.
 */
@Injectable({ providedIn: 'root' })
export class LastOrderStore {
  private readonly settings = inject(SettingsService);

  keep(last: LastOrder): LastOrder {
    this.settings.set('lastOrder', JSON.stringify(last));
    return last;
  }

  /** Adds what has become known. Another tab of the browser may keep a newer order by now, which stays. */
  note(last: LastOrder, news: Partial<LastOrder>): LastOrder {
    const kept = this.read();
    return kept?.order.order_id === last.order.order_id
      ? this.keep({ ...kept, ...news })
      : { ...last, ...news };
  }

  /** The guest has read the news. The order is forgotten, unless its money may still come. */
  noteRead({ order }: LastOrder): void {
    const last = this.read();
    if (last?.order.order_id !== order.order_id) return;
    if (order.payment_id && mayBePaid(last)) this.keep({ ...last, unread: undefined });
    else this.settings.remove('lastOrder');
  }

  read(): LastOrder | null {
    const revive = (key: string, value: string) =>
      key === 'shipping_date' && value ? new Date(value) : value;
    try {
      const last = JSON.parse(this.settings.get('lastOrder') ?? 'null', revive) as LastOrder | null;
      return last && isOldNews(last) ? null : last;
    } catch (error) {
      console.warn('The stored order cannot be read', error);
      return null;
    }
  }
}

export function isRecent({ touchedAt }: LastOrder): boolean {
  return Date.now() - touchedAt < RECENT_MS;
}

export function mayBePaid({ money }: LastOrder): boolean {
  return money === 'awaited' || money === 'missing';
}

function isOldNews({ unread, touchedAt }: LastOrder): boolean {
  const stands = unread === 'number' || unread === 'table';
  return stands && Date.now() - touchedAt > STANDS_AS_NEWS_MS;
}
