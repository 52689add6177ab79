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

/**
 * The order types from which the buyer may choose. There is always one: a shop that takes no orders still shows its
 * menu.
 */
export function offeredOrderTypes(
  offers: OrderTypeOffers,
  isAtTable: boolean,
  text: (key: string) => string,
): OrderType[] {
  if (isAtTable && offers.in_institution)
    return [new OrderType(OrderType.TYPE_IN_INSTITUTION, 'В заведении')];
  const types = (Object.keys(CODES) as (keyof typeof CODES)[])
    .filter((key) => offers[key])
    .map((key) => new OrderType(CODES[key], text(`order.type.${key}`)));
  return types.length ? types : [new OrderType(OrderType.TYPE_MENU, 'Меню')];
}
