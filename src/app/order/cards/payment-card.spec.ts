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

it('proposes a payment type until the guest chooses: the last used one, else the second on offer', async () => {
  const { get } = await startOrderEngine();
  const store = get(CartStore);
  get(OrderTypeStateService).setType(takeAway);
  expect(store.paymentType).toBe('200');
  get(OrderParamsPaymentsStateService).setNewPaymentType(takeAway, '100');
  expect(store.paymentType).toBe('100');
  get(OrderParamsPaymentsStateService).setNewPaymentType(takeAway, '300'); // no longer offered
  expect(store.paymentType).toBe('200');
  get(CartStateService).setPaymentType('300');
  expect(store.paymentType).toBe('300');
});

describe('after a restart', () => {
  it.each<[string, (app: App) => void, (string | undefined)[]]>([
    ['nothing', () => undefined, ['200', 'mir']],
    ['cash', ({ get }) => get(CartStateService).setPaymentType('100'), ['100', undefined]],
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

it('asks for no more bonuses than the guest was shown', async () => {
  const { get, cart } = await startOrderEngine({
    shop: { ...OPEN_SHOP, allow_change_write_off_bonus_amount: true },
  });
  get(CartStateService).setWriteOffBonus(432);
  get(CartStateService).setCalcedCart({ writeOffBonus: 168 });
  cart.add({ product: product('tea') });
  expect(get(OrderRequest).build(cart.getCart()!).write_off_bonus).toBe(168);
});
