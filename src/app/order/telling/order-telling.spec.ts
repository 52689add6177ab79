import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  product,
  restart,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { ApiService, type ServerState } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { MenuFinder } from '../set-up';
import { CartStateService } from '../params';
import { ShopSettingsStore } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { OrderTelling } from '.';

const takeAway = new OrderType(20, 'Самовывоз');
const delivery = new OrderType(10, 'Доставка');

type Answer = object | 0;

beforeEach(() => localStorage.clear());

/** A server that keeps what it is told, also where its answer is lost. */
async function start(kept: ServerState = {}, shop = OPEN_SHOP) {
  const books = { ...kept };
  const told: ServerState[] = [];
  let hold: ((answer: (reply: Answer) => void) => void) | undefined;
  const replies = {
    'get-state': kept,
    'set-state': ({ body }: { body: unknown }) => {
      const { items } = body as { items: ServerState };
      if ('is_nearest_delivery_time' in items) return {};
      told.push(items);
      Object.assign(books, items);
      const held = hold;
      hold = undefined;
      return held ? new Promise<Answer>(held) : {};
    },
  };
  const engine = await startOrderEngine({ shop, replies });
  return {
    ...engine,
    books,
    told,
    /** Gives the answer to the next post into the hand of the test, once that post has gone. */
    nextPost: () => new Promise<(reply: Answer) => void>((resolve) => (hold = resolve)),
    type: engine.get(OrderTypeStateService),
    place: engine.get(OrderSalePointStateService),
    telling: engine.get(OrderTelling),
  };
}

it('what changes in one turn is one post, and what the server knows is told to nobody', async () => {
  const { type, place, told, telling } = await start();
  type.setType(takeAway);
  place.setOrderSalePoint(OPEN_SALE_POINT);
  await settle();
  type.setType(new OrderType(20));
  await telling.settle();
  expect(told).toEqual([{ type: 'takeaway', takeaway_physical_sale_point_id: 'centre' }]);
});

it('a change during a post follows it, and whoever waits hears when the last one is known', async () => {
  const { type, told, nextPost, telling } = await start();
  const post = nextPost();
  type.setType(takeAway);
  const isSettled = telling.settle().then(() => type.type);
  const answer = await post;
  type.setType(delivery);
  await settle();
  expect([told, telling.isBusy]).toEqual([[{ type: 'takeaway' }], true]);
  answer({});
  expect(await isSettled).toBe(delivery);
  expect([told.at(-1), telling.isBusy]).toEqual([{ type: 'delivery' }, false]);
});

it('after a lost answer the server is told again, also when the guest has gone back to the former value', async () => {
  const { type, books, nextPost, telling } = await start({ type: 'takeaway' });
  type.setType(takeAway);
  await telling.settle();
  const post = nextPost();
  type.setType(delivery);
  const isSettled = telling.settle();
  const answer = await post;
  type.setType(takeAway);
  answer(0);
  await isSettled;
  expect(books.type).toBe('takeaway');
});

it('a refusal reaches whoever waits, and the next one tries again', async () => {
  const { type, books, nextPost, telling } = await start();
  const post = nextPost();
  type.setType(takeAway);
  const refused = telling.settle().catch((failure: unknown) => failure);
  (await post)({ success: false, error_description: 'Не сейчас' });
  expect(await refused).toMatchObject({ error_description: 'Не сейчас' });
  books.type = null;
  await telling.settle();
  expect(books.type).toBe('takeaway');
});

it("an order that the server can't be told of doesn't go: the guest reads why, and the cart stays", async () => {
  const { type, cart, server, said } = await start();
  cart.add({ product: product('tea') });
  server.replies['set-state'] = 0;
  type.setType(delivery);
  expect(await cart.placeOrder(true)).toBe(false);
  expect(server.calls.filter(({ endpoint }) => endpoint === 'shop-place-order')).toEqual([]);
  expect([said, cart.countProduct('tea')]).toEqual([
    [expect.objectContaining({ error_description: expect.stringContaining('подключения') })],
    1,
  ]);
});

it.each<[string, Answer, unknown[]]>([
  ['never heard of stands', 0, ['delivery', '2']],
  ['has heard of gives way to what it keeps now', {}, ['takeaway', '1']],
])('after a restart a choice that the server %s', async (_case, answer, expected) => {
  const kept: ServerState = { type: 'takeaway', city_id: '1' };
  const { get, telling } = await startOrderEngine({
    replies: { 'get-state': kept, 'set-state': answer },
  }).then((engine) => ({ ...engine, telling: engine.get(OrderTelling) }));
  get(OrderTypeStateService).setType(delivery);
  get(OrderSalePointStateService).setCityId('2');
  await telling.settle().catch(() => undefined);
  const books = { ...kept };
  const app = await restart({
    replies: {
      'get-state': kept,
      'set-state': ({ body }) => Object.assign(books, (body as { items: ServerState }).items) && {},
    },
  });
  await app.get(OrderTelling).settle();
  const { cityId } = app.get(OrderSalePointStateService);
  expect([app.get(OrderTypeStateService).type?.value, cityId]).toEqual(expected);
  expect([books.type, books.city_id]).toEqual(expected);
});

