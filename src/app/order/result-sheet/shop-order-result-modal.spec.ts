import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { holdClock } from '../../../testing';
import { startOrderEngine } from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import type { PlacedOrder } from './placed-order';
import { ShopOrderResultModal } from './shop-order-result-modal';

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

const shipping_date = new Date('2025-03-05T10:30');
const interval_period = { start_period: '2025-03-05 10:00:00', end_period: '2025-03-05 12:00:00' };

function show(code: number, result: Partial<PlacedOrder>, table?: string) {
  const fixture = TestBed.createComponent(ShopOrderResultModal);
  fixture.componentRef.setInput('orderType', new OrderType(code));
  fixture.componentRef.setInput('result', { success: true, order_id: '1', ...result });
  fixture.componentRef.setInput('table', table);
  fixture.detectChanges();
  const texts = [...fixture.nativeElement.querySelectorAll('dl > div, .notice')].map((row: Element) =>
    [...row.children]
      .map(({ textContent }) => textContent!.replace(/\s+/g, ' ').trim())
      .join(' ')
      .trim(),
  );
  return { texts, fixture };
}

it.each<[string, number, Partial<PlacedOrder>, string[]]>([
  [
    'numbers, the time, and last what is to pay',
    10,
    {
      order_code: 'A-1',
      external_order_code: '77',
      payment_amount: 959,
      discount_korvala: 83,
      write_off_bonus: 300,
      shipping_date,
    },
    [
      'Номер заказа: 77',
      'Дата доставки: 05.03.2025 10:30',
      'Скидка: -83 ₽',
      'Списано бонусов: -300 Б',
      'Итого к оплате: 959 ₽',
    ],
  ],
  [
    'a delivery window, and no sums of nothing',
    20,
    { order_code: 'A-1', payment_amount: 0, discount_korvala: 0, interval_period },
    ['Номер заказа: A-1', 'Дата самовывоза: 05.03.2025 10:00 - 12:00'],
  ],
  ['sums without a number', 10, { payment_amount: 959 }, ['Итого к оплате: 959 ₽']],
  ['what is paid at the bank', 10, { payment_amount: 959, continue_payment: true }, ['Оплачено: 959 ₽']],
  ['what a saved card has paid', 10, { payment_amount: 959, card_id: 'mir' }, ['Оплачено: 959 ₽']],
  ['an error alone', 10, { error: 'Кафе <b>закрыто</b>', order_code: 'A-1' }, ['Кафе закрыто']],
])('shows %s', async (_case, code, result, expected) => {
  await startOrderEngine();
  expect(show(code, result).texts).toEqual(expected);
});

it.each([
  ['names no time while the café is open', '2025-03-05T10:10', []],
  ['says when the café opens', '2025-03-04T23:10', ['Дата самовывоза: 05.03.2025 10:30']],
])('for the take-away of one brand %s', async (_case, now, expected) => {
  vi.setSystemTime(new Date(now));
  const { get } = await startOrderEngine();
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
  expect(show(20, { order_code: 'A-1', shipping_date }).texts).toEqual(['Номер заказа: A-1', ...expected]);
});

it('at a table brings the order to it, and then leads back to the menu while more may be added', async () => {
  const { get, went } = await startOrderEngine();
  const state = get(OrderStateService);
  state.setOrderId('1');
  state.setIsAddOrderAllow(true);
  const { texts, fixture } = show(50, { order_code: 'A-1', shipping_date }, 'У окна');
  expect(texts).toEqual(['Номер стола: У окна', 'Номер заказа: A-1']);
  expect(fixture.nativeElement.textContent).toContain('Мы принесем Ваш заказ к столу');
  fixture.destroy();
  expect(went).toEqual(['shop']);
});

it('leads to the main page after any other order', async () => {
  const { went } = await startOrderEngine();
  show(10, { order_code: 'A-1' }).fixture.destroy();
  expect(went).toEqual(['main']);
});

it('takes no tap at first: the second tap of two on the order button would close it unread; later it does', async () => {
  await startOrderEngine();
  const clock = holdClock('2025-12-26T12:00');
  const close: HTMLButtonElement = show(10, { order_code: 'A-1' }).fixture.nativeElement.querySelector(
    'button.main',
  );
  const heard = vi.fn();
  close.addEventListener('click', heard);
  const taps: number[] = [];
  for (let tap = 1; tap <= 2; tap++) {
    await clock.pass(400);
    // Away from the taps of other files: the kit, which some of them have started, compares the places.
    close.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true, clientX: 300 }));
    taps.push(heard.mock.calls.length);
  }
  expect(taps).toEqual([0, 1]);
});
