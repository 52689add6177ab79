import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import type { ServerCall } from '../../../testing';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import type { CartProductRecord } from '../../core/order-records';
import { GlobalWindow, OrderType } from '../../core/platform';
import { AppSettingsStateService, OrderStateService } from '../../core/store';
import { ShopCartService } from '../../order/shop-cart';
import { SERVICE_ITEM } from '../../order/cart';
import {
  CartStateService,
  CartStore,
  OrderCartStateService,
  OrderCommentStateService,
  OrderDateTimeStateService,
  OrderParamsUserInfoStateService,
} from '../../order/params';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { ShopCartComponent } from './shop-cart-component';

interface Asked {
  items: { id: string; count: number }[];
  writeOffBonus: number;
  promocodeText: string;
}

const MENU: Record<string, CartProductRecord> = {
  tea: product('tea', { external_id: 'till-tea' }),
  cake: product('cake'),
  soup: product('soup', { is_active: false, error_message: 'Закончился' }),
  courier: product('courier', { type: SERVICE_ITEM }),
};
const SHOP = {
  ...OPEN_SHOP,
  allow_promocode: true,
  allow_change_write_off_bonus_amount: true,
  is_cutlery_enabled: true,
  showcases: [{ id: 'menu' }],
};

/** Everything costs 100, and bonuses pay for half. */
function price({ body }: ServerCall) {
  const { items, writeOffBonus, promocodeText } = body as Asked;
  const sum = items.reduce((total, { count }) => total + count * 100, 0);
  const discountKorvala = promocodeText === 'TEN' ? 10 : 0;
  return {
    items: items.map(({ id, count }) => ({ product: MENU[id], count, amount: count * 100 })),
    canOrder: !promocodeText || !!discountKorvala,
    purchaseAmount: sum,
    paymentAmount: sum - writeOffBonus - discountKorvala,
    maxWriteOffBonus: sum / 2,
    writeOffBonus,
    discountKorvala,
    errorMessages: promocodeText && !discountKorvala ? ['Промокод не найден'] : null,
    warningMessages: null,
  };
}

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

async function open(units: string[], options: OrderEngineOptions = {}, before?: () => void) {
  const replies = { 'shop-calc-cart': price, 'gift-list': { list: [] }, ...options.replies };
  const engine = await startOrderEngine({ shop: SHOP, ...options, replies });
  await engine.get(AppSettingsStateService).setData({ product_showcases_type: 100 });
  for (const id of units) engine.cart.add({ product: MENU[id] });
  before?.();
  const fixture = TestBed.createComponent(ShopCartComponent);
  fixture.componentInstance.ionViewWillEnter();
  fixture.autoDetectChanges();
  await settle();
  const page: HTMLElement = fixture.nativeElement;
  const all = (selector: string) => [...page.querySelectorAll<HTMLElement>(selector)];
  const texts = (selector: string) =>
    all(selector).map((found) => found.textContent.replace(/\s+/g, ' ').trim());
  const tap = (selector: string) => {
    all(selector)[0].click();
    return settle();
  };
  const type = (block: string, text: string) => {
    const field = page.querySelector<HTMLInputElement>(`${block} input`)!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    return settle();
  };
  const asked = () =>
    engine.server.calls
      .filter(({ endpoint }) => endpoint === 'shop-calc-cart')
      .map(({ body }) => body as Asked);
  const canGoOn = () => !page.querySelector<HTMLButtonElement>('.foot button')!.disabled;
  return { ...engine, all, texts, tap, type, asked, canGoOn };
}

const PLUS = '[data-action="add-product-button"]';
const MINUS = '[data-action="remove-product-button"]';
const COUNTS = '[data-text="product-amount-cart"]';

