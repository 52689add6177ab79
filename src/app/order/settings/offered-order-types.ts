import { OrderType } from '../../core/platform';

/** Which kinds of order there are; a booking only where the whole shop decides. */
export type OrderTypeOffers = Partial<
  Record<'delivery' | 'takeaway' | 'preorder' | 'booking' | 'in_institution', boolean>
>;

const CODES = {
  delivery: OrderType.TYPE_DELIVERY,
  takeaway: OrderType.TYPE_TAKE_AWAY,
  preorder: OrderType.TYPE_PREORDER,
  booking: OrderType.TYPE_BOOKING,
};

/** What the buyer may choose from. Never empty: a shop that takes no orders still shows what it sells. */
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
