import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { drawSheet } from '../../../testing/draw-sheet';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { NavigationActionCode, OrderType } from '../../core/platform';
import type { ProductKitItem } from '../../core/server';
import { CartStateService, CartStore } from '../../order/params';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { ShopProductViewModal } from './shop-product-view-modal';

beforeEach(() => localStorage.clear());

const modifiers = {
  groups: [{ id: 'milk', name: 'Молоко', maxAmount: 1, modifiers: [{ id: 'oat' }, { id: 'soy' }] }],
  single: [{ id: 'onion', maxAmount: 1, defaultAmount: 1 }],
};
const modifiers_info = {
  oat: { name: 'Овсяное', price: 60 },
  soy: { name: 'Соевое', price: '40.5' },
  onion: { name: 'Лук', price: 0 },
};
const latte = () => product('latte', structuredClone({ modifiers, modifiers_info }));
const item = (id: string) => ({ id, name: id, price: 0 });
const lunch = () =>
  product('lunch', {
    kit: {
      groups: [
        { id: 'sweet', items: [item('cake')] },
        { id: 'soup', required: true, items: [item('borsch'), item('solyanka')] },
        { id: 'drink', required: true, items: [item('tea')] },
      ],
    },
  });

/** The calculation fails, so that the cart shows what the sheet has done to it. */
async function start(options: OrderEngineOptions = {}) {
  const engine = await startOrderEngine({
    ...options,
    replies: { 'shop-calc-cart': { success: false }, ...options.replies },
  });
  engine.get(OrderTypeStateService).setType(new OrderType(20));
  engine.get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  const asked = (endpoint: string) => engine.server.calls.filter((call) => call.endpoint === endpoint);
  return { ...engine, asked, line: (id: string) => engine.cart.getCart()!.products[id] };
}
const textOf = (said: unknown) => (said as { error_description?: string }).error_description ?? said;
const open = (inputs: object) => drawSheet(ShopProductViewModal, inputs);

it('prices the choice before the cart knows the product, and adds it once at five quick taps', async () => {
  const { line, asked, closed } = await start();
  const given = latte();
  const sheet = await open({ product: given });
  await sheet.tap('Овсяное');
  await sheet.tap('Соевое');
  await sheet.tap('Больше');
  expect(sheet.names('В корзину')).toEqual(['В корзину за 281 ₽']);
  for (let tap = 0; tap < 5; tap++) sheet.control('В корзину').click();
  await settle();
  expect(line('latte')).toMatchObject({
    count: 2,
    sum: 281,
    modifiers: { groups: { milk: { oat: 0, soy: 1 } } },
  });
  expect([asked('shop-calc-cart').length, closed.length, Object.isFrozen(given.modifiers)]).toEqual([
    1,
    1,
    false,
  ]);
});

it('changes the line only when the guest says so, where an ingredient that was taken off stays off', async () => {
  const { cart, line } = await start();
  cart.add({ product: latte(), modifiers: { single: { onion: 0 }, groups: { milk: { oat: 1, soy: 0 } } } });
  const sheet = await open({ product: latte() });
  const before = line('latte');
  await sheet.tap('Овсяное');
  expect(line('latte')).toEqual(before); // the sheet may yet be swiped away
  await sheet.tap('Изменить в корзине');
  expect(line('latte').modifiers).toEqual({
    single: { onion: 0 },
    groups: { milk: { oat: 0, soy: 0 } },
    sum: 0,
  });
});

