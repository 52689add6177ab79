import { content } from '../brand/content';
import { addDays, dateText } from '../brand/dates';
import { allSalePointRecords, belongsTo, CITY, kitchenOf } from '../brand/sale-points';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import type { Address } from '../guests';

interface ListRequest {
  city_id?: string;
  brand_id?: string;
  physical_sale_point_ids?: string[];
}

export const places: Endpoints = {
  'sale-point-list': (call: Call<ListRequest>) => ({ sale_point_list: listed(call) }),
  'self-sale-point-list': (call: Call<ListRequest>) => ({
    sale_point_list: listed(call).filter((point) => point.order_types_payment.takeaway),
  }),
  'sale-point-info': (call: Call<{ sale_point_id: string }>) => salePoint(call, call.body.sale_point_id),
  'get-nearest-sale-point': (call: Call<{ address_id: string; brand_id?: string }>) => {
    const address = buyer(call).addresses.find(({ id }) => id === call.body.address_id);
    if (!address) throw new Refusal('Адрес не найден');
    const kitchen = kitchenOf(address, call.body.brand_id);
    if (!kitchen) return { error_description: 'По этому адресу мы пока не доставляем' };
    const { id, order_time, order_time_additional } = salePoint(call, kitchen);
    return { result: { id, order_time, order_time_additional } };
  },
  'shop-shipping-address-list': (call: Call) => ({ list: buyer(call).addresses }),
  'shop-shipping-address-add': (call: Call<Omit<Address, 'id' | 'building'>>) => {
    const { addresses } = buyer(call);
    if (!call.body.city.includes(CITY.name))
      throw new Refusal('Не удалось определить координаты по указанному адресу');
    addresses.unshift({ ...call.body, building: '', id: `address-${call.memory.nextNumber()}` });
  },
  'shop-shipping-address-delete': (call: Call<{ id: string }>) => {
    const guest = buyer(call);
    guest.addresses = guest.addresses.filter(({ id }) => id !== call.body.id);
    return { list: guest.addresses };
  },
  'iiko-city-list': () => ({ list: [CITY] }),
  'iiko-street-list': ({ body }: Call<{ name: string }>) => ({
    list: content.cafe.salePoints
      .map(({ id, address }) => ({ id, name: address.split(', ')[1] }))
      .filter(({ name }) => name.toLowerCase().includes(body.name.toLowerCase())),
  }),
  'delivery-intervals': ({ memory }: Call) => ({
    intervals: Object.fromEntries(
      [1, 2, 3].map((days) => [
        dateText(addDays(memory.now(), days)).slice(0, 10),
        [
          { id: String(days * 10 + 1), start: '10:00', end: '13:00' },
          { id: String(days * 10 + 2), start: '17:00', end: '20:00' },
        ],
      ]),
    ),
  }),
};

function listed(call: Call<ListRequest>) {
  const { physical_sale_point_ids: wanted } = call.body;
  return salePoints(call).filter(
    (point) => belongsTo(point, call.body) && (!wanted?.length || wanted.includes(point.id)),
  );
}

function salePoints({ origin }: Call<unknown>) {
  return allSalePointRecords(pictures(origin));
}

export function salePoint(call: Call<unknown>, wanted: string) {
  const record = salePoints(call).find(({ id }) => id === wanted);
  if (!record) throw new Refusal('Кафе не найдено');
  return record;
}
