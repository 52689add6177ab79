import type { IntervalPeriod } from '../../core/order-records';
import type { RemoteDeliveryIntervals } from '../../core/server';
import { minuteOf, placeOnDay, plusDays, toDate } from './moments';
import type { ChosenInterval } from './order-time';

/** The start of the first window that an order placed now can still reach; the last known one when none is named. */
export function nearestIntervalStart(active: IntervalPeriod[], now: Date, known?: Date): Date | undefined {
  const isRunning = (period: IntervalPeriod) =>
    placeOnDay(period.start_period, now) < now && placeOnDay(period.end_period, now) >= now;
  const current = active.find(isRunning) ?? active.at(-1);
  const next = active.find(({ id }) => Number(id) === Number(current?.next_period ?? NaN));
  return next ? plusDays(placeOnDay(next.start_period, now), Number(current?.next_day ?? 0)) : known;
}

/** The windows of a day that have not begun, from the nearest start on. */
export function intervalsOfDay(
  active: IntervalPeriod[],
  day: Date,
  now: Date,
  nearest = now,
): IntervalPeriod[] {
  const from = Math.max(minuteOf(nearest), minuteOf(now));
  return active.filter(({ start_period }) => minuteOf(placeOnDay(start_period, day)) >= from);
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

/** The chosen window while it is still offered, else the first one: a window that has passed is never ordered. */
export function keepOrTakeFirst(
  chosen: ChosenInterval | undefined,
  offered: IntervalPeriod[],
): ChosenInterval {
  const isChosen = (period: IntervalPeriod) =>
    String(period.id) === String(chosen?.id) &&
    toDate(period.start_period).getTime() === toDate(chosen?.start_period ?? NaN).getTime();
  return offered.find(isChosen) ?? offered[0] ?? {};
}
