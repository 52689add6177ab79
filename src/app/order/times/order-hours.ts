import { atMinute, minuteOf, plusDays, plusMinutes } from '../moments/moments';
import { weekdayOf } from '../moments/weekday-numbers';
import type { FullDeliveryTime } from '../settings/working-time-schedule';

const DAY_MINUTES = 24 * 60;

/** What limits the time of an order, in minutes. All of them are 0 when the shop delivers in windows. */
export interface OrderHours {
  schedule: FullDeliveryTime;
  isInterval: boolean;
  /** From now to the earliest order. */
  wait: number;
  /** The minutes that can be chosen are multiples of it. */
  step: number;
  /** The first order of a day is so long after opening time, and the wait comes on top. May be negative. */
  openingMargin: number;
  /** So long before closing time no order is taken. */
  closingMargin: number;
}

interface Hours {
  opening: Date;
  closing: Date;
}

/** An unset or unreadable time of day ("--") counts as the day's own start or end. */
function minuteOfDay(text: string | null | undefined, unset: number): number {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})/.exec(text ?? '') ?? [];
  return hours ? Number(hours) * 60 + Number(minutes) : unset;
}

/**
 * From when to when orders can be had on a day, also during its breaks. Null for a day off, or one that is too short.
 */
function hoursOf(rules: OrderHours, day: Date): Hours | null {
  const entry = rules.schedule[weekdayOf(day)];
  if (!entry) return null;
  const from = minuteOfDay(entry.delivery_time_from, 0);
  const till = minuteOfDay(entry.delivery_time_till, DAY_MINUTES - 1);
  const closesNextDay = till <= from;
  const opening = atMinute(day, Math.max(from + rules.openingMargin + rules.wait, 0));
  const closing = atMinute(day, till + (closesNextDay ? DAY_MINUTES : 0) - rules.closingMargin);
  return opening <= closing ? { opening, closing } : null;
}

function isWithin(hours: Hours | null, moment: Date): boolean {
  const minute = minuteOf(moment);
  return !!hours && minute >= minuteOf(hours.opening) && minute <= minuteOf(hours.closing);
}

/**
 * Whether the place is open, by the hours of this day or by those of the evening before, which may go on after
 * midnight.
 */
function isOpen(rules: OrderHours, moment: Date): boolean {
  if (isWithin(hoursOf(rules, moment), moment)) return true;
  return !rules.isInterval && isWithin(hoursOf(rules, plusDays(moment, -1)), moment);
}

export function isWorkingDay(rules: OrderHours, day: Date): boolean {
  return !!hoursOf(rules, day);
}

/**
 * The last possible time, `days` after the working day of the earliest order. For a day off it is the end of the day.
 */
export function latestOrder(rules: OrderHours, earliest: Date, days: number): Date {
  const isNight = !isWithin(hoursOf(rules, earliest), earliest) && isOpen(rules, earliest);
  const day = plusDays(earliest, isNight ? days - 1 : days);
  const end = atMinute(day, DAY_MINUTES - 1);
  const closing = hoursOf(rules, day)?.closing ?? end;
  // With delivery windows only days are chosen. Hours after midnight would count as one day more.
  return rules.isInterval && closing > end ? end : closing;
}

/** The moment itself if the order can be had then, else the next opening. Null when the place never opens. */
export function orderableFrom(rules: OrderHours, moment: Date, now: Date): Date | null {
  if (isOpen(rules, moment)) {
    const onStep = roundUpToStep(moment, rules.step);
    return isOpen(rules, onStep) ? moment : orderableFrom(rules, onStep, now);
  }
  const opening = hoursOf(rules, moment)?.opening;
  // With delivery windows only the day was chosen. Its time of day must not move the order to the next day.
  if (opening && (rules.isInterval ? now : moment) < opening) return opening;
  for (let days = 1; days <= 7; days++) {
    const next = hoursOf(rules, plusDays(moment, days));
    if (next) return next.opening;
  }
  return null;
}

/**
 * Whether the place closes and opens again between two times. If one day ends at midnight and the next begins then, it
 * does not close.
 */
export function opensBetween(rules: OrderHours, earlier: Date, later: Date): boolean {
  const doors: OrderHours = { ...rules, wait: 0, openingMargin: 0, closingMargin: 0 };
  for (let day = earlier; atMinute(day, 0) <= later; day = plusDays(day, 1)) {
    const firstOrder = hoursOf(rules, day)?.opening;
    if (!firstOrder || firstOrder <= earlier || firstOrder > later) continue;
    const justBefore = plusMinutes(hoursOf(doors, day)!.opening, -1);
    if (!isWithin(hoursOf(doors, plusDays(day, -1)), justBefore)) return true;
  }
  return false;
}

export function earliestOrder(rules: OrderHours, now: Date): Date | null {
  return orderableFrom(rules, plusMinutes(now, rules.wait), now);
}

/** The next time whose minutes are a multiple of the step. */
export function roundUpToStep(date: Date, step: number): Date {
  const beyond = step > 1 ? date.getMinutes() % step : 0;
  return beyond ? plusMinutes(date, step - beyond) : date;
}

/** Whether the order can be had at this time. With delivery windows only the day counts. */
export function canOrderFor(rules: OrderHours, date: Date, now: Date): boolean {
  if (rules.isInterval) return isWorkingDay(rules, date);
  const earliest = earliestOrder(rules, now);
  return !!earliest && isOpen(rules, date) && minuteOf(date) >= minuteOf(earliest);
}

export function isNearestTime(rules: OrderHours, date: Date, now: Date): boolean {
  const earliest = earliestOrder(rules, now);
  if (rules.isInterval || !earliest) return false;
  // The opening time may lie between two steps, so both sides are rounded.
  return minuteOf(roundUpToStep(date, rules.step)) === minuteOf(roundUpToStep(earliest, rules.step));
}