it('prices and counts wait for the answer to the last of several taps, and come back after its failure', async () => {
  const { server, all, texts, tap, canGoOn } = await open(['tea']);
  const answers: ((hasFailed: boolean) => void)[] = [];
  server.replies['shop-calc-cart'] = (call) =>
    new Promise((resolve) =>
      answers.push((hasFailed) => resolve(hasFailed ? { success: false } : price(call))),
    );
  await tap(PLUS);
  await tap(PLUS);
  answers[0](false);
  await settle();
  expect([all('.pending').length, canGoOn()]).toEqual([2, false]);

  answers[1](true);
  await settle();
  expect([all('.pending'), texts(COUNTS), texts('.foot button')]).toEqual([[], ['3'], ['Попробовать снова']]);

  server.replies['shop-calc-cart'] = price;
  await tap('.foot button');
  expect([texts('.foot .amount'), canGoOn()]).toEqual([['300 ₽'], true]);
});

it('a cart that was cleared leaves nothing of its order to the next one', async () => {
  const { get, tap } = await open(['tea'], {}, () => {
    TestBed.inject(OrderDateTimeStateService).setWish({
      date: new Date('2030-01-02T19:15'),
      intervalPeriod: {},
    });
    TestBed.inject(OrderCommentStateService).setComment('Свечку');
    TestBed.inject(CartStateService).setChangeFrom(5000);
  });
  vi.spyOn(get(AlertService), 'confirm').mockResolvedValue(true);
  await tap('[aria-label="Очистить корзину"]');
  expect(get(CartStore).cartParams).toMatchObject({ timeWish: null, comment: '', changeFrom: 0 });
});

it('a dish that the order’s café does not sell is marked', async () => {
  const cake = product('cake', { allowed_physical_sale_points: [{ id: 'far' }] });
  const shop = { ...SHOP, is_salepoint_autodetecting: true };
  const { texts } = await open(['tea'], { shop, replies: { 'shop-calc-cart': { success: false } } }, () => {
    const { cart, get } = { cart: TestBed.inject(ShopCartService), get: TestBed.inject.bind(TestBed) };
    cart.add({ product: cake });
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  });
  expect([texts('app-cart-line.inactive .name'), texts('.refusal')]).toEqual([
    ['cake'],
    ['Недоступно по выбранному адресу'],
  ]);
});

it('presents whose list was lost with the prices are asked for with them again', async () => {
  const list = [{ id: 'tea', external_id: 'till-tea', name: 'Чай', realization_channel: 0 }];
  const lost = { 'shop-calc-cart': { success: false }, 'gift-list': { success: false } };
  const { server, texts, tap } = await open(['tea', 'tea'], { replies: lost });
  Object.assign(server.replies, { 'shop-calc-cart': price, 'gift-list': { list } });
  await tap('.foot button');
  expect([texts(COUNTS), texts('app-cart-present .two')]).toEqual([['1'], ['Чай']]);
});

it('an answer of nulls leaves the cart as it is, and can be asked for again', async () => {
  const { texts } = await open(['tea'], { replies: { 'shop-calc-cart': { items: null, canOrder: null } } });
  expect([texts('.name'), texts('.foot button')]).toEqual([['tea'], ['Попробовать снова']]);
});

it.each([
  [{ success: false, error_description: '<b>Кухня</b>&nbsp;закрыта' }, 'Кухня закрыта'],
  [{ canOrder: false, errorMessages: ['', '<p>От 500&nbsp;₽</p>'] }, 'От 500 ₽'],
  [{ canOrder: false, errorMessages: [] }, expect.stringContaining('Кафе не принимает такой заказ')],
  [{ canOrder: false, errorMessages: [], warningMessages: ['От 500 ₽'] }, 'От 500 ₽'],
])('an order that the server refuses by %j says why, once and above its button', async (reply, reason) => {
  const { texts } = await open(['tea'], { replies: { 'shop-calc-cart': reply } });
  expect([texts('.foot .notice'), texts('.notice').length]).toEqual([[reason], 1]);
});