it('waits for the second of two sauces, whether the dish goes into the cart or into a set', async () => {
  const { line, said, closed } = await start();
  const two = { minAmount: 2, maxAmount: 2, childRestrictions: true };
  const sauces = ['a', 'b', 'c'].map((id) => ({
    id,
    name: id,
    maxAmount: 1,
    defaultAmount: id === 'c' ? 0 : 1,
  }));
  const wings = product('wings', {
    modifiers: { groups: [{ id: 'g', name: 'Соусы', ...two, modifiers: sauces }] },
  });
  for (const [inputs, button] of [
    [{}, 'В корзину'],
    [{ fromKit: true, fromCart: true }, 'Подтвердить'],
  ] as const) {
    const sheet = await open({ product: wings, ...inputs });
    await sheet.tap('a');
    await sheet.tap(button);
    expect([said.splice(0), line('wings'), closed]).toEqual([['Соусы: выберите ещё 1'], undefined, []]);
    if (!('fromKit' in inputs)) continue;
    await sheet.tap('c');
    await sheet.tap(button);
    expect(closed).toEqual([{ single: {}, groups: { g: { a: 0, b: 1, c: 1 } } }]);
  }
});

it('leaves a plain product in the cart as it is when it only opens', async () => {
  const { cart, line } = await start();
  cart.add({ product: product('tea'), modifiers: {} });
  const before = line('tea');
  await open({ product: product('tea') });
  expect(line('tea')).toEqual(before);
});

it('never rests between nothing and the least quantity, and tells weighed goods by their weight', async () => {
  await start();
  const sheet = await open({
    product: product('loaf', { quantity_min: 3, unit: 'кг', price_unit: 'г', price_factor: 100 }),
  });
  await sheet.tap('Меньше');
  expect(sheet.control('В корзину').disabled).toBe(true);
  await sheet.tap('Добавить');
  expect(sheet.element.querySelector('.qty')!.textContent).toBe('0.3 кг');
});

it('changes nothing of a present', async () => {
  const { cart } = await start();
  const present = { ...latte(), is_promotional: true };
  cart.add({ product: present, count: 2, modifiers: {} });
  const before = cart.getCart()!.products;
  const sheet = await open({ product: present, fromCart: true });
  expect([sheet.control('Больше').disabled, sheet.element.querySelector('fieldset')!.disabled]).toEqual([
    true,
    true,
  ]);
  await sheet.tap('В корзину за 200');
  expect(cart.getCart()!.products).toEqual(before);
});

it('stays open and adds nothing when the guest chooses no order type', async () => {
  const { get, line, closed, opened } = await start();
  get(OrderTypeStateService).clearType();
  await (await open({ product: product('tea') })).tap('В корзину');
  expect([opened, line('tea'), closed]).toEqual([['OrderParamsModal'], undefined, []]);
});

it.each([
  [true, 1],
  [false, 0],
])('enters the shop first when it was opened outside; logged in %s, it adds %s', async (isLogged, count) => {
  const { get, cart, closed } = await start({ isLogged });
  const shopCategoryList = vi.fn(async () => isLogged);
  Object.assign(get(NavService), { shopCategoryList });
  await (await open({ product: product('tea'), fromMainRecommendation: true })).tap('В корзину');
  expect([shopCategoryList.mock.calls.length, cart.countProduct('tea'), closed.length]).toEqual([
    1,
    count,
    count,
  ]);
});

it('asks nothing again when the guest has closed what the shop asked on the way', async () => {
  const { get, cart, opened } = await start();
  get(OrderTypeStateService).clearType();
  Object.assign(get(NavService), { shopCategoryList: async () => false });
  await (await open({ product: product('tea'), fromMainRecommendation: true })).tap('В корзину');
  expect([opened, cart.countProduct('tea')]).toEqual([[], 0]);
});

it('closes only itself on its way into the shop, whatever sheet is on top by then', async () => {
  const { get } = await start();
  const [closeModal, closeSheetOf] = [vi.fn(), vi.fn()];
  Object.assign(get(ModalCtrlService), { closeModal, closeSheetOf });
  Object.assign(get(NavService), { shopCategoryList: async () => true });
  const sheet = await open({ product: product('tea'), fromMainRecommendation: true });
  await sheet.tap('В корзину');
  expect(closeSheetOf.mock.calls.map(([element]) => element)).toEqual([sheet.element]);
  expect(closeModal).not.toHaveBeenCalled();
});

