import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import {
  leaveApp,
  OPEN_SALE_POINT,
  OPEN_SHOP,
  product,
  restart,
  savedCart,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { CartTabs } from '../cart/cart-tabs';
import { plusDays } from '../moments/moments';
import type { DeliveryPaymentGroup, ShopSettings } from '../settings';
import type { ShopCartService } from '../shop-cart';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import {
  CartStateService,
  CartStore,
  OrderCartStateService,
  OrderDateTimeStateService,
  OrderParamsPaymentsStateService,
  OrderParamsUserInfoStateService,
} from '.';

const typeOf = (code: number) => new OrderType(code, '');

beforeEach(() => localStorage.clear());

it.each<[string, number | null, string | null, string | null, boolean, string | null]>([
  ['without a type', null, 'home', 'centre', true, null],
  ['delivery without an address', 10, null, null, true, null],
  ['delivery that no sale point serves yet', 10, 'home', null, false, null],
  ['delivery', 10, 'home', null, false, 'far'],
  ['take-away without a sale point', 20, 'home', null, true, null],
  ['pre-order', 30, null, 'centre', false, 'centre'],
  ['at a table', 50, null, null, false, null],
])('knows the place of an order: %s', async (_case, code, address, salePoint, isEmpty, servedBy) => {
  const { get } = await startOrderEngine();
  if (code) get(OrderTypeStateService).setType(typeOf(code));
  const place = get(OrderSalePointStateService);
  place.setDeliveryAddressId(address);
  place.setDeliverySalePointId(servedBy);
  if (salePoint) place.setOrderSalePoint(OPEN_SALE_POINT);
  expect([get(CartStore).isAddressEmpty, get(CartStore).addressPointId]).toEqual([isEmpty, servedBy]);
});

describe('the types on offer', () => {
  const names = {
    payment_types_data: { 100: { name: 'Наличными' }, 200: { name: 'Картой' }, 300: { name: 'Курьеру' } },
  };
  const groups: DeliveryPaymentGroup[] = [
    { delivery: true, sale_point_ids: ['far'], condition: { delivery: { cash: true } } },
    {
      takeaway: true,
      in_institution: true,
      sale_point_ids: ['centre'],
      condition: { takeaway: { card_online: true, card_offline: true }, in_institution: { cash: true } },
    },
  ];
  const byGroups: ShopSettings = {
    ...OPEN_SHOP,
    is_individual_delivery_payment: true,
    delivery_payment_groups: groups,
    order_and_payment_types_tree: { 10: names, 20: names, 50: names },
  };

  it('come from the shop, or from the group of the serving sale point', async () => {
    const { get } = await startOrderEngine({ shop: byGroups });
    const store = get(CartStore);
    expect(store.correctPaymentTypes).toEqual({});
    get(OrderTypeStateService).setType(typeOf(20));
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    expect(store.correctPaymentTypes).toEqual({ 200: 'Картой', 300: 'Курьеру' });
    expect(store.correctOrderTypes.map(({ name }) => name)).toEqual(['Доставка', 'Самовывоз']);
    expect([store.isDeliveryActualSalePoint('far'), store.isDeliveryActualSalePoint('centre')]).toEqual([
      true,
      false,
    ]);
    get(OrderStateService).setDeskNumber('7');
    expect(store.correctOrderTypes.map(({ name }) => name)).toEqual(['В заведении']);
    get(OrderStateService).setPhysicalSalePoint(OPEN_SALE_POINT);
    get(OrderSalePointStateService).clearOrderSalePoint();
    get(OrderTypeStateService).setType(typeOf(50));
    expect(store.correctPaymentTypes).toEqual({ 100: 'Наличными' });
  });

  it('have their names from another order type where the café has named none for this one', async () => {
    const shop = { ...OPEN_SHOP, payment_types: { 100: true, 300: true } };
    const { get } = await startOrderEngine({
      shop: { ...shop, order_and_payment_types_tree: { 10: names, 20: { payment_types_data: {} } } },
    });
    get(OrderTypeStateService).setType(typeOf(20));
    expect(get(CartStore).correctPaymentTypes).toEqual({ 100: 'Наличными', 300: 'Курьеру' });
  });
});

it('clears the order at once and for good, but keeps who orders and, when asked to, the place', async () => {
  const { cart, get } = await startOrderEngine();
  const place = get(OrderSalePointStateService);
  const fill = () => {
    cart.add({ product: product('tea') });
    get(OrderTypeStateService).setType(typeOf(20));
    place.setOrderSalePoint(OPEN_SALE_POINT);
    place.setDeliveryAddressId('home');
    place.setBrandId('pizza');
    get(CartStateService).setPromocode('МЯТА');
    get(OrderParamsUserInfoStateService).setName('Анна');
    get(OrderParamsUserInfoStateService).setPersons(3);
  };
  const left = () => [
    get(OrderCartStateService).count,
    get(CartStateService).promocode,
    get(OrderParamsUserInfoStateService).getPersons(),
    get(OrderParamsUserInfoStateService).getName(),
    place.brandId,
    place.deliveryAddressId,
    place.orderSalePoint?.id,
    get(OrderTypeStateService).type?.code,
  ];
  fill();
  get(CartStore).clear(true);
  expect(left()).toEqual([0, '', 1, 'Анна', null, 'home', 'centre', 20]);
  fill();
  get(CartStore).clear();
  expect(left()).toEqual([0, '', 1, 'Анна', null, null, undefined, undefined]);
  await leaveApp();
  expect(savedCart()).toMatch(/"products":{}.*Анна/);
});

describe('what was chosen for an order without dishes', () => {
  afterEach(() => void vi.useRealTimers());

  async function giveUp() {
    const { cart, get } = await startOrderEngine();
    cart.add({ product: product('tea') });
    get(OrderDateTimeStateService).setWish({ date: plusDays(new Date(), 2), intervalPeriod: {} });
    get(OrderParamsUserInfoStateService).setName('Анна');
    cart.remove({ product: product('tea') });
    await leaveApp();
  }
  const wait = (hours: number) =>
    void vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + hours * 60 * 60_000 });

  it.each([
    [1, { intervalPeriod: {} }],
    [12, null],
  ])('after %i hours the app still has, or begins afresh: %j', async (hours, timeWish) => {
    await giveUp();
    wait(hours);
    await TestBed.inject(CartTabs).catchUp(); // the guest comes back to the app, which was kept in memory
    const params = { timeWish, name: 'Анна' };
    expect(TestBed.inject(CartStore).cartParams).toMatchObject(params);
    vi.useRealTimers();
    localStorage.clear();
    TestBed.resetTestingModule();
    await giveUp();
    wait(hours);
    TestBed.resetTestingModule();
    expect((await startOrderEngine()).get(CartStore).cartParams).toMatchObject(params);
  });

  it('stays as it is stored: a start of the app is no news for the other tabs of a browser', async () => {
    await giveUp();
    const storedAfterStart = async () => {
      await restart();
      await leaveApp();
      return savedCart();
    };
    expect(await storedAfterStart()).toBe(await storedAfterStart());
  });
});

