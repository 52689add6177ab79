import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  leaveApp,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { WEEKDAYS } from '../moments/weekday-numbers';
import { PopoverCtrlService } from '../popovers';
import { OrderService } from '../set-up';
import { type ShopSettings, ShopSettingsStore } from '../settings';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { CartStore } from './cart-store';
import { OrderDateTimeStateService } from './order-date-time-state-service';

const toMinutes = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));
const setNow = (time: string) => void vi.setSystemTime(new Date(time));
const window = (id: number, from: string, till: string) => ({
  id,
  start_period: `2020-01-01 ${from}`,
  end_period: `2020-01-01 ${till}`,
  is_active: true,
});
const WINDOWS: ShopSettings = {
  ...OPEN_SHOP,
  delivery_type: 'interval',
  interval_periods: JSON.stringify([window(1, '14:00', '18:00'), window(2, '20:00', '22:00')]),
};

function openDaily(opening: string, closing: string) {
  const every = (value: string) => Object.fromEntries(WEEKDAYS.map((day) => [day, value]));
  return {
    in_work: every('1'),
    time_start_hours: every(opening.slice(0, 2)),
    time_start_minutes: every(opening.slice(3)),
    time_end_hours: every(closing.slice(0, 2)),
    time_end_minutes: every(closing.slice(3)),
  };
}

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

async function start(shop: ShopSettings, now: string) {
  setNow(now);
  const app = await startOrderEngine({
    shop,
    replies: { 'shop-place-order': { order_id: 'o1', order_code: 'A-1' } },
  });
  app.cart.add({ product: product('tea') });
  app.get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
  app.get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  await settle();
  const choose = (date: string, id?: number) => {
    const intervalPeriod = app
      .get(OrderDateTimeStateService)
      .correctIntervalPeriods.find((one) => one.id === id);
    return app.get(CartStore).checkAndChangeOrderTime({
      date: new Date(date),
      isNearestTime: false,
      intervalPeriod: intervalPeriod ?? {},
    });
  };
  const ordered = () =>
    app.server.calls
      .filter(({ endpoint }) => endpoint === 'shop-place-order')
      .map(({ body }) => body as { order_time: string; interval_period: { id?: number } })
      .map(({ order_time, interval_period: { id } }) => [order_time, id]);
  return { ...app, choose, ordered };
}

