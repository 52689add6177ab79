import type { IntervalPeriod, OrderTimeWish } from '../../core/order-records';
import { atMinute, minuteOf, plusDays, plusMinutes, toDate } from '../moments/moments';
import { intervalsOfDay, keepOrTakeFirst, nearestIntervalStart } from './delivery-intervals';
import {
  canOrderFor,
  earliestOrder,
  isNearestTime,
  isWorkingDay,
  latestOrder,
  orderableFrom,
  type OrderHours,
  roundUpToStep,
} from './order-hours';
import type { OrderTimeResult } from './order-time';

export interface OrderTimeRules extends OrderHours {
  /** How many days after the earliest date the latest one is. */
  addDays: number;
  /** The shop's own delivery windows that are in use. */
  activePeriods: IntervalPeriod[];
  /** The server's windows by day. If they are there, they replace the shop's. */
  remoteDays?: IntervalPeriod[][] | null;
  /** Given when the buyer chooses only a day: the weekdays on offer, as numbers from Sunday 0. */
  dayOnly?: readonly number[] | null;
}

const DAY_ONLY_NOTICE_DAYS = 2;

/** No day can be ordered for. */
export const NO_TIME: OrderTimeResult = {
  date: null,
  minDate: null,
  maxDate: null,
  hoursOptions: '',
  minutesOptions: '',
  isNearestTime: false,
  intervalPeriod: {},
  intervalPeriods: [],
};

/** At a table the order is ready after the usual wait, whatever the hours of the restaurant say. */
export function timeAtTable({ wait, step }: OrderHours, now: Date): OrderTimeResult {
  const date = roundUpToStep(plusMinutes(now, wait), step);
  return { ...NO_TIME, date, minDate: date, maxDate: date, isNearestTime: true };
}

/** The time that the guest wants, or the nearest one if that can't be had, and what the picker may offer. */
export function computeOrderTime(
  rules: OrderTimeRules,
  wish: OrderTimeWish | null,
  now: Date,
): OrderTimeResult {
  const { remoteDays } = rules;
  if (remoteDays && !remoteDays.length) return NO_TIME;

  const earliest = remoteDays ? toDate(remoteDays[0][0].start_period) : plusMinutes(now, rules.wait);
  const isLater = !!wish && canOrderFor(rules, wish.date, now) && minuteOf(wish.date) > minuteOf(earliest);
  const date = correctDate(rules, isLater ? wish.date : earliest, now);
  const minDate = remoteDays ? earliest : earliestOrder(rules, now);
  if (!date || !minDate) return NO_TIME;

  const result: OrderTimeResult = {
    date,
    minDate,
    maxDate: remoteDays
      ? toDate(remoteDays.at(-1)![0].start_period)
      : latestOrder(rules, minDate, rules.addDays),
    hoursOptions: options(24, 1),
    minutesOptions: options(60, Math.max(rules.step, 1)),
    isNearestTime: isNearestTime(rules, date, now),
    intervalPeriod: wish?.intervalPeriod ?? {},
    intervalPeriods: [],
  };
  if (remoteDays) return withRemoteIntervals(remoteDays, result);
  return rules.isInterval ? withShopIntervals(rules, result, now) : result;
}

function correctDate(rules: OrderTimeRules, wanted: Date, now: Date): Date | null {
  const from = rules.dayOnly ? firstOfferedDay(rules.dayOnly, wanted, now) : wanted;
  const date = orderableFrom(rules, from, now);
  return date === from ? roundUpToStep(date, rules.step) : date;
}

/** The wanted day, but not before the first one on offer after the notice. */
function firstOfferedDay(weekdays: readonly number[], wanted: Date, now: Date): Date {
  const notice = plusDays(now, DAY_ONLY_NOTICE_DAYS);
  const days = [0, 1, 2, 3, 4, 5, 6].map((add) => plusDays(notice, add));
  const first = days.find((day) => weekdays.includes(day.getDay())) ?? notice;
  return wanted > first ? wanted : first;
}

/**
 * The server's windows for the date. Only the day of the month is compared. A day without any is none on which the order
 * can come: then the next one with windows is taken, or the last.
 */
function withRemoteIntervals(remoteDays: IntervalPeriod[][], result: OrderTimeResult): OrderTimeResult {
  const offeredOn = (day: Date) =>
    remoteDays.flat().filter(({ start_period }) => toDate(start_period).getDate() === day.getDate());
  const offered = offeredOn(result.date!);
  if (offered.length) return withIntervals(result, offered);
  const days = remoteDays.map(([first]) => toDate(first.start_period));
  const date = days.find((day) => day > result.date!) ?? days.at(-1)!;
  return withIntervals({ ...result, date }, offeredOn(date));
}

function withIntervals(result: OrderTimeResult, offered: IntervalPeriod[]): OrderTimeResult {
  return {
    ...result,
    intervalPeriods: offered,
    intervalPeriod: keepOrTakeFirst(result.intervalPeriod, offered),
  };
}

/** Moves the date to the first working day that still has a window, but not beyond the last allowed day. */
function withShopIntervals(rules: OrderTimeRules, result: OrderTimeResult, now: Date): OrderTimeResult {
  const { activePeriods } = rules;
  let date = result.date!;
  if (rules.dayOnly) {
    const minDate = plusDays(now, DAY_ONLY_NOTICE_DAYS);
    return withIntervals({ ...result, minDate }, intervalsOfDay(activePeriods, date, now));
  }
  const nearestStart = nearestIntervalStart(activePeriods, now);

  for (; ; date = plusDays(date, 1)) {
    const offered = isWorkingDay(rules, date) ? intervalsOfDay(activePeriods, date, now, nearestStart) : [];
    if (offered.length) return withIntervals({ ...result, date, minDate: nearestStart ?? now }, offered);
    if (!activePeriods.length || atMinute(date, 0) >= atMinute(result.maxDate!, 0)) return NO_TIME;
  }
}

/** "00,15,30,45" */
function options(below: number, step: number): string {
  const values = Array.from({ length: Math.ceil(below / step) }, (_, index) => index * step);
  return values.map((value) => String(value).padStart(2, '0')).join(',');
}
