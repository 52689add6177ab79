import { TestBed } from '@angular/core/testing';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { CartStateService, OrderParamsPaymentsStateService } from '../params';
import { OrderTypeStateService } from '../type-and-place';
import { ShopPaymentTypeModal } from './shop-payment-type-modal';

beforeEach(() => localStorage.clear());

/** `cards`: what the list of saved cards closes with. */
async function open(cards: unknown, payment_types: Record<string, unknown> = { 100: {}, 200: {} }) {
  const names = { payment_types_data: { 100: { name: 'Наличными' }, 200: { name: 'Картой' } } };
  const tree = { order_and_payment_types_tree: { 20: names } };
  const shop = { ...OPEN_SHOP, ...tree, payment_types, allow_set_change: true };
  const sheets = { AcquiringCardListModal: () => cards };
  const { get, closed } = await startOrderEngine({ shop, sheets });
  get(OrderTypeStateService).setType(new OrderType(20));
  const fixture = TestBed.createComponent(ShopPaymentTypeModal);
  fixture.autoDetectChanges();
  const choose = async (name: string) => {
    const choices: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('[role=radio]')];
    choices.find(({ textContent }) => textContent!.includes(name))!.click();
    await settle();
  };
  const change = () => fixture.nativeElement.querySelector('input') as HTMLInputElement | null;
  return {
    closed,
    choose,
    change,
    cart: get(CartStateService),
    payments: get(OrderParamsPaymentsStateService),
  };
}

it.each([
  ['a card that was chosen', true, '200', [true]],
  ['a list of cards that was closed', undefined, '100', []],
  ['a list of cards that does not open', {}, '100', []],
])('after %s pays by %s', async (_case, result, code, expected) => {
  const { closed, choose, cart, payments } = await open(result);
  await choose('Наличными');
  await choose('Картой');
  expect([cart.paymentType, payments.getLastUsedPaymentType(20), closed]).toEqual([code, code, expected]);
});

it('takes a tap on the only payment type for no choice', async () => {
  const { choose, cart, payments } = await open(true, { 100: {} });
  await choose('Наличными');
  expect([cart.paymentType, payments.getLastUsedPaymentType(20)]).toEqual(['', null]);
});

it('asks for the banknote, up to ten digits, only when paid in cash', async () => {
  const { choose, change, cart } = await open(true);
  expect(change()).toBeNull();
  await choose('Наличными');
  for (const text of ['12345678901', '123456789012']) {
    change()!.value = text;
    change()!.dispatchEvent(new Event('input'));
    expect([cart.changeFrom, change()!.value]).toEqual(['1234567890', '1234567890']);
  }
});