describe('an order page that has stood open for hours', () => {
  it.each<[string, ShopSettings, unknown[]]>([
    ['the nearest time', OPEN_SHOP, ['2025-5-7 19:45', undefined]],
    ['the window that the app has proposed', WINDOWS, ['2025-5-7 19:10', 2]],
  ])('orders for what is now %s', async (_case, shop, expected) => {
    const { cart, ordered } = await start(shop, '2025-05-07T11:40');
    setNow('2025-05-07T19:10');
    expect(await cart.placeOrder(true)).toBe(true);
    expect(ordered()).toEqual([expected]);
  });

  it.each<[string, ShopSettings, string, unknown[]]>([
    ['time', OPEN_SHOP, '2025-05-07T15:00', ['2025-5-7 19:45', undefined]],
    ['window', WINDOWS, '2025-05-07T00:00', ['2025-5-7 19:10', 2]],
  ])(
    'says that the %s which the guest chose has passed, and orders for another one only at the next tap',
    async (_case, shop, chosen, expected) => {
      const { cart, choose, ordered, said } = await start(shop, '2025-05-07T11:40');
      expect(await choose(chosen, 1)).toBe(true);
      setNow('2025-05-07T19:10');
      expect(await cart.placeOrder(true)).toBe(false);
      expect([ordered(), said]).toEqual([[], [expect.stringContaining('укажите другое время')]]);
      expect(await cart.placeOrder(true)).toBe(true);
      expect([ordered(), said.length]).toEqual([[expected], 1]);
    },
  );

  const TABLE = { isAtTable: true };
  it.each<[string, string, string, string, string | null, (ShopSettings & Partial<typeof TABLE>)?]>([
    ['10:00-22:00', '21:00', 'before it closes', '21:10', null],
    ['10:00-22:00', '21:00', 'too late for today', '21:50', '08.05 в 10:00'],
    ['10:00-22:00', '21:00', 'on the next morning', '36:00', '08.05 в 12:30'],
    ['10:00-22:00', '08:00', 'before it opens', '09:50', null],
    ['10:00-22:00', '08:00', 'after it has opened', '11:00', null],
    ['10:00-02:00', '23:20', 'over midnight', '23:50', null],
    ['00:00-23:59', '23:20', 'over midnight', '23:50', null],
    ['10:00-22:00', '19:00', 'after the last window has begun', '20:30', '08.05 c 14:00 до 18:00', WINDOWS],
    ['10:00-22:00', '21:00', 'at a table of it', '21:50', null, TABLE],
  ])(
    'of a café that is open %s, seen at %s and ordered %s (%s), names the new time first: %s',
    async (hours, seen, _case, tapped, told, more = {}) => {
      const [opening, closing] = hours.split('-');
      const at = (time: string) => new Date(+new Date('2025-05-07T00:00') + toMinutes(time) * 60_000);
      const shop = { ...OPEN_SHOP, ...more };
      const { get, cart, said, ordered } = await start(shop, at(seen).toISOString());
      const order_time = openDaily(opening, closing);
      get(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, order_time });
      if ('isAtTable' in more) get(OrderTypeStateService).setType(new OrderType(50));
      await settle();
      setNow(at(tapped).toISOString());
      expect([await cart.placeOrder(true), said]).toEqual([
        !told,
        told ? [expect.stringContaining(told)] : [],
      ]);
      if (told) expect([ordered(), await cart.placeOrder(true), said.length]).toEqual([[], true, 1]);
    },
  );

  it('names the new day first, too, when only the tap brings the hours of whoever delivers', async () => {
    const { get, cart, said, server } = await start(
      { ...OPEN_SHOP, is_salepoint_autodetecting: true },
      '2025-05-07T23:00',
    );
    server.replies['get-nearest-sale-point'] = 500;
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_DELIVERY));
    get(OrderSalePointStateService).setDeliveryAddressId('home');
    get(OrderSalePointStateService).setDeliverySalePointId(null);
    await get(CartStore).updateOrderTime();
    const result = { ...OPEN_SALE_POINT, order_time: openDaily('10:00', '22:00') };
    server.replies['get-nearest-sale-point'] = { result };
    server.replies['set-state'] = () => new Promise((answer) => setTimeout(answer, 50, {}));
    expect([await cart.placeOrder(true), said]).toEqual([false, [expect.stringContaining('08.05 в 10:30')]]);
    expect([await cart.placeOrder(true), said.length]).toEqual([true, 1]);
  });

  it('orders nothing while the guest is told that the chosen time has passed, whoever has found out', async () => {
    const { get, cart, choose, ordered, said } = await start(OPEN_SHOP, '2025-05-07T11:40');
    choose('2025-05-07T15:00');
    setNow('2025-05-07T19:10');
    const check = get(CartStore).updateOrderTime();
    expect([await cart.placeOrder(true), await check]).toEqual([false, false]);
    expect([ordered(), said.length]).toEqual([[], 1]);
  });

  it.each<[string, ShopSettings, string, unknown[]]>([
    ['time', OPEN_SHOP, '2025-05-09T15:00', ['2025-5-9 15:00', undefined]],
    ['window', WINDOWS, '2025-05-09T00:00', ['2025-5-9 0:00', 1]],
  ])('orders for the %s that the guest chose while it can be had', async (_case, shop, chosen, expected) => {
    const { cart, choose, ordered, said } = await start(shop, '2025-05-07T11:40');
    await choose(chosen, 1);
    setNow('2025-05-07T19:10');
    await cart.placeOrder(true);
    expect([ordered(), said]).toEqual([[expected], []]);
  });
});

it('tells once that another café is closed on the day that the guest chose', async () => {
  const { get, choose, said } = await start(OPEN_SHOP, '2025-05-07T11:40');
  const time = get(OrderDateTimeStateService);
  const moveTo = async (...daysOff: string[]) => {
    const days = Object.entries(OPEN_SALE_POINT.order_time as object).map(([map, times]) => [
      map,
      Object.fromEntries(Object.entries(times as object).filter(([day]) => !daysOff.includes(day))),
    ]);
    get(OrderSalePointStateService).setOrderSalePoint({
      ...OPEN_SALE_POINT,
      order_time: Object.fromEntries(days),
    });
    await settle();
  };
  await choose('2025-05-12T15:00'); // a Monday
  await moveTo('tue');
  expect([time.date, said]).toEqual([new Date('2025-05-12T15:00'), []]);
  await moveTo('mon');
  await moveTo('mon', 'tue');
  expect([time.date, said]).toEqual([
    new Date('2025-05-07T12:15'),
    [expect.stringContaining('укажите другое время')],
  ]);
});

