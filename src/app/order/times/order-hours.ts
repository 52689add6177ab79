import { atMinute, minuteOf, plusDays, plusMinutes } from '../moments/moments';
import { weekdayOf } from '../moments/weekday-numbers';
import type { FullDeliveryTime } from '../settings/working-time-schedule';

const DAY_MINUTES = 24 * 60;

/** What limits the time of an order. Minutes, unless said otherwise; all 0 where the shop delivers in intervals. */
export interface OrderHours {
  schedule: FullDeliveryTime;
  isInterval: boolean;
  /** From now to the earliest order. */
  wait: number;
  /** The minutes that can be chosen are multiples of it. */
  step: number;
  /** Added to a day's opening, together with the wait; may be negative. */
  openingMargin: number;
  /** Before a day's closing, in which no order is taken. */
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

/** When a day takes orders; breaks between its periods stay orderable. Null for a day off, or one too short. */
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

/** Open on its own day, or still open since the evening before. */
function isOpen(rules: OrderHours, moment: Date): boolean {
  if (isWithin(hoursOf(rules, moment), moment)) return true;
  return !rules.isInterval && isWithin(hoursOf(rules, plusDays(moment, -1)), moment);
}

export function isWorkingDay(rules: OrderHours, day: Date): boolean {
  return !!hoursOf(rules, day);
}

/** The last order of the working day that lies some days after that of the earliest; of a day off, its end. */
export function latestOrder(rules: OrderHours, earliest: Date, days: number): Date {
  const isNight = !isWithin(hoursOf(rules, earliest), earliest) && isOpen(rules, earliest);
  const day = plusDays(earliest, isNight ? days - 1 : days);
  const end = atMinute(day, DAY_MINUTES - 1);
  const closing = hoursOf(rules, day)?.closing ?? end;
  // With intervals only days are chosen, and a night would count as one more.
  return rules.isInterval && closing > end ? end : closing;
}

/** The moment itself when it can be ordered for, else the next opening; null when no weekday is open. */
export function orderableFrom(rules: OrderHours, moment: Date, now: Date): Date | null {
  if (isOpen(rules, moment)) {
    const onStep = roundUpToStep(moment, rules.step);
    return isOpen(rules, onStep) ? moment : orderableFrom(rules, onStep, now);
  }
  const opening = hoursOf(rules, moment)?.opening;
  // With intervals only the day was chosen: its time of day must not push the order to the next one.
  if (opening && (rules.isInterval ? now : moment) < opening) return opening;
  for (let days = 1; days <= 7; days++) {
    const next = hoursOf(rules, plusDays(moment, days));
    if (next) return next.opening;
  }
  return null;
}

/** Whether the place opens anew between two times of an order. Days that meet at midnight are one opening. */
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

/** Up to the next multiple of the step, counted from the full hour. */
export function roundUpToStep(date: Date, step: number): Date {
  const beyond = step > 1 ? date.getMinutes() % step : 0;
  return beyond ? plusMinutes(date, step - beyond) : date;
}

/** Whether a chosen date can be kept. With intervals the day alone decides. */
export function canOrderFor(rules: OrderHours, date: Date, now: Date): boolean {
  if (rules.isInterval) return isWorkingDay(rules, date);
  const earliest = earliestOrder(rules, now);
  return !!earliest && isOpen(rules, date) && minuteOf(date) >= minuteOf(earliest);
}

export function isNearestTime(rules: OrderHours, date: Date, now: Date): boolean {
  const earliest = earliestOrder(rules, now);
  if (rules.isInterval || !earliest) return false;
  // An opening need not lie on the step, so both sides are rounded.
  return minuteOf(roundUpToStep(date, rules.step)) === minuteOf(roundUpToStep(earliest, rules.step));
}
