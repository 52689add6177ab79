import type { WorkingTimeSchedule } from '../../core/server';
import { describeDay, mergeSchedules, toFullDeliveryTime } from './working-time-schedule';

type Periods = string[] | string;

/** A Monday that is open in the given periods ("10:00-14:00"): a list, or a single one as text. */
function monday(periods: Periods, in_work: WorkingTimeSchedule['in_work'] = { mon: 1 }): WorkingTimeSchedule {
  const pick = (index: number) => {
    const parts = [periods].flat().map((period) => period.split(/[:-]/)[index]);
    return { mon: Array.isArray(periods) ? parts : parts[0] };
  };
  return {
    in_work,
    time_start_hours: pick(0),
    time_start_minutes: pick(1),
    time_end_hours: pick(2),
    time_end_minutes: pick(3),
  };
}

const labels = { open: 'Открыто', from: 'с', to: 'до' };

describe('the hours of a day', () => {
  it.each<[string, Periods, string, string, boolean]>([
    ['one period', '09:00-21:00', 'Открыто с 09:00 до 21:00', '09:00 - 21:00', false],
    [
      'periods that touch',
      ['10:00-14:00', '14:00-18:00'],
      'Открыто с 10:00 до 18:00',
      'с 10:00 - 18:00',
      false,
    ],
    [
      'three that touch',
      ['08:00-10:00', '10:00-12:00', '12:00-20:00'],
      'Открыто с 08:00 до 20:00',
      'с 08:00 - 20:00',
      false,
    ],
    [
      'periods around midnight',
      ['20:00-23:59', '00:00-02:00'],
      'Открыто с 20:00 до 02:00',
      'с 20:00 - 02:00',
      false,
    ],
    [
      'a break',
      ['10:00-14:00', '16:00-22:00'],
      'Открыто с 10:00 до 14:00, с 16:00 до 22:00',
      'с 10:00 - 14:00, с 16:00 - 22:00',
      false,
    ],
  ])('read, for %s', (_case, periods, period, shortPeriod, is_all_day) => {
    expect(describeDay(JSON.stringify(monday(periods)), 'mon', labels)).toEqual({
      period,
      shortPeriod,
      is_all_day,
      working_today: true,
      available_hours: false,
    });
  });

  it('are all day when a time is not set, and none on a day off or without a schedule', () => {
    const unset = { ...monday('09:00-21:00'), time_start_hours: { mon: '--' } };
    expect(describeDay(unset, 'mon', labels).is_all_day).toBe(true);
    expect(describeDay(monday('09:00-21:00', {}), 'mon', labels).working_today).toBe(false);
    expect(describeDay('{broken', 'mon', labels).working_today).toBe(false);
  });
});

describe('the hours in which a day takes orders', () => {
  const windowOf = (schedule: WorkingTimeSchedule) => {
    const day = toFullDeliveryTime(schedule, ['mon']).mon;
    return day && `${day.delivery_time_from}-${day.delivery_time_till}`;
  };

  it('go from the first opening to the last closing; what is not set is open', () => {
    expect(windowOf(monday('10:00-22:00'))).toBe('10:00:00-22:00:59');
    expect(windowOf(monday(['10:00-14:00', '16:00-22:00']))).toBe('10:00:00-22:00:59');
    expect(windowOf({ in_work: { mon: 1 } })).toBe('00:00:00-23:59:59');
    const lateUnset = {
      ...monday(['10:00-14:00', '16:00-22:00']),
      time_end_hours: { mon: ['14', '--'] },
      time_end_minutes: { mon: ['00', '--'] },
    };
    expect(windowOf(lateUnset)).toBe('10:00:00-23:59:59');
    expect(windowOf(monday('10:00-22:00', {}))).toBeNull();
  });

  it('take in the further periods only when they come as lists', () => {
    const merged = mergeSchedules(JSON.stringify(monday('10:00-14:00')), monday(['16:00-22:00']));
    expect(merged?.time_end_hours).toEqual({ mon: ['14', '22'] });
    expect(mergeSchedules(monday('10:00-14:00'), monday('16:00-22:00'))).toEqual(monday('10:00-14:00'));
  });
});