it.each([
  ['the buyer keeps their name', '79000000000', 'Анна', 'Анна'],
  ['the buyer keeps their other number', '79161234567', 'Анна', 'Анна'],
  ['the buyer takes the place of somebody else', '79161234567', 'Зоя', ''],
  ['a buyer without a number does so, too', '79161234567', 'Зоя', '', ''],
  ['a buyer without a number keeps the one that they have typed', '79161234567', 'Анна', 'Анна', ''],
])('after an order, %s', async (_case, phone, who, name, buyer_phone = '79000000000') => {
  const { get } = await startOrderEngine();
  const person = get(OrderParamsUserInfoStateService);
  person.setUnfilledVariables({ name: 'Анна', phone: buyer_phone });
  person.setName(who);
  person.setPhone(phone);
  get(CartStore).clear(true);
  expect([person.getName(), person.getPhone()]).toEqual([name, name && phone]);
});

it.each<[string, (cart: ShopCartService) => void]>([
  ['the dishes are taken out one by one', (cart) => cart.remove({ product: product('tea') })],
  ['another order is repeated', (cart) => cart.clearProducts()],
  ['the guest sits down at a table', () => TestBed.inject(CartStore).clear()],
])(
  'somebody else’s order leaves the next one to the buyer when %s, also after a start',
  async (_case, begin) => {
    const buyer = { name: 'Анна', surname: 'Ветрова', phone: '79000000000' };
    const first = await startOrderEngine();
    first.cart.add({ product: product('tea') });
    const other = { name: 'Зоя', surname: '', middleName: '', phone: '79161234567' };
    first.get(OrderParamsUserInfoStateService).setBuyer(buyer);
    first.get(OrderParamsUserInfoStateService).setCustomer(other);

    const { cart, get } = await restart();
    const person = get(OrderParamsUserInfoStateService);
    person.setUnfilledVariables(buyer);
    expect(person.getFullName()).toBe('Зоя');
    begin(cart);
    person.setUnfilledVariables(buyer);
    expect([person.getFullName(), person.getPhone()]).toEqual(['Ветрова Анна', buyer.phone]);
  },
);

