import type { Weekday } from '../../core/server';

/** The weekday keys of every schedule, with the day numbers that dates know. */
export const WeekdayNumbers = {
  mon: 1,
  tue: 2,
  wed: 3,
  thu: 4,
  fri: 5,
  sat: 6,
  sun: 0,
} as const satisfies Record<Weekday, number>;

export const WEEKDAYS = Object.keys(WeekdayNumbers) as readonly Weekday[];

export function weekdayOf(date: Date): Weekday {
  return WEEKDAYS.find((day) => WeekdayNumbers[day] === date.getDay())!;
}