it('the server hears once of a time that stays the same, and again where it may not have heard', async () => {
  const { get, server, choose } = await start(OPEN_SHOP, '2025-05-07T11:40');
  const told = () =>
    server.calls.filter(({ body }) => JSON.stringify([body]).includes('delivery_date')).length;
  const before = told();
  await get(CartStore).updateOrderTime();
  await settle();
  expect(told()).toBe(before);

  server.replies['set-state'] = 0;
  for (let attempt = 1; attempt <= 2; attempt++) {
    choose('2025-05-09T15:00');
    await settle();
    expect(told()).toBe(before + attempt);
  }
});

it('counts at a table from when the guest confirms the order', async () => {
  const popovers = { createPopover: async () => (setNow('2025-05-07T09:40'), { data: true }) };
  TestBed.configureTestingModule({ providers: [{ provide: PopoverCtrlService, useValue: popovers }] });
  const { get, cart, ordered } = await start({ ...OPEN_SHOP, is_add_order_allow: true }, '2025-05-07T08:26');
  get(OrderStateService).setDeskNumber('7');
  get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_IN_INSTITUTION));
  await cart.placeOrder(true);
  expect(ordered()).toEqual([['2025-5-7 10:15', undefined]]);
});

it.each(['time', 'interval'] as const)(
  'is at a table now and the usual wait, whatever the hours say (mode "%s")',
  async (delivery_type) => {
    const hours = { delivery_time_from: '10:00', delivery_time_till: '22:00' };
    const { get, cart, ordered } = await start({ ...WINDOWS, ...hours, delivery_type }, '2025-05-07T08:26');
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_IN_INSTITUTION));
    await settle();
    expect(get(CartStore).isTimeMissing).toBe(false);
    await cart.placeOrder(true);
    expect(ordered()).toEqual([['2025-5-7 9:00', undefined]]);
  },
);

it.each<[string, ShopSettings, object | null, boolean]>([
  ['is closed on every day', OPEN_SHOP, { in_work: {} }, false],
  [
    'has no delivery windows',
    { ...WINDOWS, interval_periods: '' },
    OPEN_SALE_POINT.order_time as object,
    false,
  ],
  ['has no hours on record', OPEN_SHOP, null, true],
  ['hides the time', { ...OPEN_SHOP, hide_mobile_app_delivery_time: true }, { in_work: {} }, true],
])('no order without a time goes to a café that %s', async (_case, shop, order_time, isOrdered) => {
  const { get, cart, ordered } = await start(shop, '2025-05-07T11:40');
  get(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, order_time });
  await settle();
  expect(get(CartStore).isTimeMissing).toBe(!isOrdered);
  expect([await cart.placeOrder(true), ordered().length]).toEqual([isOrdered, isOrdered ? 1 : 0]);
});