it('a product that has run out says why, and holds the order back; what is only a notice does not', async () => {
  const refused = (call: ServerCall) => ({ ...price(call), canOrder: false, warningMessages: ['Снег'] });
  const { texts, canGoOn } = await open(['tea', 'soup'], { replies: { 'shop-calc-cart': refused } });
  expect([texts('.inactive .refusal'), canGoOn()]).toEqual([['Закончился'], false]);
  expect(texts('.foot .notice')).toEqual([expect.stringContaining('закончилось: soup')]);
});

it('a charge has a row of its own and is no position; left alone it empties the cart with all its extras', async () => {
  const { get, texts, tap } = await open(['tea'], {}, () => {
    TestBed.inject(ShopCartService).add({ product: MENU['courier'], count: 2 });
    TestBed.inject(CartStateService).setPromocode('TEN');
    TestBed.inject(OrderParamsUserInfoStateService).setCutlery({ spoon: 2, fork: 0, knife: 0, sticks: 1 });
  });
  expect([texts('.name'), texts('.charge'), texts('dd')[0]]).toEqual([['tea'], ['200 ₽'], '1']);
  expect(texts('app-cart-cutlery .second')).toEqual(['Ложка - 2, Палочки - 1']);

  await tap(MINUS);
  expect(texts('h2')).toEqual(['Ваша корзина пуста']);
  expect(get(OrderCartStateService).products).toEqual({});
  expect(get(CartStateService).promocode).toBe('');
  expect(get(OrderParamsUserInfoStateService).getCutlery().spoon).toBe(0);
});

it('a present folds out of its row, also when the presents come after the prices, and goes once no more are paid for', async () => {
  let sendPresents = (): void => undefined;
  const list = [0, 2].map((realization_channel) => ({
    id: 'tea',
    external_id: 'till-tea',
    name: 'Чай',
    realization_channel,
  }));
  const { get, texts, tap } = await open(['tea', 'tea', 'tea'], {
    replies: {
      'gift-list': () => new Promise((resolve) => (sendPresents = () => resolve({ list }))),
      'product-list-no-auth-hierarchical': { drinks: { products: { tea: MENU['tea'] } } },
    },
  });
  expect(texts(COUNTS)).toEqual(['3']);
  sendPresents();
  await settle();
  expect([texts(COUNTS), texts('app-cart-present .two')]).toEqual([['2'], ['Чай']]);

  const cross = '[aria-label="Убрать подарок"]';
  expect(texts(cross)).toEqual([]); // it would take out one of those that are paid for
  await tap(MINUS);
  await tap(MINUS);
  await tap(cross);
  await vi.waitFor(() => expect(get(OrderCartStateService).count).toBe(0));
});

it('a present that a promo code has brought goes with its code, not by a cross, also when it has sold out', async () => {
  const gift = { ...MENU['tea'], is_promotional: true, is_active: false };
  const items = [MENU['cake'], gift].map((product) => ({ product, count: 1, amount: 100 }));
  const list = [{ id: 'tea', external_id: 'till-tea', name: 'Чай', realization_channel: 0 }];
  const replies = { 'shop-calc-cart': { items, canOrder: true }, 'gift-list': { list } };
  const { texts, all } = await open(['cake'], { replies }, () =>
    TestBed.inject(CartStateService).setPromocode('TEN'),
  );
  expect([texts('app-cart-present .two'), all('[aria-label="Убрать подарок"]')]).toEqual([['Чай'], []]);
  expect(texts('.foot .notice')).toEqual([expect.stringContaining('Уберите промокод')]);
});

it('bonuses are sent only within the limit, and editing takes them back at once', async () => {
  const { all, texts, tap, type, asked } = await open(['tea']);
  const block = 'app-bonus-write-off';
  await type(block, '8о0');
  await tap(`${block} .do`);
  expect([texts(`${block} .wrong`), asked().length]).toEqual([['Измените сумму'], 1]);

  await tap(PLUS); // 80 would do now, but was never sent
  expect(all('.bonuses-input__success')).toEqual([]);

  await type(block, '90');
  await tap(`${block} .do`);
  expect([all('.bonuses-input__success').length, texts('.foot .amount')]).toEqual([1, ['110 ₽']]);

  await type(block, '9');
  expect(asked().map(({ writeOffBonus }) => writeOffBonus)).toEqual([0, 0, 0, 90, 0]);
  expect([(all(`${block} input`)[0] as HTMLInputElement).value, texts('.foot .amount')]).toEqual([
    '9',
    ['200 ₽'],
  ]);
});

