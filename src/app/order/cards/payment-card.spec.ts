import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OPEN_SHOP, product, restart, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { CartStateService, CartStore, OrderParamsPaymentsStateService } from '../params';
import { OrderRequest } from '../placing/order-request';
import { OrderTypeStateService } from '../type-and-place';
import { AcquiringCardsStateService } from './acquiring-cards-state-service';

const takeAway = new OrderType(20);
const delivery = new OrderType(10);
const CARDS = 'acquiring-client-buyer-card-list';
const saved = [
  { id: 'visa', last_used_at: '2025-01-01 10:00:00' },
  { id: 'mir', last_used_at: '2025-02-01 10:00:00' },
];

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [AcquiringCardsStateService] });
});

type App = Pick<Awaited<ReturnType<typeof startOrderEngine>>, 'get' | 'cart' | 'server'>;

/** How an order would be paid, once a screen has loaded the saved cards. */
async function payment({ get, cart, server }: App, cards: object | number = { data: saved }) {
  server.replies[CARDS] = cards;
  cart.add({ product: product('tea') });
  get(OrderTypeStateService).setType(takeAway);
  await get(AcquiringCardsStateService)
    .fetchCards(true, get(DestroyRef))
    .catch(() => undefined);
  const { payment_type, card_id } = get(OrderRequest).build(cart.getCart()!);
  return [payment_type, card_id];
}

/** As the sheet of payment types does it. */
function choosePayment({ get }: Pick<App, 'get'>, type: OrderType, code: string): void {
  get(OrderParamsPaymentsStateService).setNewPaymentType(type, code);
  get(CartStateService).setPaymentType(code);
}

it('proposes the second payment type on offer until the guest chooses, and then the last one of each order type', async () => {
  const app = await startOrderEngine();
  const paymentFor = (type: OrderType) => {
    app.get(OrderTypeStateService).setType(type);
    return app.get(CartStore).paymentType;
  };
  expect(paymentFor(takeAway)).toBe('200');
  choosePayment(app, takeAway, '100');
  expect(paymentFor(delivery)).toBe('100');
  choosePayment(app, delivery, '200');
  expect([paymentFor(takeAway), paymentFor(delivery)]).toEqual(['100', '200']);
  choosePayment(app, takeAway, '300'); // not offered, so the screen asks for another
  expect(paymentFor(takeAway)).toBe('300');
});

it.each([
  ['tomorrow again as the guest has chosen', '200', ['200', 'mir']],
  ['tomorrow, too, where the guest has never had a choice', '', ['100', undefined]],
])('pays as nothing else can today, and %s', async (_case, chosen, expected) => {
  choosePayment(await startOrderEngine(), takeAway, chosen);
  const openWith = (payment_types: Record<string, unknown>, replies = {}) =>
    restart({ shop: { ...OPEN_SHOP, payment_types }, replies }, [AcquiringCardsStateService]);
  const today = await openWith({ 100: {} }, { 'shop-place-order': { order_id: '1' } });
  expect(await payment(today)).toEqual(['100', undefined]);
  expect(await today.cart.placeOrder(true)).toBe(true);
  expect(await payment(await openWith({ 100: {}, 200: {} }))).toEqual(expected);
});

describe('after a restart', () => {
  it.each<[string, (app: App) => void, (string | undefined)[]]>([
    ['nothing', () => undefined, ['200', 'mir']],
    ['cash', ({ get }) => get(CartStateService).setPaymentType('100'), ['100', undefined]],
    [
      'cash, and a card for a delivery',
      (app) => (choosePayment(app, takeAway, '100'), choosePayment(app, delivery, '200')),
      ['100', undefined],
    ],
    ['a card', ({ get }) => get(CartStore).setAcquiringCardId('visa'), ['200', 'visa']],
    ['another card', ({ get }) => get(CartStore).setAcquiringCardId(null), ['200', undefined]],
    ['a card that is gone', ({ get }) => get(CartStore).setAcquiringCardId('old'), ['200', undefined]],
  ])('who had chosen %s pays as before', async (_case, choose, expected) => {
    const before = await startOrderEngine();
    expect(await payment(before)).toEqual(['200', 'mir']);
    choose(before);
    const after = await restart({}, [AcquiringCardsStateService]);
    expect(await payment(after)).toEqual(expected);
  });
});

it('charges no card that the screen cannot name, and keeps the choice until the saved cards can be loaded', async () => {
  const app = await startOrderEngine();
  app.get(CartStore).setAcquiringCardId('visa');
  expect(await payment(app, 500)).toEqual(['200', undefined]);
  expect(await payment(app)).toEqual(['200', 'visa']);
});

it.each([
  [{ 100: {}, 200: {} }, '100'],
  [{ 200: {}, 300: {} }, '300'],
  [{ 200: {} }, '200'],
])(
  'at a table, where the waiter brings the bill, pays nothing online if %j allow it',
  async (types, type) => {
    const app = await startOrderEngine({
      shop: { ...OPEN_SHOP, payment_types: types, is_add_order_allow: true },
    });
    app.get(OrderStateService).setDeskNumber('7');
    app.get(CartStateService).setPaymentType('200');
    expect(await payment(app)).toEqual([type, undefined]);
  },
);

it('asks for change only where the order is paid in cash', async () => {
  const app = await startOrderEngine();
  app.get(OrderTypeStateService).setType(takeAway);
  app.get(CartStateService).setChangeFrom(5000);
  const changeFor = (code: string) => {
    choosePayment(app, takeAway, code);
    return app.get(OrderRequest).build({ products: {}, count: 0, sum: 0 }).changeFrom;
  };
  expect([changeFor('100'), changeFor('200')]).toEqual([5000, 0]);
});

it('asks for no more bonuses than the guest was shown', async () => {
  const { get, cart } = await startOrderEngine({
    shop: { ...OPEN_SHOP, allow_change_write_off_bonus_amount: true },
  });
  get(CartStateService).setWriteOffBonus(432);
  get(CartStateService).setCalcedCart({ writeOffBonus: 168 });
  cart.add({ product: product('tea') });
  expect(get(OrderRequest).build(cart.getCart()!).write_off_bonus).toBe(168);
});
