import type { PurchaseInfo } from '../../core/server';

/** The server lists the delivery among the goods, under this name. */
const DELIVERY = 'Доставка';
const DONE = 2;

type Address = NonNullable<PurchaseInfo['order']>['delivery_address'];

export type PurchaseDetails = ReturnType<typeof purchaseDetails>;

/** A purchase as its sheet shows it. Throws when the reply holds none. */
export function purchaseDetails({ purchase, order }: PurchaseInfo) {
  if (!purchase) throw new Error('The reply holds no purchase');
  const { items = [] } = purchase;
  return {
    ...purchase,
    items: items.filter(({ name }) => name !== DELIVERY),
    delivery_cost: items.filter(({ name }) => name === DELIVERY).at(-1)?.amount,
    code: order?.external_order_code || order?.order_code,
    address: order?.delivery_address,
    /** The order that may be repeated. */
    repeatId: purchase.status === DONE ? order?.id : undefined,
  };
}

/** A street from the map comes with its kind: "улица Пушкина", "Ленинский проспект". */
const KIND_OF_STREET = /(^|\s)(улица|проспект|переулок|бульвар|шоссе|проезд|набережная|площадь|тракт)(\s|$)/i;

/** "Тверь, ул. Советская, дом 5, кв. 12", less the parts that the address lacks. */
export function getFullAddress(address: Address, word: (key: string) => string, hasHouse: boolean): string {
  const part = (key: string, value?: string) => value && `${word(key)} ${value}`;
  return [
    address?.city,
    KIND_OF_STREET.test(address?.street ?? '') ? address?.street : part('streetShort', address?.street),
    hasHouse && part('building', address?.house),
    part('apartmentShort', address?.apartment),
  ]
    .filter(Boolean)
    .join(', ');
}
