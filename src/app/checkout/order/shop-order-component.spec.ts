import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import type { DeliveryAddress, SalePoint } from '../../core/server';
import { AppSettingsStateService, OrderStateService } from '../../core/store';
import { ChooseAddressService } from '../../order/addresses';
import { CartStateService } from '../../order/params';
import { OrderScreenSetUp } from '../../order/rows';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { ShopOrderComponent } from './shop-order-component';

const TEA = product('tea', { price: 150, allowed_physical_sale_points: [{ id: OPEN_SALE_POINT.id }] });
const PRICED = {
  canOrder: true,
  purchaseAmount: 300,
  paymentAmount: 300,
  items: [{ product: TEA, count: 2, amount: 300 }],
};
const HOME = { id: 'home' } as DeliveryAddress;
const takeAway = new OrderType(20, 'Самовывоз');
const NO_PLACE = 'Время и/или адрес доставки/самовывоза не заполнены.';

interface Options extends OrderEngineOptions {
  type?: OrderType | null;
  salePoint?: SalePoint | null;
  before?: () => void;
}

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

async function open({ type = takeAway, salePoint = OPEN_SALE_POINT, before, ...options }: Options = {}) {
  const engine = await startOrderEngine({
    ...options,
    replies: { 'shop-calc-cart': PRICED, 'buyer-info': { phone: '79000000000' }, ...options.replies },
  });
  engine.cart.add({ product: TEA, count: 2 });
  if (type) engine.get(OrderTypeStateService).setType(type);
  engine.get(OrderSalePointStateService).setOrderSalePoint(salePoint);
  engine.get(CartStateService).setPaymentType('100');
  before?.();
  const fixture = TestBed.createComponent(ShopOrderComponent);
  fixture.autoDetectChanges();
  await settle();
  const page: HTMLElement = fixture.nativeElement;
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((found) => found.textContent.trim());
  const button = () => page.querySelector<HTMLButtonElement>('.foot button')!;
  const sent = (name: string) =>
    engine.server.calls.filter(({ endpoint }) => endpoint === name).map(({ body }) => body);
  return {
    ...engine,
    page,
    texts,
    button,
    sent,
    screen: fixture.debugElement.injector.get(OrderScreenSetUp),
  };
}

it.each<[string, Options, string]>([
  ['a delivery without an address', { type: new OrderType(10, 'Доставка') }, NO_PLACE],
  ['a take-away without a sale point', { salePoint: null }, NO_PLACE],
  ['a sale point without a name', { salePoint: { ...OPEN_SALE_POINT, name: '' } }, NO_PLACE],
  [
    'a product that is not sold there',
    {
      shop: { ...OPEN_SHOP, is_salepoint_autodetecting: true },
      salePoint: { ...OPEN_SALE_POINT, id: 'far' },
    },
    'В корзине имеются товары, недоступные для заказа по указанному адресу. Удалите их или выберите другой адрес. Недоступны: tea.',
  ],
  [
    'an error of the server',
    { replies: { 'shop-calc-cart': { ...PRICED, errorMessages: ['Мало'] } } },
    'Мало',
  ],
])('%s is named and holds the order back', async (_, options, notice) => {
  const { texts, button } = await open(options);
  expect([texts('.notice.bad'), button().disabled]).toEqual([[notice], true]);
});

it('holds the order back while its delivery windows load, and calls the time missing only when none have come', async () => {
  let answer = (_windows: number): void => undefined;
  const windows = new Promise<number>((resolve) => (answer = resolve));
  const { texts, button } = await open({
    shop: { ...OPEN_SHOP, delivery_type: 'interval' },
    replies: { 'delivery-intervals': () => windows },
    before: () => (TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.oddrin),
  });
  expect([texts('.notice.bad'), button().disabled]).toEqual([[], true]);
  answer(0);
  await settle();
  expect([texts('.notice.bad'), button().disabled]).toEqual([
    ['Заказов на сегодня больше не принимаем.'],
    true,
  ]);
});

it('without a type the first one is taken, and the server knows it before it prices the cart', async () => {
  let store = (): void => undefined;
  const stored = new Promise<object>((resolve) => (store = () => resolve({})));
  const { sent } = await open({ type: null, replies: { 'set-state': () => stored } });
  expect(sent('set-state')).toContainEqual({ items: expect.objectContaining({ type: 'delivery' }) });
  expect(sent('shop-calc-cart')).toEqual([]);
  store();
  await vi.waitFor(() => expect(sent('shop-calc-cart')).toHaveLength(1));
});

