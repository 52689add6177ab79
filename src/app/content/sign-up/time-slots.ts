// Dates are "yyyy-MM-dd" and times "HH:mm", as the guest's wall clock shows them. They never pass through a zone.
import { dayText } from '../../auth/birthday';
import { toDate } from '../../order/moments';

export interface Slot {
  date: string;
  time: string;
}

/** Without a step the wheel offers every minute, but a proposal is a round one. */
const QUARTERS = [0, 15, 30, 45];

export const twoDigits = (value: number) => String(value).padStart(2, '0');

export const hourOf = (time: string) => Number.parseInt(time, 10);

export const minuteOf = (time: string) => Number(time.split(':')[1]);

/** So many days and years from a date. A year after 29 February is 1 March. */
export function getDate(from: string | Date, days: number, years = 0): string {
  const date = toDate(from);
  return dayText(new Date(date.getFullYear() + years, date.getMonth(), date.getDate() + days));
}

/** From the first hour up to the last one, which is left out. */
export function getHoursRange(from: number, till: number): number[] {
  return Array.from({ length: Math.min(till, 24) - from }, (_, at) => from + at);
}

/** The hours from opening to closing, across midnight where needed; all of them when the two say nothing. */
export function getHoursOptions(timeFrom: string | null, timeTill: string | null): number[] {
  const [from, till] = [hourOf(timeFrom ?? ''), hourOf(timeTill ?? '')];
  if (from > till) return [...getHoursRange(from, 24), ...getHoursRange(0, till)];
  return from < till ? getHoursRange(from, till) : getHoursRange(0, 24);
}

/** None without a step. */
export function getMinutesOptions(step: number | null | undefined): number[] {
  return step && step > 0 ? Array.from({ length: Math.ceil(60 / step) }, (_, at) => at * step) : [];
}

/**
 * The slot to propose at the time `now`, on the `earliest` date or the day after. Until the first hour has passed it
 * lies in that hour; later it lies about an hour ahead. Either way it keeps to the minute that the clock has reached:
 * with hours from 10, 09:20 gives 10:30.
 */
export function getNearestDate(
  hours: number[],
  offeredMinutes: number[],
  now: string,
  earliest: string,
): Slot {
  const minutes = offeredMinutes.length ? offeredMinutes : QUARTERS;
  const slot = (date: string, hour: number, minute = minutes[0]) => ({
    date,
    time: `${twoDigits(hour)}:${twoDigits(minute)}`,
  });
  const hourNow = hourOf(now);
  const isEarly = hourNow <= hours[0];
  const minute = minutes.find((offered) => offered >= minuteOf(now));
  if (isEarly && minute !== undefined) return slot(earliest, hours[0], minute);

  const after = !isEarly && minute === undefined ? hourNow + 1 : hourNow;
  const hour = hours.find((offered) => offered > after);
  return hour === undefined ? slot(getDate(earliest, 1), hours[0]) : slot(earliest, hour, minute);
}
