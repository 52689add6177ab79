/*
 * Runs the note against the real order engine with a fixed clock and a made-up café open from
 * 08:00 to 22:00. Each case sets the brand, the order type and the sale point, lets the engine
 * settle, and then compares the drawn text.
 */
import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { OrderReadyNoteComponent } from '.';

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

// 7 May 2025 is a Wednesday. At 07:00 the café opens later that day, at 23:00 it has closed and
// Thursday's opening counts, and without workdays there is no note at all.
it.each([
  ['10:00', ['wed', 'thu'], 'Заказ будет готов через 10 минут'],
  ['07:00', ['wed', 'thu'], 'Дата и время самовывоза: 07.05.2025 в 08:00'],
  ['23:00', ['wed', 'thu'], 'Дата и время самовывоза: 08.05.2025 в 08:00'],
  ['10:00', [], ''],
])('at %s in a café that works on %s reads "%s"', async (now, workdays, expected) => {
  // Has no zone, so it is read as local time, like the opening hours.
  vi.setSystemTime(new Date(`2025-05-07T${now}`));
  const days = (time: string) => Object.fromEntries(workdays.map((day) => [day, time]));
  const order_time = {
    in_work: days(''),
    time_start_hours: days('08'),
    time_start_minutes: days('00'),
    time_end_hours: days('22'),
    time_end_minutes: days('00'),
  };
  const { get } = await startOrderEngine({ shop: OPEN_SHOP });
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
  get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
  get(OrderSalePointStateService).setOrderSalePoint({ id: 'centre', name: 'На Баумана', order_time });
  await settle();
  const fixture = TestBed.createComponent(OrderReadyNoteComponent);
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent.trim()).toBe(expected);
});
