import type { IntervalPeriod } from '../../core/order-records';
import type { Weekday } from '../../core/server';
import { toDate } from '../moments/moments';
import { WEEKDAYS } from '../moments/weekday-numbers';
import type { FullDeliveryTime } from '../settings/working-time-schedule';
import { computeOrderTime, type OrderTimeRules } from './compute-order-time';
import { nearestIntervalStart, remoteDays } from './delivery-intervals';
import { canOrderFor } from './order-hours';
import { toPickerValue } from './order-time-picker';

const at = (text: string) => new Date(text.replace(' ', 'T'));
const text = (date: Date | null) =>
  date &&
  `${new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, 16).replace('T', ' ')}`;

/** Every day from one time of day to another, less the days off. */
function open(from: string, till: string, ...daysOff: Weekday[]): FullDeliveryTime {
  const hours = { delivery_time_from: `${from}:00`, delivery_time_till: `${till}:59` };
  return Object.fromEntries(WEEKDAYS.map((day) => [day, daysOff.includes(day) ? null : hours]));
}

const rules = (given: Partial<OrderTimeRules>): OrderTimeRules => ({
  schedule: open('10:00', '22:00'),
  isInterval: false,
  wait: 30,
  step: 15,
  openingMargin: -30,
  closingMargin: 30,
  addDays: 366,
  activePeriods: [],
  ...given,
});
const intervalRules = (given: Partial<OrderTimeRules>) =>
  rules({ isInterval: true, wait: 0, step: 0, openingMargin: 0, closingMargin: 0, ...given });