it.each<[string, object, string]>([
  ['says so when no product has the id', {}, 'Продукт не найден'],
  [
    'says nothing of the product when the menu cannot be loaded',
    { success: false, error_description: 'Закрыто' },
    'Закрыто',
  ],
])('%s, and closes', async (_case, reply, text) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { said, closed } = await start({ replies: { 'product-list-no-auth-hierarchical': reply } });
  await open({ productId: 'gone', fromMainRecommendation: true });
  await vi.waitFor(() => expect([said.map(textOf), closed.length]).toEqual([[text], 1]));
});

it.each([
  ['the reason that the server gives', { active: false, error_message: 'Сезон прошёл' }, 'Сезон прошёл'],
  ['that it is not to be had', { available_today: false }, 'Товар недоступен'],
])('shows %s in place of a button, but not for the item of a combo', async (_case, fields, text) => {
  await start();
  const given = product('tea', fields);
  const sheet = await open({ product: given });
  expect([sheet.element.querySelector('.notice')?.textContent.trim(), sheet.names('В корзину')]).toEqual([
    text,
    [],
  ]);
  expect((await open({ product: given, fromKit: true })).names('Подтвердить')).toHaveLength(1);
});

describe('with several brands', () => {
  const shop = {
    ...OPEN_SHOP,
    is_brands_enabled: true,
    brands: [{ id: 'pizza' }, { id: 'sushi' }],
    showcases: [{ id: 'pizza-menu', client_organization_brand_id: 'pizza' }],
  };

  const shopPage = '/shop/category-list';
  const tea = product('tea', { price: 90 });
  it.each<[string, string, string, object, number, string[]]>([
    ['goes in as the chosen brand sells it', 'pizza', shopPage, { tea }, 90, []],
    ['is not found with the chosen brand', 'pizza', shopPage, {}, 0, ['Продукт не найден']],
    ['is forgotten when none is chosen', '', '/main', { tea }, 0, []],
    ['is forgotten when the guest goes back from what the shop asked', 'pizza', '/main', { tea }, 0, []],
  ])('and none chosen, a product of the main page %s', async (_case, brandId, page, products, sum, told) => {
    const { get, cart, said, opened } = await start({
      shop,
      replies: { 'product-list-no-auth-hierarchical': { 1: { products } } },
    });
    get(OrderTypeStateService).clearType();
    const leaves = new Subject<NavigationEnd>();
    vi.spyOn(get(Router), 'events', 'get').mockReturnValue(leaves);
    Object.assign(get(NavService), { shopCategoryList: async () => false });
    const sheet = await open({ product: product('tea'), fromMainRecommendation: true });
    await sheet.tap('В корзину');
    leaves.next(new NavigationEnd(1, '/brands/list', '/brands/list'));
    await settle();
    expect(opened).toEqual([]); // no question before there is a brand

    if (brandId) get(CartStore).setBrandId(brandId);
    get(OrderTypeStateService).setType(new OrderType(20));
    leaves.next(new NavigationEnd(2, page, page));
    await settle();
    await vi.waitFor(() => expect([cart.getCart()?.sum, said]).toEqual([sum, told]));
  });

  it('a look at a product of another one changes nothing about the order', async () => {
    const showcases = [...shop.showcases, { id: 'sushi-menu', client_organization_brand_id: 'sushi' }];
    const { get, cart, order, ask } = await start({ shop: { ...shop, showcases } });
    get(CartStore).setBrandId('pizza');
    cart.add({ product: tea });
    get(CartStateService).setShowCaseIdFromBtn('sushi-menu');
    get(CartStateService).setActionFromBtn(NavigationActionCode.SHOP_PRODUCT);
    const sheet = await open({ product: product('roll'), fromMainRecommendation: true });
    sheet.close();
    expect([await order.prepareCart(), ask.mock.calls]).toEqual([true, []]);
  });

  it.each([
    ['goes into a new order of that brand', 'roll', 'new', [0, 1], []],
    ['stays out when the guest goes on with the order', 'roll', 'continue', [1, 0], []],
    ['is not found when no brand sells it', 'pie', 'new', [1, 0], ['Продукт не найден']],
  ])('a product that the brand of the order has not got %s', async (_case, id, answer, counts, told) => {
    const menus: Record<string, object> = { 'pizza-menu': { tea }, 'sushi-menu': { roll: product('roll') } };
    const { get, cart, said } = await start({
      shop: {
        ...shop,
        showcases: [...shop.showcases, { id: 'sushi-menu', client_organization_brand_id: 'sushi' }],
      },
      replies: {
        'product-list-no-auth-hierarchical': ({ body }) => ({
          1: { products: menus[(body as { product_showcase_id: string }).product_showcase_id] },
        }),
      },
      sheets: { OrderParamsModal: () => (get(OrderTypeStateService).setType(new OrderType(50)), true) },
      answer,
    });
    get(CartStore).setBrandId('pizza');
    cart.add({ product: tea });
    Object.assign(get(NavService), { shopCategoryList: async () => true });
    const sheet = await open({ product: product(id), fromMainRecommendation: true });
    await sheet.tap('В корзину');
    await vi.waitFor(() =>
      expect([[cart.countProduct('tea'), cart.countProduct(id)], said]).toEqual([counts, told]),
    );
  });
});

