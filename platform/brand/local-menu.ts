// A menu that is nowhere the same: for tests of what the app keeps of menus.
import type { Call } from '../endpoint';
import { allProducts, type ProductRecord } from './products';
import { allSalePointRecords, CITY, kitchenOf, salePointName } from './sale-points';

/** What a request may name of the order. All else is as the device has last told the server. */
interface Named {
  physical_sale_point_id?: string | null;
  /** such as "2025-12-27 9:05" */
  order_time?: string | null;
}

/** In roubles, so that each sum tells the place: a café costs hundreds, delivery ten, another city 5000, a day one. */
const DELIVERY = 10;
const OTHER_CITY = 5000;

/** The dish, and its category, that only this café has, for this way to order and on this day. */
export interface OwnDish {
  id: string;
  name: string;
}

export function ownDish(call: Call<unknown>): OwnDish | undefined {
  if (!call.hasLocalMenus) return undefined;
  const { salePoint, type, day } = placeOf(call);
  const name = [salePointName(salePoint) ?? 'Везде', type === 'delivery' ? 'доставка' : 'с собой', day];
  return { id: ['own', salePoint, type, day].join('-'), name: name.join(', ') };
}

/** All products as the guest's order gets them. */
export function productsHere(call: Call<unknown>): ProductRecord[] {
  const { dishes = {} } = call.today ?? {};
  const products = allProducts((file) => `${call.origin}/pictures/${file}`)
    .filter(({ id }) => dishes[id] !== null)
    .map((product) => ({ ...product, ...dishes[product.id] }));
  const own = ownDish(call);
  if (!own) return products;
  const surcharge = surchargeOf(call);
  const local = products.map((product) => ({ ...product, price: product.price + surcharge }));
  const model = local.find(({ id }) => id === 'medovik')!;
  return [...local, { ...model, ...own, name: `Блюдо: ${own.name}`, category_id: own.id }];
}

function surchargeOf(call: Call<unknown>): number {
  const { salePoint, type, city, day } = placeOf(call);
  const cafes = allSalePointRecords(String).map(({ id }) => id);
  return (
    100 * (cafes.indexOf(salePoint ?? '') + 1) +
    (type === 'delivery' ? DELIVERY : 0) +
    (city === CITY.id ? 0 : OTHER_CITY) +
    day
  );
}

function placeOf({ body, device, memory }: Call<unknown>) {
  const { physical_sale_point_id, order_time } = (body ?? {}) as Named;
  const { type, city_id, brand_id, address_id, takeaway_physical_sale_point_id } = device.order;
  const address = device.guest?.addresses.find(({ id }) => id === address_id);
  const told =
    type === 'delivery' ? address && kitchenOf(address, brand_id) : takeaway_physical_sale_point_id;
  const day = order_time ? Number(order_time.split(/[- ]/)[2]) : memory.now().getDate();
  return { salePoint: physical_sale_point_id ?? told ?? undefined, type, city: city_id ?? CITY.id, day };
}
