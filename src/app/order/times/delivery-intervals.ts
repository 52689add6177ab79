import type { IntervalPeriod } from '../../core/order-records';
import type { RemoteDeliveryIntervals } from '../../core/server';
import { minuteOf, placeOnDay, plusDays, toDate } from '../moments/moments';
import type { ChosenInterval } from './order-time';

/**
 * The start of the first window that an order of now can reach, if the shop has named one. Each window says this for
 * orders placed during it and after it, until the next begins. Before the first window of a day the last one of
 * yesterday counts.
 */
export function nearestIntervalStart(active: IntervalPeriod[], now: Date): Date | undefined {
  const begun = active.filter(({ start_period }) => placeOnDay(start_period, now) < now);
  const current =
    begun.find(({ end_period }) => placeOnDay(end_period, now) >= now) ?? begun.at(-1) ?? active.at(-1);
  const next = active.find(({ id }) => Number(id) === Number(current?.next_period ?? NaN));
  const days = Number(current?.next_day ?? 0) - (begun.length ? 0 : 1);
  return next ? plusDays(placeOnDay(next.start_period, now), Math.max(days, 0)) : undefined;
}

/** The windows of a day that have not begun yet, from the nearest start on. */
export function intervalsOfDay(
  active: IntervalPeriod[],
  day: Date,
  now: Date,
  nearest = now,
): IntervalPeriod[] {
  const from = Math.max(minuteOf(nearest), minuteOf(now));
  return active.filter(({ start_period }) => minuteOf(placeOnDay(start_period, day)) >= from);
}

/** The shop's own windows that are in use, with the fields that an order carries. */
export function activeWindows(periods: IntervalPeriod[]): IntervalPeriod[] {
  return periods
    .filter(({ is_active }) => is_active)
    .map(({ id, start_period, end_period, is_active, next_day, next_period }) => ({
      id,
      start_period,
      end_period,
      is_active,
      next_day,
      next_period,
    }));
}

/** The server's windows, one list per day that has any, in the reply's order. */
export function remoteDays(intervals: RemoteDeliveryIntervals): IntervalPeriod[][] {
  return Object.entries(intervals)
    .filter(([, windows]) => windows?.length)
    .map(([day, windows]) =>
      windows.map(({ id, start, end }) => ({
        id,
        start_period: toDate(`${day}T${start}`).getTime(),
        end_period: toDate(`${day}T${end}`).getTime(),
      })),
    );
}

/** Removes the windows that are over: the server's answer may be hours old. */
export function withoutPast(days: IntervalPeriod[][], now: Date): IntervalPeriod[][] {
  const left = days.map((windows) => windows.filter((window) => isAhead(window, now)));
  return left.filter((windows) => windows.length);
}

/** Whether a window of the server is not over yet. */
export function isAhead({ end_period = NaN }: ChosenInterval, now: Date): boolean {
  return toDate(end_period) > now;
}

/** The chosen window if it is still offered, else the first one. So nobody orders a window that is over. */
export function keepOrTakeFirst(
  chosen: ChosenInterval | undefined,
  offered: IntervalPeriod[],
): ChosenInterval {
  return offered.find((period) => isSameWindow(period, chosen ?? {})) ?? offered[0] ?? {};
}

export function isSameWindow(one: ChosenInterval, other: ChosenInterval): boolean {
  const startOf = ({ start_period = NaN }: ChosenInterval) => toDate(start_period).getTime();
  return String(one.id) === String(other.id) && startOf(one) === startOf(other);
}