it('keeps the brand of a filled cart unless forced', async () => {
  const { cart, get } = await startOrderEngine();
  const place = get(OrderSalePointStateService);
  get(CartStore).setBrandId('pizza');
  cart.add({ product: product('tea') });
  get(CartStore).setBrandId(null);
  expect(place.brandId).toBe('pizza');
  get(CartStore).setBrandId(null, true);
  expect(place.brandId).toBeNull();
});

it('prints names and phone, and remembers the payment of each order type', async () => {
  const { get } = await startOrderEngine({
    shop: { ...OPEN_SHOP, customer_surname_is_active: true, customer_surname_is_required: true },
  });
  const person = get(OrderParamsUserInfoStateService);
  person.setName('Иван');
  person.setPhone('79161234567');
  expect([person.getFullName(), person.getFormattedPhone(), person.checkValidFullName()]).toEqual([
    'Иван',
    '+7 (916) 123-45-67',
    false,
  ]);
  person.setPhone('7916123456');
  expect(person.getFormattedPhone()).toBe('7916123456');

  const payments = get(OrderParamsPaymentsStateService);
  payments.setNewPaymentType(typeOf(10), '100');
  payments.setNewPaymentType(typeOf(10), '200');
  expect([payments.getLastUsedPaymentType(10), payments.getLastUsedPaymentType(20)]).toEqual(['200', null]);
});

it('sends the chosen window with its day for delivery in intervals', async () => {
  const windows = [
    {
      id: 1,
      start_period: '2020-01-01 00:00',
      end_period: '2020-01-01 23:59',
      is_active: true,
      next_period: 1,
      next_day: 1,
    },
  ];
  const shop: ShopSettings = {
    ...OPEN_SHOP,
    delivery_type: 'interval',
    interval_periods: JSON.stringify(windows),
  };
  const { get, server } = await startOrderEngine({ shop });
  get(OrderTypeStateService).setType(typeOf(20));
  get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  await settle();
  const { date, intervalPeriod, isNearestTime } = get(OrderDateTimeStateService);
  expect([intervalPeriod.id, isNearestTime]).toEqual([1, false]);
  const sent = server.calls.filter(({ endpoint }) => endpoint === 'set-state').at(-1)?.body;
  const { start_period, end_period } = windows[0];
  expect(sent).toMatchObject({
    items: {
      delivery_date: null,
      delivery_interval: { id: 1, start_period, end_period, actual_day: date?.getTime() },
    },
  });
});

it('offers the delivery windows that were asked for last, whichever answer comes last', async () => {
  const answers: ((reply: object) => void)[] = [];
  const { get } = await startOrderEngine({
    shop: { ...OPEN_SHOP, delivery_type: 'interval' },
    replies: { 'delivery-intervals': () => new Promise<object>((answer) => answers.push(answer)) },
  });
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.oddrin;
  get(OrderTypeStateService).setType(typeOf(10));
  await settle(); // the new schedule has asked for them too
  answers.length = 0;
  const [earlier, later] = [get(CartStore).updateOrderTime(), get(CartStore).updateOrderTime()];
  await vi.waitFor(() => expect(answers.length).toBe(2));
  const windowsOf = (day: string) => ({ intervals: { [day]: [{ id: day, start: '10:00', end: '12:00' }] } });
  answers[1](windowsOf('2030-01-02'));
  await later;
  answers[0](windowsOf('2030-01-01'));
  await earlier;
  expect(get(OrderDateTimeStateService).intervalPeriod.id).toBe('2030-01-02');
  get(GlobalWindow).ORGANIZATION_ID = undefined;
});