it('a menu that is asked for in the moment of a change is that of the new place', async () => {
  const { get, place, books, telling, server } = await start();
  let placeOfMenu: unknown;
  server.replies['shop-product-list-page'] = () => {
    placeOfMenu = books.takeaway_physical_sale_point_id;
    return {};
  };
  await telling.settle();
  place.setOrderSalePoint(OPEN_SALE_POINT);
  await get(ApiService).shopProductListPage({ category_id: 'soups' });
  expect(placeOfMenu).toBe('centre');
});

it('a menu that comes before the order is back leaves the server what it keeps', async () => {
  const { get, told } = await start({ type: 'delivery' });
  const early = TestBed.runInInjectionContext(() => new OrderTelling());
  get(OrderTypeStateService).clearType();
  await settle();
  told.length = 0;
  await early.settlePlace();
  expect(told).toEqual([]);
});

describe('of several showcases', () => {
  const showcase = (id: string, client_organization_brand_id = '') => ({ id, client_organization_brand_id });

  it.each<[string, Partial<Record<'tapped' | 'brand' | 'table', string>>, string]>([
    ['the tapped one', { tapped: 'rolls' }, 'rolls'],
    ['that of the brand', { brand: 'pizza' }, 'pizza-menu'],
    ['the tapped one of the brand', { tapped: 'desserts', brand: 'pizza' }, 'desserts'],
    ['that of the brand, not the tapped one of another', { tapped: 'rolls', brand: 'pizza' }, 'pizza-menu'],
    ['that of the table, not one tapped before', { tapped: 'rolls', table: 'hall' }, 'hall'],
    ['that of the table, not another one of its brand', { brand: 'pizza', table: 'desserts' }, 'desserts'],
  ])('the server hears of %s', async (_case, { tapped = '', brand = '', table = '' }, expected) => {
    const showcases = [
      showcase('desserts', 'pizza'),
      showcase('pizza-menu', 'pizza'),
      showcase('rolls', 'sushi'),
    ];
    const { get, place, books } = await start({}, { ...OPEN_SHOP, showcases });
    get(CartStateService).setShowCaseIdFromBtn(tapped);
    get(OrderStateService).setShowCaseId(table);
    place.setBrandId(brand);
    await settle();
    expect(books.showcase_id).toBe(expected);
  });

  it.each([
    ['is still the order’s', 'cake', 'desserts', 'desserts'],
    ['is forgotten where nothing was chosen from it', '', 'desserts', null],
    ['has been given up', 'cake', 'buns', null],
  ])('after a restart the tapped one %s', async (_case, dish, left, expected) => {
    const first = await start({}, { ...OPEN_SHOP, showcases: [showcase('desserts')] });
    first.get(CartStateService).setShowCaseIdFromBtn('desserts');
    if (dish) first.cart.add({ product: product(dish) });
    await first.telling.settle();
    expect(first.books.showcase_id).toBe('desserts');
    const shop = { ...OPEN_SHOP, showcases: [showcase(left)] };
    await restart({ shop: { ...shop, hide_mobile_app_cart: true } }); // for an evening
    const { get } = await restart({ shop, replies: { 'get-state': first.books } });
    expect(get(OrderTelling).showCaseId).toBe(expected);
  });

  describe('where they decide the order type', () => {
    const delivery_override = {
      takeaway: { showcases: ['counter'], type: 'time' as const },
      preorder: { showcases: ['hall'], type: 'interval' as const },
    };
    const shop = {
      ...OPEN_SHOP,
      showcases: [showcase('counter', 'bar'), showcase('hall', 'bar')],
      is_preorder_enabled: true,
      delivery_payment_groups: [{ delivery_override }],
    };

    beforeEach(() => {
      TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
      TestBed.resetTestingModule();
    });
    afterEach(() => (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

    it('the one that has done so does it after a restart, too, whatever menus the guest has looked at', async () => {
      const kept: ServerState = { type: 'preorder', showcase_id: 'hall' };
      const { get, type, told, telling, server } = await start(kept, shop);
      await get(MenuFinder).find(['tea']);
      await telling.settle();
      const looks = server.calls.filter(({ endpoint }) => endpoint === 'product-list-no-auth-hierarchical');
      expect([type.type?.name, looks.length, told]).toEqual(['Предзаказ', 2, []]);

      const unheard = await restart({ shop, replies: { 'get-state': 0 } });
      expect(unheard.get(ShopSettingsStore).delivery_type).toBe('interval'); // or the order would go out for today
    });

    it.each([
      [OrderType.TYPE_TAKE_AWAY, 'counter', 'time'],
      [OrderType.TYPE_PREORDER, 'hall', 'interval'],
    ])(
      'an order of type %i without a tapped one has %s, and keeps its %s',
      async (code, showCaseId, time) => {
        const { place, telling, type } = await start({}, shop);
        type.setType(new OrderType(code));
        place.setBrandId('bar');
        expect(telling.showCaseId).toBe(showCaseId);

        const { get } = await restart({ shop, replies: { 'get-state': 0 } });
        expect([get(OrderTelling).showCaseId, get(ShopSettingsStore).delivery_type]).toEqual([
          showCaseId,
          time,
        ]);
      },
    );

    it('a guest without a type sees the main one, but repeats an order for today', async () => {
      const menu = { products: [{ id: 'tea', name: 'tea' }] };
      const { get } = await startOrderEngine({
        shop,
        replies: { 'product-list-no-auth-hierarchical': { menu } },
      });
      get(OrderSalePointStateService).setBrandId('bar');
      expect(get(OrderTelling).showCaseId).toBe('hall');
      expect(await get(MenuFinder).find(['tea'])).toBe('counter');
    });
  });
});