it.each([
  [{ images_url: [''], image_url: 'a.png' }, ['800x800.jpg/a.png']],
  [{ images_url: ['a.png', 'b.png'], image_url: 'c.png' }, ['800x800.jpg/a.png', '800x800.jpg/b.png']],
  [{ images_url: ['a.png'], image_url: ['c.png'] }, ['800x800.jpg/c.png']],
  [
    { images_url: null, image_url: null, modifiers: { groups: null, single: null }, kit: { groups: null } },
    [],
  ],
])('shows the pictures of %j', async (fields, expected) => {
  await start({ shop: { ...OPEN_SHOP, hide_mobile_app_cart: true } });
  const sheet = await open({ product: { ...product('tea'), ...fields } });
  const shown = [...sheet.element.querySelectorAll('img')].map(({ src }) =>
    src.split('/').slice(-2).join('/'),
  );
  expect([shown, sheet.names('В корзину')]).toEqual([expected, []]);
});

describe('a product that goes well with the one on show', () => {
  const slides = [
    { action_params: 'cake', name: 'Торт', price: 100 },
    { action_params: 'latte', name: 'Латте', price: 100 },
    { action_params: 'raf', name: 'Раф', price: 100 },
  ];
  const related = {
    'related-products-recommendation': { data: { title: 'С этим берут', block: { slider_content: slides } } },
  };
  const products = {
    cake: product('cake', { price: 120 }),
    latte: latte(),
    raf: { ...latte(), id: 'raf', name: 'raf' },
  };
  const replies = { ...related, 'product-list-no-auth-hierarchical': { 1: { products } } };
  const heading = ({ element }: { element: HTMLElement }) => element.querySelector('h2')?.textContent;
  const openBeside = (inputs: object) => open({ relatedTo: 'latte', ...inputs });

  it('opens over it, and goes into the cart alone when the guest taps twice; Enter takes both', async () => {
    const { cart, closed } = await start({
      replies,
      sheets: {
        RelatedProductModal: async (inputs) => {
          const second = await open(inputs);
          await vi.waitFor(() => expect(heading(second)).toBe('cake'));
          await second.tap('В корзину за 120 ₽');
          document.dispatchEvent(new Event('ionModalWillDismiss'));
          return closed[0];
        },
      },
    });
    const first = await open({ product: latte() });
    await vi.waitFor(() => expect(first.names('Торт')).toEqual(['Торт']));
    await first.tap('Овсяное');
    await first.tap('Торт');
    await vi.waitFor(() => expect(first.element.textContent).toContain('В корзине: cake'));
    const outcome = () => [cart.countProduct('cake'), cart.countProduct('latte'), closed.length];
    const button = first.control('В корзину за 160 ₽');
    button.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true }));
    await settle();
    expect(outcome()).toEqual([1, 0, 1]);
    await first.tap('В корзину за 160 ₽'); // as a key does
    expect(outcome()).toEqual([1, 1, 2]);
  });

  it('gives its place to the next one, which has its own choice, and to the first when that is tapped', async () => {
    const { closed } = await start({ replies });
    const sheet = await openBeside({ productId: 'cake' });
    await vi.waitFor(() => expect(sheet.names('Раф')).toEqual(['Раф']));
    await sheet.tap('Раф');
    await vi.waitFor(() => expect(heading(sheet)).toBe('raf'));
    await sheet.tap('Овсяное');
    expect(sheet.names('В корзину')).toEqual(['В корзину за 160 ₽']);
    expect(closed).toEqual([]);
    await vi.waitFor(() => expect(sheet.names('Латте')).toEqual(['Латте']));
    await sheet.tap('Латте');
    expect(closed).toEqual([undefined]);
  });

  it('takes the first sheet along when a page opens below', async () => {
    const { closed } = await start({
      replies,
      sheets: { RelatedProductModal: () => 'isActionAndCloseModals' },
    });
    const sheet = await open({ product: latte() });
    await vi.waitFor(() => expect(sheet.names('Торт')).toEqual(['Торт']));
    await sheet.tap('Торт');
    expect(closed).toEqual([undefined]);
  });

  it('is told when the menu lacks it, unless the guest has gone back before the menu came', async () => {
    const menus: ((menu: object) => void)[] = [];
    const { said, closed } = await start({
      replies: {
        ...related,
        'product-list-no-auth-hierarchical': () => new Promise<object>((answer) => menus.push(answer)),
      },
    });
    (await openBeside({ productId: 'cake' })).close();
    menus[0]({});
    await settle();
    expect([said, closed]).toEqual([[], []]);
    await openBeside({ productId: 'cake' });
    menus[1]?.({});
    await vi.waitFor(() => expect([said, closed]).toEqual([['Продукт не найден'], [undefined]]));
  });

  it('stays while the menu of the next café is lost, and goes when that has none of it', async () => {
    const { get, server, asked } = await start({ replies });
    const sheet = await open({ product: latte() });
    await vi.waitFor(() => expect(sheet.names('Торт')).toEqual(['Торт']));
    const menu = 'product-list-no-auth-hierarchical';
    for (const [id, reply, left] of [
      ['lost', { success: false }, ['Торт']],
      ['another', { 1: { products: { tea: product('tea') } } }, []],
    ] as const) {
      server.replies[menu] = reply;
      const before = asked(menu).length;
      get(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, id });
      await vi.waitFor(() => expect(asked(menu).length).toBeGreaterThan(before));
      await settle();
      expect(sheet.names('Торт')).toEqual(left);
    }
  });

  it('is only shown in a shop without a cart', async () => {
    const { opened } = await start({ shop: { ...OPEN_SHOP, hide_mobile_app_cart: true }, replies });
    const sheet = await open({ product: latte() });
    await vi.waitFor(() => expect(sheet.names('Торт')).toEqual(['Торт']));
    expect([sheet.names('100 ₽'), sheet.element.textContent]).toEqual([[], expect.stringContaining('100 ₽')]);
    await sheet.tap('Торт');
    expect(opened).toEqual(['RelatedProductModal']);
  });
});

