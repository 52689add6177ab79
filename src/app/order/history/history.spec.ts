import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { BRANDS } from '../../../deployment/brands';
import { OPEN_SALE_POINT, OPEN_SHOP, startOrderEngine } from '../../../testing/start-order-engine';
import { NavService } from '../../core/navigation';
import { GlobalWindow, OrderType } from '../../core/platform';
import type { OrderHistoryItem, PurchaseLine } from '../../core/server';
import { ChooseAddressService } from '../addresses';
import { OrderCartStateService } from '../params';
import { OrderTelling } from '../telling';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { HistoryList } from './history-list';
import { type HistoryRow, orderRow, purchaseRow } from './history-row';
import { RepeatOrderService } from './repeat-order-service';

const order = (more: Partial<OrderHistoryItem> = {}): OrderHistoryItem => ({
  id: 'order',
  status: 2,
  status_name: '',
  date: '2025-03-05 14:20:00',
  payment_amount: 100,
  write_on_bonus: 7,
  ...more,
});

describe('a row', () => {
  const running = { status: 1, delivery_date: '2025-03-06 10:00:00' };
  const period = '{"start_period":"2025-03-06 10:00:00","end_period":"2025-03-06 11:30:00"}';

  it.each<[string, Partial<OrderHistoryItem>, Partial<HistoryRow>]>([
    ['done', {}, { date: '05.03.2025', bonuses: 7, repeatId: 'order', delivery: '', isBlank: false }],
    [
      'in progress',
      running,
      { date: '05.03.2025 14:20', bonuses: undefined, repeatId: undefined, delivery: '06.03.2025 10:00' },
    ],
    ['with a window', { ...running, interval_period: period }, { delivery: '06.03.2025 10:00 - 11:30' }],
    ['with a window that is no JSON', { ...running, interval_period: '{' }, { delivery: '06.03.2025' }],
    ['with a window without ends', { ...running, interval_period: '{}' }, { delivery: '06.03.2025' }],
    ['called off', { status: 3 }, { isBlank: true }],
    [
      'with two codes',
      { order_code: 'A', external_order_code: 'B' },
      { order: { code: 'B', isExternal: true } },
    ],
  ])('of an order %s', (_, fields, row) => expect(orderRow(order(fields))).toMatchObject(row));

  it('of a purchase has a number with an order, and can be repeated when that is done', () => {
    const rows = [{}, { order_id: 'o', status: 1 }, { order_id: 'o' }].map((fields) =>
      purchaseRow({ ...order(), ...fields }),
    );
    expect(rows.map((row) => [!!row.order, row.repeatId])).toEqual([
      [false, undefined],
      [true, undefined],
      [true, 'o'],
    ]);
  });

  it('takes the first picture of a line, however the list is written', () => {
    const lists = ['["a","b"]', ['c'], '[]', 'not json', '"text"', undefined];
    const items_as_objects = lists.map((images_url) => ({ images_url }) as PurchaseLine);
    const pictures = orderRow(order({ items_as_objects })).lines.map(({ picture }) => picture);
    expect(pictures).toEqual(['a', 'c', undefined, undefined, undefined, undefined]);
  });
});

describe('a list', () => {
  let count = 0;
  const page = (length: number) => ({
    limit: 2,
    list: Array.from({ length }, () => order({ id: String(count++) })),
  });

  it('asks for more from its length on, until a page is short', async () => {
    const pages = [page(2), page(0)];
    const list = new HistoryList(
      vi.fn(async () => pages.shift()!),
      orderRow,
    );
    list.start(page(2));
    await list.loadMore();
    expect([list.rows()?.length, list.hasMore()]).toEqual([4, true]);
    await list.loadMore();
    expect([list.rows()?.length, list.hasMore()]).toEqual([4, false]);
    expect(vi.mocked(list.fetchPage).mock.calls).toEqual([[{ offset: 2 }], [{ offset: 4 }]]);
  });

  it('brings its first page up to date, and keeps the further ones, also one that is on its way', async () => {
    const pageOf = (ids: string, status_name = '') => ({
      limit: 2,
      list: [...ids].map((id) => order({ id, status_name })),
    });
    const pages = [pageOf('cd'), pageOf('de')];
    const list = new HistoryList(async () => pages.shift()!, orderRow);
    list.refresh(pageOf('ab'));
    await list.loadMore();
    const more = list.loadMore();
    list.refresh(pageOf('na', 'new'));
    await more;
    const shown = list.rows()?.map(({ id, status }) => id + status);
    expect(shown).toEqual(['nnew', 'anew', 'b', 'c', 'd', 'e']);
  });

  it('drops a page that comes after the list has started again', async () => {
    const list = new HistoryList(async () => page(2), orderRow);
    list.start(page(2));
    const more = list.loadMore();
    list.start(page(1));
    await more;
    expect(list.rows()).toHaveLength(1);
  });
});