it('a cart that has lost its type goes on with the first one, and to the address that was last chosen for it', async () => {
  const { get } = await open({
    type: null,
    replies: { 'shop-shipping-address-list': { list: [HOME] } },
    before: () => TestBed.inject(ChooseAddressService).setStoragePoint('lastDeliveryAddresses', HOME),
  });
  await settle();
  const { deliveryAddressId } = get(OrderSalePointStateService);
  expect([get(OrderTypeStateService).isDelivery, deliveryAddressId]).toEqual([true, 'home']);
});

it.each([
  ['no type', null],
  ['the type of a table that is closed', new OrderType(50, 'В заведении')],
])('a cart with %s is not ordered until the server has heard of another', async (_, type) => {
  const { server, get, button, sent } = await open({
    type,
    replies: { 'set-state': 0 },
    before: () => TestBed.inject(CartStateService).setCalcedCart({ canOrder: true }),
  });
  await vi.waitFor(() => expect(button().textContent).toContain('Попробовать снова'));
  server.replies['set-state'] = {};
  button().click();
  await vi.waitFor(() => expect(button().textContent).toContain('300 ₽'));
  expect(JSON.stringify(sent('set-state').slice(-2))).toContain('"delivery"');
  expect(get(OrderTypeStateService).isDelivery).toBe(true);
});

it('no order goes while the server has another type; after a refusal another try stands in the place of the sum', async () => {
  const { cart, server, get, button, screen } = await open();
  cart.followOrder();
  let fail = (): void => undefined;
  const refusal = new Promise<object>((resolve) => (fail = () => resolve({ success: false })));
  server.replies['set-state'] = () => refusal;
  const preOrder = new OrderType(30, 'Предзаказ');
  const change = screen.changeOrderType(preOrder).catch(() => 'failed');
  await settle();
  expect(button().disabled).toBe(true);

  fail();
  expect(await change).toBe('failed');
  await settle();
  expect([get(OrderTypeStateService).type, button().textContent.trim()]).toEqual([
    preOrder,
    'Попробовать снова',
  ]);
});