// 2025-05-07 is a Wednesday, 2028-02-29 a Tuesday.
describe.each([
  ['Europe/Kaliningrad', 2],
  ['Europe/Moscow', 3],
  ['Asia/Vladivostok', 10],
])('the order time in %s', (zone, hours) => {
  const deviceZone = process.env['TZ'];
  beforeAll(() => {
    process.env['TZ'] = zone;
    expect(new Date().getTimezoneOffset()).toBe(-hours * 60);
  });
  afterAll(() => {
    if (deviceZone === undefined) delete process.env['TZ'];
    else process.env['TZ'] = deviceZone;
  });

  it.each<[string, string, string | null, Partial<OrderTimeRules>?]>([
    ['before the opening, the opening', '2025-05-07 08:00', '2025-05-07 10:00'],
    ['before the opening, a long wait counts from it', '2025-05-07 08:00', '2025-05-07 10:30', { wait: 60 }],
    ['while open, after the wait, up to the step', '2025-05-07 12:20', '2025-05-07 13:00'],
    ['while open, on the step already', '2025-05-07 12:15', '2025-05-07 12:45'],
    ['the last order of the day', '2025-05-07 21:00', '2025-05-07 21:30'],
    ['after the last order, the next opening', '2025-05-07 21:01', '2025-05-08 10:00'],
    ['just before midnight', '2025-05-07 23:50', '2025-05-08 10:00'],
    ['just after midnight', '2025-05-08 00:10', '2025-05-08 10:00'],
    ['into 29 February', '2028-02-28 21:45', '2028-02-29 10:00'],
    ['out of 29 February', '2028-02-29 21:45', '2028-03-01 10:00'],
    ['over a day off', '2025-05-07 23:50', '2025-05-09 10:00', { schedule: open('10:00', '22:00', 'thu') }],
    ['on a day off', '2025-05-07 12:00', '2025-05-08 10:00', { schedule: open('10:00', '22:00', 'wed') }],
    [
      'open past midnight, in the evening',
      '2025-05-07 23:50',
      '2025-05-08 00:30',
      { schedule: open('18:00', '04:00') },
    ],
    [
      'open past midnight, in the night',
      '2025-05-08 01:00',
      '2025-05-08 01:30',
      { schedule: open('18:00', '04:00') },
    ],
    ['open until midnight', '2025-05-07 23:00', '2025-05-07 23:30', { schedule: open('10:00', '00:00') }],
    [
      'open all day, a wait shorter than the margin',
      '2025-05-07 12:00',
      '2025-05-07 12:15',
      { schedule: open('--', '--'), wait: 15 },
    ],
    [
      'a step that passes the closing, the next opening',
      '2025-05-07 21:05',
      '2025-05-08 10:00',
      { schedule: open('10:00', '21:55'), closingMargin: 20, step: 30 },
    ],
    [
      'a step that leads into a day off, the opening after it',
      '2025-05-07 23:20',
      '2025-05-09 10:00',
      { schedule: open('10:00', '23:59', 'thu'), closingMargin: 0 },
    ],
    ['no day open', '2025-05-07 12:00', null, { schedule: open('10:00', '22:00', ...WEEKDAYS) }],
  ])('is, asked for as soon as possible: %s', (_case, now, expected, given = {}) => {
    const result = computeOrderTime(rules(given), null, at(now));
    expect(text(result.date)).toBe(expected);
    expect(result.isNearestTime).toBe(expected !== null);
    if (expected) expect(result.minDate! <= result.date!).toBe(true);
  });

  it.each<[string, string, string, boolean]>([
    ['goes up to the step', '2025-05-07 12:50', '2025-05-07 13:00', false],
    ['stays when it lies on the step', '2025-05-14 12:45', '2025-05-14 12:45', false],
    ['is the nearest time when it equals it', '2025-05-07 08:30', '2025-05-07 08:30', true],
    ['becomes the nearest time when it is too early', '2025-05-07 08:10', '2025-05-07 08:30', true],
    ['becomes the nearest time when the day is over then', '2025-05-09 23:00', '2025-05-07 08:30', true],
    ['becomes the nearest time when the day is off', '2025-05-11 12:00', '2025-05-07 08:30', true],
  ])('that the buyer chose %s', (_case, chosen, expected, isNearest) => {
    const schedule = open('07:00', '22:00', 'sun');
    const wish = { date: at(chosen), intervalPeriod: {} };
    const result = computeOrderTime(rules({ schedule }), wish, at('2025-05-07 08:00'));
    expect([text(result.date), result.isNearestTime]).toEqual([expected, isNearest]);
  });

  it.each<[string, string, string, Partial<OrderTimeRules>?]>([
    ['in the coming night', '2025-05-07 14:00', '2025-05-08 01:30'],
    ['in the night that has begun', '2025-05-08 00:20', '2025-05-08 01:30'],
    ['in the night after the next opening', '2025-05-08 03:00', '2025-05-09 01:30'],
    ['some nights later', '2025-05-07 14:00', '2025-05-10 01:30', { addDays: 2 }],
    [
      'tomorrow when no step is left today',
      '2025-05-07 21:05',
      '2025-05-08 21:35',
      { schedule: open('10:00', '21:55'), closingMargin: 20, step: 30 },
    ],
  ])('ends %s', (_case, now, latest, given = {}) => {
    const shop = rules({ schedule: open('10:00', '02:00'), addDays: 0, ...given });
    expect(text(computeOrderTime(shop, null, at(now)).maxDate)).toBe(latest);
  });

  const periods: IntervalPeriod[] = [
    { id: 1, start_period: '2020-01-01 10:00', end_period: '2020-01-01 14:00', next_period: 2, next_day: 0 },
    { id: 2, start_period: '2020-01-01 14:00', end_period: '2020-01-01 18:00', next_period: 3, next_day: 0 },
    { id: 3, start_period: '2020-01-01 18:00', end_period: '2020-01-01 22:00', next_period: 1, next_day: 1 },
  ];

  it.each<[string, string, string | null, number[], Partial<OrderTimeRules>?]>([
    ['the windows that can still be reached', '2025-05-07 11:00', '2025-05-07', [2, 3]],
    ['the next day when the last one runs', '2025-05-07 19:00', '2025-05-08', [1, 2, 3]],
    ['the next day once all are over', '2025-05-07 23:30', '2025-05-08', [1, 2, 3]],
    ['the same windows after midnight', '2025-05-08 00:30', '2025-05-08', [1, 2, 3]],
    [
      'the afternoon during a break',
      '2025-05-07 15:00',
      '2025-05-07',
      [3],
      { activePeriods: [{ ...periods[0], next_period: 3 }, periods[2]] },
    ],
    [
      'the next working day',
      '2025-05-07 19:00',
      '2025-05-09',
      [1, 2, 3],
      { schedule: open('10:00', '22:00', 'thu') },
    ],
    ['from 29 February on', '2028-02-29 19:00', '2028-03-01', [1, 2, 3]],
    ['nothing past the last allowed date', '2025-05-07 19:00', null, [], { addDays: 0 }],
    [
      'no further day for a closing after midnight',
      '2025-05-07 19:00',
      null,
      [],
      { addDays: 0, schedule: open('10:00', '02:00') },
    ],
    ['nothing when the shop has no window', '2025-05-07 11:00', null, [], { activePeriods: [] }],
  ])('offers, for delivery in intervals, %s', (_case, now, day, offered, given = {}) => {
    const shop = intervalRules({ activePeriods: periods, ...given });
    const result = computeOrderTime(shop, null, at(now));
    expect(text(result.date)?.slice(0, 10) ?? null).toBe(day);
    expect(result.intervalPeriods.map(({ id }) => id)).toEqual(offered);
    expect(result.intervalPeriod.id).toBe(offered[0]);
    expect(result.isNearestTime).toBe(false);
  });

  it('never offers yesterday, also where a window can be ordered while it runs', () => {
    const allDay = [{ ...periods[0], next_period: 1 }];
    const nearest = nearestIntervalStart(allDay, at('2025-05-07 08:00'));
    expect(text(nearest ?? null)).toBe('2025-05-07 10:00');
  });

  it('keeps the chosen window only while it is offered, and the chosen day whatever its time of day', () => {
    const now = at('2025-05-07 11:00');
    const shop = intervalRules({ activePeriods: periods });
    const choose = (day: string, intervalPeriod: IntervalPeriod) =>
      computeOrderTime(shop, { date: at(day), intervalPeriod }, now);
    expect(choose('2025-05-07 11:00', periods[2]).intervalPeriod.id).toBe(3);
    expect(choose('2025-05-07 11:00', periods[0]).intervalPeriod.id).toBe(2);
    expect(text(choose('2025-05-09 23:30', periods[0]).date)).toBe('2025-05-09 10:00');
  });

  it("takes the server's windows by day of the month, with the first one of a newly chosen day", () => {
    const window = (id: string) => ({ id, start: '10:00', end: '12:00' });
    const days = remoteDays({
      '2025-05-08': [window('1'), window('2')],
      '2025-05-09': [window('1')],
      '2025-06-08': [window('5')],
    });
    const now = at('2025-05-07 12:00');
    const shop = intervalRules({ remoteDays: days });
    const first = computeOrderTime(shop, null, now);
    expect([text(first.minDate), text(first.maxDate)]).toEqual(['2025-05-08 10:00', '2025-06-08 10:00']);
    expect(first.intervalPeriods.map(({ id }) => id)).toEqual(['1', '2', '5']);

    const again = { date: first.date!, intervalPeriod: first.intervalPeriods[1] };
    expect(computeOrderTime(shop, again, now).intervalPeriod).toEqual(first.intervalPeriods[1]);
    const nextDay = computeOrderTime(
      shop,
      { ...again, date: at('2025-05-09 10:00'), intervalPeriod: first.intervalPeriods[0] },
      now,
    );
    expect(text(new Date(nextDay.intervalPeriod.start_period!))).toBe('2025-05-09 10:00');

    const dayWithout = computeOrderTime(shop, { date: at('2025-05-20 10:00'), intervalPeriod: {} }, now);
    expect([text(dayWithout.date), dayWithout.intervalPeriods.length]).toEqual(['2025-06-08 10:00', 3]);

    expect(
      computeOrderTime(intervalRules({ remoteDays: remoteDays({ '2025-05-08': [] }) }), null, now).date,
    ).toBeNull();
  });

  it('gives two days of notice where only a day is picked, then the first day on offer', () => {
    const shop = intervalRules({ dayOnly: [1], schedule: open('00:00', '23:59') });
    const now = at('2025-05-07 12:00');
    expect(text(computeOrderTime(shop, null, now).date)).toBe('2025-05-12 12:00');
    const later = { date: at('2025-05-19 09:00'), intervalPeriod: {} };
    expect(text(computeOrderTime(shop, later, now).date)).toBe('2025-05-19 09:00');
  });

  it('reads what the date picker shows and gives back', () => {
    const date = at('2028-02-29 00:05');
    expect(toPickerValue(date)).toBe('2028-02-29T00:05:00.000');
    expect(toDate(toPickerValue(date))).toEqual(date);
    expect(text(toDate('2028-02-29'))).toBe('2028-02-29 00:00');
  });

  it('takes orders in the breaks of a day, never outside its ends', () => {
    const part = (from: string, till: string) => ({ delivery_time_from: from, delivery_time_till: till });
    const wed = {
      ...part('10:00:00', '22:00:59'),
      delivery_time_parts: [part('10:00:00', '14:00:59'), part('16:00:00', '22:00:59')],
    };
    const now = at('2025-05-07 12:00');
    const can = (chosen: string) => canOrderFor(rules({ schedule: { wed } }), at(chosen), now);
    expect([can('2025-05-14 15:00'), can('2025-05-14 22:30'), can('2025-05-15 15:00')]).toEqual([
      true,
      false,
      false,
    ]);
  });
});

it('offers every hour, and the minutes of the step', () => {
  const now = at('2025-05-07 12:00');
  const { hoursOptions, minutesOptions } = computeOrderTime(rules({}), null, now);
  expect([hoursOptions.slice(0, 6), hoursOptions.length, minutesOptions]).toEqual([
    '00,01,',
    71,
    '00,15,30,45',
  ]);
  expect(computeOrderTime(rules({ step: 0 }), null, now).minutesOptions.length).toBe(179);
});