it('begins from the new count when the guest buys more of it elsewhere, and keeps what was chosen', async () => {
  const { cart, line } = await start();
  const sheet = await open({ product: latte() });
  await sheet.tap('Овсяное');
  cart.add({ product: latte(), count: 2 });
  await settle();
  await sheet.tap('Изменить в корзине: 320 ₽');
  expect(line('latte')).toMatchObject({ count: 2, modifiers: { groups: { milk: { oat: 1 } } } });
});

describe('a kit', () => {
  it('starts with the first item of each required group, and goes into the cart without empty groups', async () => {
    const last = ({ products }: Record<string, unknown>) => ({
      product: (products as ProductKitItem[]).at(-1),
    });
    const { line } = await start({ sheets: { ShopProductKitSelectModalComponent: last } });
    const sheet = await open({ product: lunch() });
    expect(sheet.names('Изменить')).toEqual(['Изменить: borsch', 'Изменить: tea', 'Изменить: Не выбрано']);
    await sheet.tap('borsch');
    await sheet.tap('В корзину');
    expect(line('lunch').kit).toEqual({
      groups: { soup: { id: 'solyanka', modifiers: [] }, drink: { id: 'tea', modifiers: [] } },
    });
  });

  it('shows what the cart has, and changes there only what the guest changes', async () => {
    const { cart, line } = await start({
      sheets: { ShopProductKitSelectModalComponent: () => ({ product: null }) },
    });
    const kept = {
      soup: { id: 'solyanka', modifiers: { single: { bread: 1 } } },
      drink: { id: 'tea', modifiers: {} },
    };
    cart.add({ product: lunch(), kit: { groups: { ...kept, sweet: { id: 'cake' } } } });
    const before = line('lunch');
    const sheet = await open({ product: lunch() });
    await sheet.tap('cake');
    expect(line('lunch')).toEqual(before);
    await sheet.tap('Изменить в корзине');
    expect(line('lunch').kit).toEqual({ groups: kept });
  });
});

