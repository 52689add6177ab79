import { holdClock } from '../../../testing';
import { SheetSchedule } from './sheet-schedule';

const CAFE = { delayType: 'today', timeFrom: '10:00', timeTill: '20:00', timeStep: 15 };
type Settings = Partial<ConstructorParameters<typeof SheetSchedule>[0]>;

function openAt(now: string, settings: Settings = {}) {
  const clock = holdClock(`2025-12-31T${now}`);
  const schedule = new SheetSchedule({ ...CAFE, ...settings });
  return { clock, schedule, slot: () => `${schedule.date()} ${schedule.time()}` };
}

describe('the times of the sign-up sheet', () => {
  it.each<[string, string, Settings?]>([
    ['07:00', '2025-12-31 10:00'],
    ['09:20', '2025-12-31 10:30'],
    ['09:50', '2025-12-31 10:00'],
    ['10:00', '2025-12-31 10:00'],
    ['10:50', '2025-12-31 11:00'],
    ['12:20', '2025-12-31 13:30'],
    ['12:50', '2025-12-31 14:00'],
    ['18:50', '2026-01-01 10:00'],
    ['19:10', '2026-01-01 10:00'],
    ['15:20', '2026-01-01 16:30', { delayType: 'next_day' }],
    ['12:07', '2025-12-31 13:15', { timeStep: null }],
  ])('at %s proposes %s', (now, expected, settings) => {
    expect(openAt(now, settings).slot()).toBe(expected);
  });

  it.each<[Settings, string, string]>([
    [{ timeFrom: '10:30', timeTill: '13:00', timeStep: 25 }, '10,11,12', '0,25,50'],
    [{ timeFrom: '22:00', timeTill: '02:00', timeStep: 90 }, '22,23,0,1', '0'],
    [{ timeFrom: '09:00', timeTill: '09:00', timeStep: 0 }, [...Array(24).keys()].join(), ''],
    [{ timeFrom: null, timeStep: -5 }, [...Array(24).keys()].join(), ''],
  ])('offers the hours and minutes of %o', (settings, hours, minutes) => {
    const { schedule } = openAt('08:00', settings);
    expect([schedule.hoursOptions.join(), schedule.minutesOptions.join()]).toEqual([hours, minutes]);
  });

  it('frees the time on a later date, and counts from now on coming back', () => {
    const { clock, schedule, slot } = openAt('12:20');
    schedule.onDateChange('2026-01-05');
    expect([slot(), schedule.minTime()]).toEqual(['2026-01-05 13:30', undefined]);

    clock.setNow('2025-12-31T14:00');
    schedule.onDateChange('2025-12-31');
    expect([slot(), schedule.minTime()]).toEqual(['2025-12-31 15:00', '15:00']);
  });

  it('moves on by one day only, however often a late guest comes back to the first date', () => {
    const { clock, schedule, slot } = openAt('23:40');
    schedule.onDateChange('2026-01-01');
    schedule.reset();
    expect(slot()).toBe('2026-01-01 10:00');

    clock.setNow('2026-01-01T00:05');
    schedule.onDateChange('2026-01-01');
    expect([slot(), schedule.minDate()]).toEqual(['2026-01-01 10:00', '2026-01-01']);
  });
});
