import type { IntervalPeriod } from '../../core/order-records';
import { timeOfDay, toDate } from '../moments/moments';
import type { DeliveryTimeMode } from '../settings/shop-settings';
import type { ChosenInterval, OrderTimeChoice } from './order-time';

/** What the buyer chooses: a day and a time, a day and a delivery window, or for the brand dantry just a day. */
export interface PickerKind {
  presentation: 'date' | 'date-time';
  /** Only the weekdays on which the shop delivers. */
  limitsWeekdays: boolean;
  /** The date is hidden while the guest wants the order as soon as possible. */
  hidesDateWhenNearest: boolean;
  asksForInterval: boolean;
}

export function pickerKindOf(mode: DeliveryTimeMode | undefined, isDantry: boolean): PickerKind {
  const isInterval = mode === 'interval';
  return {
    presentation: isInterval || isDantry ? 'date' : 'date-time',
    limitsWeekdays: isDantry && isInterval,
    hidesDateWhenNearest: isDantry && !isInterval,
    asksForInterval: isInterval && !isDantry,
  };
}

/** The form in which the picker control takes a date: the device's wall clock, without a zone. */
export function toPickerValue(date: Date): string {
  return new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, -1);
}

/** "10:00 - 12:00" */
export function intervalLabel({ start_period, end_period }: IntervalPeriod): string {
  return `${timeOfDay(start_period)} - ${timeOfDay(end_period)}`;
}

export function chooseDate(value: string, intervalPeriod: ChosenInterval): OrderTimeChoice {
  return { date: toDate(value), isNearestTime: false, intervalPeriod };
}

/** The window with this id. If it is not offered, the chosen one stays. */
export function chooseInterval(
  id: number | string,
  offered: IntervalPeriod[],
  { date, intervalPeriod }: Omit<OrderTimeChoice, 'isNearestTime'>,
): OrderTimeChoice {
  const chosen = offered.find((period) => String(period.id) === String(id)) ?? intervalPeriod;
  return { date, isNearestTime: false, intervalPeriod: chosen };
}
