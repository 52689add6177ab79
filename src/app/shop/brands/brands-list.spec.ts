import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SHOP, product, startOrderEngine } from '../../../testing/start-order-engine';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { CartStateService, CartStore } from '../../order/params';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { BrandsListComponent } from './brands-list-component';

beforeEach(() => localStorage.clear());

const brands = ['pizza', 'sushi'].map((id) => ({ id, name: id }));

it.each<[string, string | null, number, string, object]>([
  ['its own brand goes on as it is', 'pizza', 2, '', { brandId: 'pizza', units: 2, type: 10, asked: 0 }],
  [
    'no brand belongs to the one that sells its dishes',
    null,
    2,
    '',
    { brandId: 'sushi', units: 2, type: 10, asked: 1 },
  ],
  [
    'another brand stays if the guest cancels',
    'sushi',
    2,
    '',
    { brandId: 'sushi', units: 2, type: 10, asked: 1 },
  ],
  [
    'another brand goes for a new order',
    'sushi',
    2,
    'new',
    { brandId: 'pizza', units: 0, type: 10, asked: 1 },
  ],
  [
    'another brand, if it is empty, goes unasked',
    'sushi',
    0,
    '',
    { brandId: 'pizza', units: 0, type: 10, asked: 0 },
  ],
])('a delivery of %s', async (_case, chosen, units, answer, expected) => {
  const showcases = brands.map(({ id }) => ({ id: `${id}-menu`, client_organization_brand_id: id }));
  const shop = { ...OPEN_SHOP, is_brands_enabled: true, brands, showcases };
  const { get, cart, ask, order } = await startOrderEngine({
    shop,
    answer,
    isLogged: false,
    replies: {
      'product-list-no-auth-hierarchical': ({ body }) => ({
        1: { products: JSON.stringify(body).includes('sushi') ? { tea: product('tea') } : {} },
      }),
    },
  });
  // A tap on a banner has led into the shop before; the catalogue asks for the brand as it opens.
  get(CartStateService).setShowCaseIdFromBtn('sushi-menu');
  get(CartStateService).setActionFromBtn('shop');
  Object.assign(get(NavService), { shopCategoryList: () => order.autoSetBrand() });
  get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_DELIVERY, 'Доставка'));
  get(OrderSalePointStateService).setDeliveryAddressId('home');
  get(CartStore).setBrandId(chosen);
  if (units) cart.add({ product: product('tea'), count: units });
  await (await drawSheet(BrandsListComponent, {})).tap('pizza');
  const now = () => ({
    brandId: get(OrderSalePointStateService).brandId,
    units: cart.countProduct('tea'),
    type: get(OrderTypeStateService).type?.code,
    asked: ask.mock.calls.length,
  });
  await vi.waitFor(() => expect(now()).toEqual(expected));
});

it.each([
  ['that the shop has left since is none: all brands can be chosen', 'gone', ['pizza', 'sushi']],
  ['without any menu is told, and leads to another one', 'arsk', ['Выберите ваш город']],
  ['with one brand shows only that', 'kazan', ['pizza']],
])('a city %s', async (_case, city, names) => {
  const showcases = [{ id: 'menu', client_organization_brand_id: 'pizza', city_ids: ['kazan'] }];
  const cities = { kazan: 'Казань', arsk: 'Арск' };
  const { get } = await startOrderEngine({
    shop: { ...OPEN_SHOP, is_brands_enabled: true, brands, showcases, cities },
  });
  get(OrderSalePointStateService).setCityId(city);
  const page = await drawSheet(BrandsListComponent, {});
  for (const name of names) expect(page.names(name)).toHaveLength(1);
  expect(page.names('pizza').length + page.names('sushi').length).toBe(city === 'arsk' ? 0 : names.length);
});