it('a promo code gets its verdict under its field only, and an edit takes it back, also before the answer', async () => {
  const { server, all, texts, tap, type, asked, canGoOn } = await open(['tea']);
  const block = 'app-promo-code';
  const apply = async (code: string) => {
    await type(block, code);
    await tap(`${block} .do`);
    return texts(`${block} p, .notice`);
  };
  expect(await apply('  ')).toEqual([]);
  expect(await apply('NINE')).toEqual(['Промокод неверный или истек срок действия']);
  // It leaves the order by itself; the field goes on showing which one was refused.
  expect([canGoOn(), (all(`${block} input`)[0] as HTMLInputElement).value]).toEqual([true, 'NINE']);
  expect(await apply(' TEN ')).toEqual(['Применен']);

  server.replies['shop-calc-cart'] = () => new Promise(() => undefined);
  expect(await apply('TEN')).toEqual([]);
  await type(block, 'TE');
  expect(asked().map(({ promocodeText }) => promocodeText)).toEqual(['', 'NINE', '', 'TEN', '', 'TEN', '']);
});

it('a code and an amount that were typed but not submitted are submitted by the first tap on the order button', async () => {
  const { get, texts, tap, type, asked, canGoOn } = await open(['tea']);
  const went = vi.fn();
  Object.assign(get(NavService), { shopOrder: went });
  await type('app-bonus-write-off', '30');
  await type('app-promo-code', 'TEN ');
  await tap('.foot button');
  await vi.waitFor(() => expect(texts('.foot .amount')).toEqual(['60 ₽']));
  const sent = asked().map(({ promocodeText, writeOffBonus }) => [promocodeText, writeOffBonus]);
  expect(sent).toEqual([
    ['', 0],
    ['TEN', 0],
    ['TEN', 30],
  ]);
  await tap('.foot button'); // the second tap of two
  expect(went).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(canGoOn()).toBe(true));
  await tap('.foot button');
  expect([went.mock.calls.length, asked().length]).toEqual([1, 3]);
});

it('a code and an amount from another tab take the place of what is typed here, and can be taken back', async () => {
  const { get, all, texts, tap, type, asked } = await open(['tea']);
  const went = vi.fn();
  Object.assign(get(NavService), { shopOrder: went });
  await type('app-bonus-write-off', '5');
  await type('app-promo-code', 'TE');
  get(CartStateService).setWriteOffBonus(30);
  get(CartStateService).setPromocode('TEN');
  await get(ShopCartService).remoteCalcCart();
  await settle();
  await tap('.foot button');
  expect(went).toHaveBeenCalledOnce();

  await type('app-bonus-write-off', '');
  expect([asked().at(-1)?.writeOffBonus, texts('.foot .amount')]).toEqual([0, ['90 ₽']]);

  await type('app-bonus-write-off', '30');
  await tap('app-bonus-write-off .do');
  get(CartStateService).setWriteOffBonus(0);
  await settle();
  expect(all('app-bonus-write-off .wrong')).toEqual([]);
});

it('an amount that the server lets nobody spend does not hold the order back', async () => {
  const { get, server, tap, type, canGoOn } = await open(['tea']);
  const went = vi.fn();
  Object.assign(get(NavService), { shopOrder: went });
  server.replies['shop-calc-cart'] = (call) => ({ ...price(call), maxWriteOffBonus: undefined });
  await get(ShopCartService).remoteCalcCart();
  await type('app-bonus-write-off', '30');
  await vi.waitFor(() => expect(canGoOn()).toBe(true));
  await tap('.foot button');
  expect(went).toHaveBeenCalledOnce();
});

