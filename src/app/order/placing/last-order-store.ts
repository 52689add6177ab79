import { inject, Injectable } from '@angular/core';
import type { OrderType } from '../../core/platform';
import { SettingsService } from '../../core/storage';
import type { CartProducts } from '../cart/cart';
import { type OrderedUnits, unitsOf } from '../cart/ordered-lines';
import type { PlacedOrder } from '../result-sheet/placed-order';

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
  ordered: OrderedUnits;
  /** An order that needs no online payment has none. */
  money?: Money;
  /** What the guest has yet to read. */
  unread?: News;
  placedAt: number;
}

/**
 * Keeps the last order on the device until the guest has read what has become of it, and for as long as its money may
 * come: the app may be closed while the bank takes the money, or before the order's number is on show.
 */
@Injectable({ providedIn: 'root' })
export class LastOrderStore {
  private readonly settings = inject(SettingsService);

  /** The server has taken a new order. */
  keep(order: PlacedOrder, type: OrderType | null, products: CartProducts, money?: Money): LastOrder {
    const ordered = unitsOf(products);
    return this.write({ order, typeCode: type?.code, ordered, money, placedAt: Date.now() });
  }

  /** Adds what has become known, unless another tab of the browser keeps a newer order by now. */
  note({ order_id }: PlacedOrder, news: Partial<LastOrder>): void {
    const last = this.read();
    if (last?.order.order_id === order_id) this.write({ ...last, ...news });
  }

  /** The guest has read the news of this order. It is forgotten, unless its money may still come. */
  noteRead(order: PlacedOrder): void {
    const last = this.read();
    if (last?.order.order_id !== order.order_id) return;
    const mayBePaid = last.money === 'awaited' || last.money === 'missing';
    if (mayBePaid && order.payment_id) this.write({ ...last, unread: undefined });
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

  private write(last: LastOrder): LastOrder {
    this.settings.set('lastOrder', JSON.stringify(last));
    return last;
  }
}

function isOldNews({ unread, placedAt }: LastOrder): boolean {
  const stands = unread === 'number' || unread === 'table';
  return stands && Date.now() - placedAt > STANDS_AS_NEWS_MS;
}
