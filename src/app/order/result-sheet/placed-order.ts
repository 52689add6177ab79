import type { PlaceOrderResult } from '../../core/server';

/** The answer to a placed order, with its date as a date. */
export interface PlacedOrder extends Omit<PlaceOrderResult, 'shipping_date'> {
  shipping_date?: Date;
}