describe('repeating an order', () => {
  const large = { feature_id: 'large', price: 150 };
  const features = { small: { feature_id: 'small', price: 100, is_default: true }, large };
  const line = { product: { id: 'tea', name: 'Чай', price: 100, features }, feature_id: 'large', count: 2 };

  async function repeat(reply: object, { leaves = false } = {}) {
    const engine = await startOrderEngine({ replies: { 'copy-order': reply } });
    const { cart, get, said, server } = engine;
    server.replies['shop-calc-cart'] = () => new Promise(() => undefined);
    Object.assign(get(NavService), { shopCart: async () => void said.push('cart page') });
    cart.add({ product: { id: 'old', name: 'old', price: 1 } });
    const url = vi.spyOn(get(Router), 'url', 'get');
    if (leaves) url.mockReturnValueOnce('/purchase/list').mockReturnValueOnce('/purchase/list'); // both taps
    const tap = () => get(RepeatOrderService).copyOrder('order');
    await Promise.all([tap(), tap()]);
    const requests = server.calls.filter(({ endpoint }) => endpoint === 'copy-order');
    expect(requests.map(({ body }) => body)).toEqual([{ order_id: 'order' }]);
    return { said, products: get(OrderCartStateService).products };
  }

  afterEach(() => localStorage.clear());

  it('replaces the cart, opens it, and then tells what is missing', async () => {
    const { said, products } = await repeat({ cart: [line], skippedProducts: [{}] });
    expect(Object.keys(products)).toEqual(['tea']);
    expect(products['tea'].features).toMatchObject({ large: { count: 2 } });
    expect(said).toEqual(['cart page', expect.stringContaining('Не все позиции')]);
  });

  it('follows the last tap, whichever order comes first', async () => {
    const answers: Record<string, ((reply: object) => void)[]> = { tea: [], roll: [] };
    const { get, said } = await startOrderEngine({
      replies: {
        'copy-order': ({ body }) =>
          new Promise<object>((resolve) =>
            answers[(body as { order_id: string }).order_id].push((reply) => resolve(reply)),
          ),
      },
    });
    Object.assign(get(NavService), { shopCart: async () => undefined });
    const repeats = get(RepeatOrderService);
    const all = ['tea', 'roll', 'tea', 'roll'].map((id) => repeats.copyOrder(id));
    await vi.waitFor(() => expect([answers['tea'].length, answers['roll'].length]).toEqual([2, 2]));
    const cart = (id: string) => ({ cart: [{ ...line, product: { id, name: id, price: 1 } }] });
    const products = () => Object.keys(get(OrderCartStateService).products);
    answers['tea'][0](cart('tea'));
    answers['roll'][0](cart('roll'));
    answers['tea'][1]({ success: false });
    await Promise.all(all.slice(0, 3));
    expect([products(), said, repeats.orderId()]).toEqual([[], [], 'roll']);
    answers['roll'][1](cart('roll'));
    await all[3];
    expect([products(), repeats.orderId()]).toEqual([['roll'], null]);
  });

  it('empties the cart and stays when nothing is on sale', async () => {
    expect(await repeat({ cart: null })).toEqual({ said: ['Позиций нет в наличии'], products: {} });
  });

  it('leaves the cart to a guest who has gone to another page meanwhile', async () => {
    const { said, products } = await repeat({ cart: [line] }, { leaves: true });
    expect([said, Object.keys(products)]).toEqual([[], ['old']]);
  });

  it('fills the cart of a guest who has gone elsewhere, if they have tapped it again there', async () => {
    const { get, server } = await startOrderEngine();
    let answer!: (reply: object) => void;
    server.replies['copy-order'] = () => new Promise<object>((resolve) => (answer = resolve));
    Object.assign(get(NavService), { shopCart: async () => undefined });
    const url = vi.spyOn(get(Router), 'url', 'get').mockReturnValue('/purchase/list');
    const sheet = { destroyed: false, onDestroy: () => () => undefined };
    const repeated = get(RepeatOrderService).copyOrder('order', { sheet });
    sheet.destroyed = true;
    url.mockReturnValue('/profile');
    await get(RepeatOrderService).copyOrder('order');
    await vi.waitFor(() => expect(answer).toBeDefined());
    answer({ cart: [line] });
    await repeated;
    expect(Object.keys(get(OrderCartStateService).products)).toEqual(['tea']);
  });

  describe('of a shop with two brands', () => {
    const showcase = (id: string) => ({ id, client_organization_brand_id: id });
    const brands = ['coffee', 'sushi'].map((id) => ({ id, name: id }));
    const shop = {
      ...OPEN_SHOP,
      is_brands_enabled: true,
      is_salepoint_autodetecting: true,
      brands,
      showcases: [{ ...showcase('sushi'), id: 'breakfasts' }, ...brands.map(({ id }) => showcase(id))],
    };

    async function repeatFrom(
      own: string | null,
      menus: Record<string, string[] | number>,
      type = OrderType.TYPE_TAKE_AWAY,
    ) {
      const engine = await startOrderEngine({
        shop,
        replies: {
          'copy-order': { cart: [line, { ...line, product: { id: 'roll', name: 'roll', price: 1 } }] },
          'get-nearest-sale-point': () => new Promise<object>(() => undefined),
          'product-list-no-auth-hierarchical': ({ body }) => {
            const menu = menus[(body as { product_showcase_id: string }).product_showcase_id] ?? [];
            return typeof menu === 'number'
              ? menu
              : { menu: { products: menu.map((id) => ({ id, name: id })) } };
          },
        },
      });
      const { get, went, cart } = engine;
      Object.assign(get(NavService), { shopCart: async () => void went.push('cart') });
      const place = get(OrderSalePointStateService);
      place.setBrandId(own);
      place.setDeliveryAddressId('home');
      await get(ChooseAddressService).setSalePoint(OPEN_SALE_POINT);
      get(OrderTypeStateService).setType(new OrderType(type));
      cart.add({ product: { id: 'old', name: 'old', price: 1 } });
      await get(RepeatOrderService).copyOrder('order');
      return [
        get(OrderTelling).showCaseId,
        place.orderSalePoint?.id,
        Object.keys(get(OrderCartStateService).products),
        went,
      ];
    }

    it.each([
      [
        'another brand leaves the café of the cart',
        'coffee',
        { coffee: [], breakfasts: ['tea', 'roll'], sushi: ['tea', 'roll'] },
        ['sushi', undefined, ['tea', 'roll'], ['cart']],
      ],
      [
        'the brand of the cart keeps it',
        'sushi',
        { coffee: ['tea', 'roll'], sushi: ['tea', 'roll'] },
        ['sushi', 'centre', ['tea', 'roll'], ['cart']],
      ],
      [
        'a brand sells it apart, it comes from there',
        'sushi',
        { sushi: ['tea'], breakfasts: ['tea', 'roll'] },
        ['breakfasts', 'centre', ['tea', 'roll'], ['cart']],
      ],
      [
        'the brand that has more of it is taken',
        null,
        { coffee: ['tea'], sushi: ['tea', 'roll'] },
        ['sushi', undefined, ['tea', 'roll'], ['cart']],
      ],
      [
        'no brand has it, the guest chooses one',
        'coffee',
        { coffee: [], sushi: [] },
        [null, 'centre', ['tea', 'roll'], ['brands']],
      ],
      [
        'a menu does not come, the cart stays',
        'coffee',
        { coffee: [], sushi: 500 },
        ['coffee', 'centre', ['old'], []],
      ],
    ])('where %s', async (_case, own, menus, expected) => {
      expect(await repeatFrom(own, menus)).toEqual(expected);
    });

    it('brand and dishes change in one go, however long nobody says who delivers them', async () => {
      const repeated = repeatFrom('coffee', { coffee: [], sushi: ['tea', 'roll'] }, OrderType.TYPE_DELIVERY);
      const late = new Promise((resolve) => setTimeout(resolve, 20_000));
      expect(await Promise.race([repeated, late])).toEqual(['sushi', undefined, ['tea', 'roll'], ['cart']]);
    });
  });

  it.each<[string, () => unknown, string[], string[]?]>([
    ['goes on', () => true, ['tea']],
    ['backs out', () => undefined, ['old']],
    [
      'goes on, but has tapped another order since',
      () => {
        void TestBed.inject(RepeatOrderService).copyOrder('unanswered');
        return true;
      },
      ['old'],
    ],
    ['goes on, though pre-orders have their menu first', () => true, ['tea'], ['later', 'today']],
  ])(
    'of dantry takes the type of the menu, and waits until the guest %s',
    async (_case, answer, expected, showcases = ['today', 'later']) => {
      const takeaway = { showcases: ['today'], type: 'time' as const };
      const preorder = { showcases: ['later'], type: 'time' as const };
      const { cart, get, openModal } = await startOrderEngine({
        shop: {
          ...OPEN_SHOP,
          showcases: showcases.map((id) => ({ id, client_organization_brand_id: 'café' })),
          delivery_payment_groups: [{ delivery_override: { takeaway, preorder } }],
        },
        replies: {
          'product-list-no-auth-hierarchical': { menu: { products: [{ id: 'tea', name: 'tea' }] } },
          'copy-order': ({ body }) =>
            (body as { order_id: string }).order_id === 'order'
              ? { cart: [line] }
              : new Promise<object>(() => undefined),
        },
        sheets: { OrderParamsModal: answer },
        answer: 'cancel',
      });
      get(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
      Object.assign(get(NavService), { shopCart: async () => undefined });
      get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
      cart.add({ product: { id: 'old', name: 'old', price: 1 } });
      await get(RepeatOrderService).copyOrder('order');
      get(GlobalWindow).ORGANIZATION_ID = undefined;
      expect(openModal.mock.lastCall?.[2]).toMatchObject({ orderType: { code: 20, name: 'Заказ в кафе' } });
      expect(Object.keys(get(OrderCartStateService).products)).toEqual(expected);
    },
  );

  it('says so and keeps the cart when the server refuses', async () => {
    const { said, products } = await repeat({ success: false, error_description: 'Нет' });
    expect([said, Object.keys(products)]).toMatchObject([[{ error_description: 'Нет' }], ['old']]);
  });
});
