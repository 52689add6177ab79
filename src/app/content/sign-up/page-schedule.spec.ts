import { holdClock } from '../../../testing';
import { PageSchedule } from './page-schedule';

describe('the times of the sign-up page', () => {
  it.each([
    ['07:30', '10:00', '20:00', '10:00'],
    ['08:30', '10:00', '20:00', '09:00'],
    ['22:15', '10:00', '20:00', '21:00'],
    ['06:10', '09:00', '20:00', '9:00'],
    ['23:10', '10:00', '23:00', '00:00'],
    ['23:10', '', '', '00:00'],
    ['12:10', '10:00', '00:00', '13:00'],
    ['12:10', '22:00', '02:00', '22:00'],
    ['12:10', '00:00', '00:00', '13:00'],
  ])('at %s, open from "%s" till "%s", begins at %s', (now, time_from, time_till, time) => {
    holdClock(`2025-03-04T${now}`);
    expect(new PageSchedule({ time_from, time_till }).time()).toBe(time);
  });

  it.each([
    ['18:00', '20:00', [18, 19, 20]],
    ['22:00', '02:00', []],
    ['00:00', '00:00', []],
  ])('open from %s till %s, offers the hours %j, where none means all', (time_from, time_till, hours) => {
    expect(new PageSchedule({ time_from, time_till }).hoursOptions).toEqual(hours);
  });

  it('reaches from tomorrow to the same day of the next year', () => {
    holdClock('2028-02-28T12:00');
    const schedule = new PageSchedule({});
    expect([schedule.date(), schedule.maxDate]).toEqual(['2028-02-29', '2029-03-01']);
  });
});