describe('after a restart', () => {
  type Kept = Record<string, unknown>;
  const place = { type: 'takeaway', takeaway_physical_sale_point_id: 'centre' };
  async function restart(now: string, shop: ShopSettings, replies: OrderEngineOptions['replies']) {
    await leaveApp();
    TestBed.resetTestingModule();
    setNow(now);
    return startOrderEngine({ shop, replies });
  }
  const timeOf = ({ get }: Pick<Awaited<ReturnType<typeof startOrderEngine>>, 'get'>) => {
    const { date, intervalPeriod } = get(OrderDateTimeStateService);
    return [date, intervalPeriod.id];
  };

  it.each<[string, ShopSettings, string, unknown[]]>([
    ['time', OPEN_SHOP, '2025-05-09T15:00', [new Date('2025-05-09T15:00'), undefined]],
    ['window', WINDOWS, '2025-05-09T00:00', [new Date('2025-05-09T00:00'), 2]],
  ])('the chosen %s is back', async (_case, shop, chosen, expected) => {
    const { choose } = await start(shop, '2025-05-07T11:40');
    await choose(chosen, 2);
    const app = await restart('2025-05-07T12:10', shop, { 'get-state': place });
    expect([timeOf(app), app.said]).toEqual([expected, []]);
  });

  it('a delivery window that is sold out meanwhile gives way without a word', async () => {
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.oddrin;
    TestBed.resetTestingModule();
    const shop: ShopSettings = { ...OPEN_SHOP, delivery_type: 'interval' };
    const windows = (...ids: number[]) => ({
      intervals: { '2025-05-09': ids.map((id) => ({ id, start: `${id}:00`, end: `${id + 1}:00` })) },
    });
    const { server, get, choose } = await start(shop, '2025-05-07T11:40');
    server.replies['delivery-intervals'] = windows(14, 16);
    await get(CartStore).updateOrderTime();
    await choose('2025-05-09T16:00', 16);
    const app = await restart('2025-05-07T12:10', shop, {
      'get-state': place,
      'delivery-intervals': windows(14),
    });
    expect([timeOf(app)[1], app.said]).toEqual([14, []]);
  });

  it('the server hears of no time before it has said which one it keeps', async () => {
    await start(OPEN_SHOP, '2025-05-07T11:40');
    const happened: string[] = [];
    let isAsked = false;
    let answer = (): void => undefined;
    const started = restart('2025-05-07T12:10', OPEN_SHOP, {
      'get-state': () => {
        isAsked = true;
        return new Promise((resolve) => (answer = () => resolve(place)));
      },
      'set-state': ({ body }) => {
        if (JSON.stringify(body).includes('delivery_date')) happened.push('told');
        return {};
      },
    });
    await vi.waitFor(() => expect(isAsked).toBe(true));
    await TestBed.inject(CartStore).updateOrderTime();
    await settle();
    happened.push('answered');
    answer();
    await started;
    await vi.waitFor(() => expect(happened).toContain('told'));
    expect(happened[0]).toBe('answered');
  });

  it.each<[string, ShopSettings, string, Kept, unknown[]]>([
    [
      'is taken from the server, which writes it in UTC',
      OPEN_SHOP,
      '2025-05-07T12:10',
      { delivery_date: new Date('2025-05-09T15:00').toISOString().slice(0, 19) },
      [new Date('2025-05-09T15:00'), undefined],
    ],
    [
      'is taken from the server with its window',
      WINDOWS,
      '2025-05-07T12:10',
      { delivery_interval: { ...window(2, '20:00', '22:00'), actual_day: +new Date('2025-05-09T00:00') } },
      [new Date('2025-05-09T00:00'), 2],
    ],
    [
      'gives way without a word when it has passed',
      OPEN_SHOP,
      '2025-05-10T12:10',
      { delivery_date: new Date('2025-05-09T15:00').toISOString().slice(0, 19) },
      [new Date('2025-05-10T12:45'), undefined],
    ],
  ])('a time that the device has not saved %s', async (_case, shop, now, kept, expected) => {
    await start(shop, '2025-05-07T11:40');
    await leaveApp();
    const [key, cart] = Object.entries(localStorage).find(([name]) => name.endsWith('_cart'))!;
    localStorage.setItem(key, cart.replace('"timeWish":null,', ''));
    const app = await restart(now, shop, {
      'get-state': { ...place, ...kept, is_nearest_delivery_time: false },
    });
    expect([timeOf(app), app.said]).toEqual([expected, []]);
  });
});

it('is up to date when the guest comes back to the app, while the server hears nothing and the stored menus keep their key', async () => {
  const { get, server } = await start(OPEN_SHOP, '2025-05-07T11:40');
  const menus = () => get(OrderService).getOrderParams(false).order_time;
  const [before, calls] = [menus(), server.calls.length];
  setNow('2025-05-07T12:10');
  document.dispatchEvent(new Event('visibilitychange'));
  await settle();
  expect(get(OrderDateTimeStateService).date).toEqual(new Date('2025-05-07T12:45'));
  expect([menus(), server.calls.length]).toEqual([before, calls]);
});

it('keeps to the hours that the shop has now, from the moment they are known', async () => {
  const { get } = await start(OPEN_SHOP, '2025-05-07T11:40');
  get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_DELIVERY));
  const timeWith = (hours: ShopSettings) => {
    get(ShopSettingsStore).setData({ ...OPEN_SHOP, ...hours });
    return get(OrderDateTimeStateService).date;
  };
  expect(timeWith({ delivery_time_till: '12:00' })).toEqual(new Date('2025-05-08T00:30'));
  expect(timeWith({ delivery_time_from: '15:00' })).toEqual(new Date('2025-05-07T15:30'));
});