it('suggests each related product once under its name in the menu; a picture opens what the menu has', async () => {
  const blocks = [
    { id: 'add', cashbox_products: ['cake', 'elsewhere'].map((id) => ({ id, name: 'Торт', price: 100 })) },
    {
      id: 'look',
      slider_content: ['cake', 'gone'].map((action_params) => ({ action_params, name: 'Пирог' })),
    },
    { id: 'nothing' },
  ];
  const slider_content = [
    { action_params: 'cake' },
    { action_params: 'gone', name: 'Был' },
    { action_params: 'elsewhere', name: 'Не здесь', price: 100 },
    { action_params: 'cake' },
  ];
  const related = { data: { title: 'С этим берут', block: { slider_content } } };
  let answer: (() => void) | undefined;
  const replies: OrderEngineOptions['replies'] = {
    'shop-calc-cart': (call) => ({ ...price(call), blocks }),
    'related-products-recommendation': () => new Promise((reply) => (answer = () => reply(related))),
    'product-list-no-auth-hierarchical': { sweets: { products: { cake: MENU['cake'] } } },
  };
  const { server, all, texts, tap, opened } = await open(['tea'], { replies }, () => {
    TestBed.inject(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз'));
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  });
  await vi.waitFor(() => expect(answer).toBeDefined());
  expect(texts('h2')).toEqual([]); // or the first row would push the second away from under a finger
  answer?.();
  await vi.waitFor(() => expect(texts('h2')).toEqual(['С этим берут', 'Добавьте к заказу']));
  expect([texts('.slide-label'), all('app-slider').length]).toEqual([['cake', 'Был', 'Торт', '', ''], 3]);
  const buttons = all('.slider-image-wrapper').filter(({ inert }) => !inert);
  expect(buttons.map((button) => button.ariaLabel)).toEqual(['cake', 'Торт', 'cake']);
  for (const picture of [buttons.at(-1), all('.slider-image-wrapper').at(-1)]) picture?.click();
  await settle();
  expect(opened).toEqual(['ShopProductViewModal']);

  await tap('.add-button');
  await vi.waitFor(() => expect(texts('.name')).toEqual(['tea', 'cake']));
  const told = () => texts('app-recommended-slider p').filter(Boolean);
  expect(told()).toEqual(['В корзине: cake']);
  await tap('app-cart-line:last-of-type [aria-label="Убрать"]');
  await vi.waitFor(() => expect(told()).toEqual([]));

  server.replies['shop-calc-cart'] = { success: false };
  await tap(PLUS);
  expect([texts('.foot button'), texts('h2')]).toEqual([
    ['Попробовать снова'],
    ['С этим берут', 'Добавьте к заказу'],
  ]);
});

it('the cart of the brand rellisk goes on to the order', async () => {
  const { canGoOn } = await open(['tea'], {}, () => {
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.rellisk;
  });
  expect(canGoOn()).toBe(true);
});

it.each([
  [
    'may not be added to',
    false,
    undefined,
    { bin: 1, totals: 1, charge: 1, buttons: ['Оформить заказ200 ₽'] },
  ],
  ['may be added to', true, undefined, { bin: 0, totals: 0, charge: 1, buttons: ['Оформить заказ200 ₽'] }],
  [
    'is of the brand rellisk',
    true,
    BRANDS.rellisk,
    { bin: 0, totals: 0, charge: 0, buttons: ['Заказать', 'Добавить к заказу'] },
  ],
])('at a table whose order %s the cart has what is needed there', async (_, mayAdd, brand, expected) => {
  const { all, texts } = await open(['courier', 'tea'], {}, () => {
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = brand;
    TestBed.inject(OrderStateService).setDeskNumber('7');
    TestBed.inject(OrderStateService).setIsAddOrderAllow(mayAdd);
  });
  expect({
    bin: all('[aria-label="Очистить корзину"]').length,
    totals: all('.totals').length,
    charge: all('.charge').length,
    buttons: texts('.foot button'),
  }).toEqual(expected);
  expect(all('[aria-label="Больше"]')).toHaveLength(1); // the charge has no counter
});
