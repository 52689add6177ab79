import { OrderType } from '../../core/platform';

/** The kinds of order that are offered. Only the settings of the whole shop can offer a booking. */
export type OrderTypeOffers = Partial<
  Record<'delivery' | 'takeaway' | 'preorder' | 'booking' | 'in_institution', boolean>
>;

const CODES = {
  delivery: OrderType.TYPE_DELIVERY,
  takeaway: OrderType.TYPE_TAKE_AWAY,
  preorder: OrderType.TYPE_PREORDER,
  booking: OrderType.TYPE_BOOKING,
};

/** The order types from which the buyer may choose. None where the shop takes no orders, or only those of its tables. */
export function offeredOrderTypes(
  offers: OrderTypeOffers,
  isAtTable: boolean,
  text: (key: string) => string,
): OrderType[] {
  if (isAtTable && offers.in_institution)
    return [new OrderType(OrderType.TYPE_IN_INSTITUTION, 'В заведении')];
  return (Object.keys(CODES) as (keyof typeof CODES)[])
    .filter((key) => offers[key])
    .map((key) => new OrderType(CODES[key], text(`order.type.${key}`)));
}