it('a café that has closed over the open page is told of before the order, also after another try', async () => {
  const every = (value: string) =>
    Object.fromEntries(['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].map((day) => [day, value]));
  const order_time = {
    in_work: every('1'),
    time_start_hours: every('10'),
    time_start_minutes: every('00'),
    time_end_hours: every('22'),
    time_end_minutes: every('00'),
  };
  vi.setSystemTime(new Date('2025-05-07T20:00'));
  const { server, button, said, sent } = await open({
    salePoint: { ...OPEN_SALE_POINT, order_time },
    replies: { 'shop-calc-cart': 0 },
  });
  vi.setSystemTime(new Date('2025-05-07T22:30'));
  server.replies['shop-calc-cart'] = PRICED;
  button().click();
  await vi.waitFor(() => expect(button().textContent).toContain('300 ₽'));
  button().click();
  await vi.waitFor(() => expect(said).toEqual([expect.stringContaining('08.05 в 10:00')]));
  expect(sent('shop-place-order')).toEqual([]);
});

it('no order goes while the server has another delivery address', async () => {
  const { server, get, button } = await open({ type: new OrderType(10, 'Доставка') });
  let store = (): void => undefined;
  const stored = new Promise<object>((resolve) => (store = () => resolve({})));
  server.replies['set-state'] = () => stored;
  const choice = get(ChooseAddressService).setDeliveryAddress(HOME);
  await settle();
  expect(button().disabled).toBe(true);

  store();
  await choice;
  await settle();
  expect(button().disabled).toBe(false);
});

it('a type that the server refuses is told', async () => {
  const { server, said } = await open();
  server.replies['set-state'] = { success: false };
  document.querySelector<HTMLElement>('[role=radio][aria-checked=false]')!.click();
  await settle();
  expect(said).toHaveLength(1);
});

it('a payment by card waits for the saved cards; five quick taps are one order, which nothing changes on its way', async () => {
  let takesTaps = true;
  const { button, page, sent } = await open({
    replies: {
      'acquiring-client-buyer-card-list': { data: [{ id: 'mir' }] },
      'shop-place-order': async () => {
        await settle();
        takesTaps = !page.querySelector<HTMLElement>('.form')!.inert;
        return { order_id: '1' };
      },
    },
    before: () => TestBed.inject(CartStateService).setPaymentType('200'),
  });
  button().click();
  await vi.waitFor(() => expect(button().disabled).toBe(false));
  for (let tap = 0; tap < 5; tap++) button().click();
  await vi.waitFor(() => expect(takesTaps).toBe(false));
  expect(sent('shop-place-order')).toMatchObject([{ card_id: 'mir' }]);
});

it('another card is named as the one that pays only once no saved one is known to do so', async () => {
  let answer = (_list: object): void => undefined;
  const cards = new Promise<object>((resolve) => (answer = resolve));
  const { page } = await open({
    replies: { 'acquiring-client-buyer-card-list': () => cards },
    before: () => TestBed.inject(CartStateService).setPaymentType('200'),
  });
  expect(page.textContent).not.toContain('Другой картой');
  answer({ data: [] });
  await vi.waitFor(() => expect(page.textContent).toContain('Другой картой'));
});

it('marketing hears once which payment type is proposed, and not at each look at the order', async () => {
  const goal = vi.fn();
  await open({
    before: () => {
      TestBed.inject(CartStateService).setPaymentType('');
      vi.spyOn(TestBed.inject(WexorService), 'getEvents').mockReturnValue({
        goal,
        cartState: vi.fn(),
      } as never);
    },
  });
  TestBed.createComponent(ShopOrderComponent);
  const proposals = goal.mock.calls.filter(([code]) => code === EcomGoalCode.SelectPaymentMethod);
  expect(proposals).toEqual([[EcomGoalCode.SelectPaymentMethod, { item_id: '200' }]]);
});

it('a payment type that is not offered any more is chosen anew before the order goes', async () => {
  const { button, opened, sent } = await open({
    before: () => TestBed.inject(CartStateService).setPaymentType('300'),
  });
  button().click();
  await settle();
  expect([opened, sent('shop-place-order')]).toEqual([['ShopPaymentTypeModal'], []]);
});

it('a pre-order that needs the number of its table does not go without it', async () => {
  const { page, button, said, sent } = await open({
    type: new OrderType(30, 'Предзаказ'),
    before: () => (TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.tavrin),
  });
  expect(page.querySelector('.field.bad')).toBeNull();
  button().click();
  await settle();
  expect([said, sent('shop-place-order')]).toEqual([['Укажите номер стола'], []]);
  expect(page.querySelector('.field.bad')).not.toBeNull();
});

describe('at a table', () => {
  const sitDown = (mayAdd: boolean) => () => {
    const table = TestBed.inject(OrderStateService);
    table.setDeskNumber('7');
    table.setDeskTitle('Столик 7');
    table.setPhysicalSalePoint(OPEN_SALE_POINT);
    table.setIsAddOrderAllow(mayAdd);
  };

  it.each([
    [false, ['АдресНа БауманаСтолик 7', 'Способ оплатыНаличными'], 'Оформить заказ300 ₽'],
    [true, ['tea2X150'], 'Оформить заказ'],
  ])('(adding allowed: %s) only what is needed there is shown', async (mayAdd, rows, label) => {
    const { texts, button } = await open({ before: sitDown(mayAdd) });
    expect([texts('.row'), texts('.notice'), button().textContent]).toEqual([rows, [], label]);
  });

  it('each dish is named at what a unit costs, and what bonuses take off is told', async () => {
    const items = [{ product: TEA, count: 2, amount: 700 }]; // with its modifiers
    const replies = { 'shop-calc-cart': { ...PRICED, items, writeOffBonus: 210, paymentAmount: 490 } };
    const { texts } = await open({ before: sitDown(true), replies });
    expect([texts('.row'), texts('dd').slice(-2)]).toEqual([['tea2X350'], ['-210 ₽', '490 ₽']]);
  });

  it('a present stands there for nothing', async () => {
    const gift = { id: 'tea', external_id: 'till-tea', name: 'Чай в подарок', realization_channel: 0 };
    const product = { ...TEA, external_id: 'till-tea' };
    const { texts } = await open({
      shop: { ...OPEN_SHOP, showcases: [{ id: 'menu' }] },
      before: () => {
        sitDown(true)();
        void TestBed.inject(AppSettingsStateService).setData({ product_showcases_type: 100 });
      },
      replies: {
        'gift-list': { list: [gift] },
        'shop-calc-cart': { ...PRICED, items: [{ product, count: 2, amount: 300 }] },
      },
    });
    expect(texts('.row')).toEqual(['tea1X150', 'Чай в подарок1X0']);
  });

  it.each([
    [false, 'errorMessages'],
    [true, 'errorMessages'],
    [false, 'warningMessages'],
    [true, 'warningMessages'],
  ])('(adding allowed: %s) a refusal with %s of the server is told', async (mayAdd, name) => {
    const replies = { 'shop-calc-cart': { ...PRICED, canOrder: false, [name]: ['Кухня закрыта'] } };
    const { texts, button } = await open({ before: sitDown(mayAdd), replies });
    expect([texts('.notice'), button().disabled]).toEqual([['Кухня закрыта'], true]);
  });
});
