import type { PlaceOrderResult } from '../../core/server';

/** The answer to a placed order, with its date as a date. */
export interface PlacedOrder extends Omit<PlaceOrderResult, 'shipping_date'> {
  shipping_date?: Date;
  /** The saved card that was sent along and has paid. */
  card_id?: string;
}

/** As the guest and the restaurant know the order. */
export function orderNumber({ external_order_code, order_code }: PlacedOrder): string {
  return external_order_code || order_code || '';
}
