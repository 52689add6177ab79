import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderDateTimeStateService } from '../params';
import type { ShopSettings } from '../settings';
import { toPickerValue } from '../times/order-time-picker';
import { OrderTypeStateService } from '../type-and-place';
import { OrderTimeModal } from './order-time-modal';

beforeEach(() => localStorage.clear());

const tomorrowAt = (hour: number) => {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1, hour);
};

/** `picked`: what the wheel closes with. */
async function open(shop: ShopSettings, picked?: Date) {
  const sheets = { DateWheelModal: () => picked && toPickerValue(picked) };
  const { get, said, opened } = await startOrderEngine({ shop: { ...OPEN_SHOP, ...shop }, sheets });
  get(OrderTypeStateService).setType(new OrderType(10));
  await settle();
  const fixture = TestBed.createComponent(OrderTimeModal);
  fixture.autoDetectChanges();
  await settle();
  const buttons = (): HTMLElement[] => [...fixture.nativeElement.querySelectorAll('app-order-time button')];
  const tap = async (name: string) => {
    buttons()
      .find(({ textContent }) => textContent!.includes(name))!
      .click();
    await settle();
  };
  return { said, sheets: opened, tap, buttons, time: get(OrderDateTimeStateService) };
}

it.each<ShopSettings['delivery_type']>(['time', ''])(
  'asks for the time at once when the nearest one will not do (mode "%s")',
  async (delivery_type) => {
    const { tap, time, said } = await open({ delivery_type }, tomorrowAt(15));
    await tap('Ко времени');
    expect([time.date, time.isNearestTime, said]).toEqual([tomorrowAt(15), false, []]);
    await tap('В ближайшее время');
    expect(time.isNearestTime).toBe(true);
  },
);

it('opens the wheel without a word although the nearest time on show has passed, and keeps it without a choice', async () => {
  const { tap, time, said, sheets } = await open({});
  vi.setSystemTime(Date.now() + 20 * 60_000);
  await tap('Ко времени');
  expect([sheets, said, time.isNearestTime]).toEqual([['DateWheelModal'], [], true]);
});

it('says so when nobody works at the chosen time, and keeps the nearest one', async () => {
  const { tap, time, said } = await open(
    { delivery_time_from: '10:00', delivery_time_till: '20:00' },
    tomorrowAt(4),
  );
  await tap('Ко времени');
  expect(time.isNearestTime).toBe(true);
  expect(said).toEqual([expect.stringContaining('Мы с радостью примем ваш заказ')]);
});

it('offers the delivery windows of the day', async () => {
  const at = (hour: number) => tomorrowAt(hour).getTime();
  const windows = [10, 12].map((hour) => ({
    id: hour,
    start_period: at(hour),
    end_period: at(hour + 2),
    is_active: true,
  }));
  const shop = { delivery_type: 'interval', interval_periods: JSON.stringify(windows) } as const;
  const { tap, buttons, time } = await open(shop, tomorrowAt(0));
  await tap('.20'); // the date
  expect(
    buttons()
      .slice(2)
      .map(({ textContent }) => textContent!.trim()),
  ).toEqual(['10:00 - 12:00', '12:00 - 14:00']);
  await tap('12:00 - 14:00');
  expect(time.intervalPeriod.id).toBe(12);
});

it('offers only the days for which the server has windows', async () => {
  vi.setSystemTime(new Date('2025-12-26T09:00'));
  const window = { id: 0, start: '10:00', end: '12:00' };
  let offered: string[] = [];
  const { get } = await startOrderEngine({
    shop: { ...OPEN_SHOP, delivery_type: 'interval' },
    replies: { 'delivery-intervals': { intervals: { '2025-12-26': [window], '2025-12-29': [window] } } },
    sheets: {
      DateWheelModal: ({ isDateEnabled }) => {
        const days = ['2025-12-26', '2025-12-27', '2025-12-28', '2025-12-29'];
        offered = days.filter(isDateEnabled as (day: string) => boolean);
      },
    },
  });
  get(OrderTypeStateService).setType(new OrderType(10));
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.oddrin;
  const sheet = await drawSheet(OrderTimeModal, {});
  await sheet.tap('26.12.2025');
  expect(offered).toEqual(['2025-12-26', '2025-12-29']);
  get(GlobalWindow).ORGANIZATION_ID = undefined;
});
