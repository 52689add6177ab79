import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SHOP, product, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import type { ServerState } from '../../core/server';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { CitiesListPage } from './cities-list-page';

afterEach(() => localStorage.clear());

it.each([
  ['that is chosen already changes nothing', 'Казань', true, { asked: 0, city: '1', products: 1, closed: 1 }],
  ['asks before a filled cart goes', 'Уфа', true, { asked: 1, city: '2', products: 0, closed: 1 }],
  [
    'leaves all as it was for a guest who keeps the cart',
    'Уфа',
    false,
    { asked: 1, city: '1', products: 1, closed: 0 },
  ],
])('a city %s', async (_case, name, answer, expected) => {
  const { cart, get, ask, closed, server } = await startOrderEngine({
    shop: { ...OPEN_SHOP, cities: { 1: 'Казань', 2: 'Уфа' } },
    answer,
  });
  const place = get(OrderSalePointStateService);
  const orderType = get(OrderTypeStateService);
  place.setCityId('1');
  place.setDeliveryAddressId('home');
  orderType.setType(new OrderType(OrderType.TYPE_DELIVERY));
  cart.add({ product: product('latte') });

  const { tap } = await drawSheet(CitiesListPage, {});
  await tap(name);
  await tap('Выбрать');
  const { cityId, deliveryAddressId } = place;
  expect({
    asked: ask.mock.calls.length,
    city: cityId,
    products: cart.countProduct('latte'),
    closed: closed.length,
  }).toEqual(expected);
  expect([deliveryAddressId, !!orderType.type]).toEqual(expected.products ? ['home', true] : [null, false]);
  const told = server.calls.flatMap(({ body }) => (body as { items?: ServerState } | null)?.items ?? []);
  expect(Object.assign({}, ...told)).toMatchObject({ city_id: expected.city });
});