it.each([
  ['not in the cart yet', undefined],
  ['in the cart without them', { groups: { drink: { id: 'raf', modifiers: [] as [] } } }],
])('the button counts the extras that an item of a kit cannot go without, %s', async (_case, kit) => {
  const raf = { ...item('raf'), modifiers: { single: [{ id: 'surcharge', price: 50, minAmount: 1 }] } };
  const combo = product('combo', { kit: { groups: [{ id: 'drink', required: true, items: [raf] }] } });
  const { cart, line } = await start();
  if (kit) cart.add({ product: combo, kit });
  await (await open({ product: combo })).tap('150 ₽');
  expect(line('combo')).toMatchObject({
    sum: 150,
    kit: { groups: { drink: { modifiers: { single: { surcharge: 1 } } } } },
  });
});

describe('an item of a combo', () => {
  const inline = {
    groups: [{ id: 'milk', maxAmount: 1, modifiers: [{ id: 'oat', name: 'Овсяное', price: 5 }] }],
  };

  it.each([
    ['the one in the cart starts as it is there', 'latte', 0],
    ['another one starts with its own modifiers', 'raf', 1],
  ])('%s, and the same product bought by itself stays as it is', async (_case, stored, afterTap) => {
    const { cart, line, closed } = await start();
    cart.add({ product: latte(), modifiers: { groups: { milk: { oat: 1, soy: 0 } } } });
    cart.add({
      product: lunch(),
      kit: { groups: { drink: { id: stored, modifiers: { groups: { oat: 1 } } } } },
    });
    const before = line('latte');
    const inCombo = { fromKit: true, fromCart: true, comboProductId: 'lunch', groupId: 'drink' };
    const sheet = await open({ product: { ...item('latte'), modifiers: inline }, ...inCombo });
    await sheet.tap('Овсяное');
    await sheet.tap('Подтвердить выбор');
    cart.recalcCart();
    expect([closed, line('latte')]).toEqual([[{ single: {}, groups: { milk: { oat: afterTap } } }], before]);
  });
});
