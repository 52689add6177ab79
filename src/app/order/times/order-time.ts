import type { IntervalPeriod } from '../../core/order-records';
import type { Weekday } from '../../core/server';

/** When one day takes orders, times of day as "10:00:00". An unset end means the day's own start or end. */
export interface DeliveryDay {
  delivery_time_from?: string | null;
  delivery_time_till?: string | null;
  /** The periods of a day with breaks; false for a day without. */
  delivery_time_parts?: false | { delivery_time_from: string; delivery_time_till: string }[];
}

/** The weekly schedule that limits an order's time; null for a day without orders. */
export type FullDeliveryTime = Partial<Record<Weekday, DeliveryDay | null>>;

/** No window chosen yet is an empty record. */
export type ChosenInterval = Partial<IntervalPeriod>;

export interface OrderTimeResult {
  /** Null when no day can be ordered for: every other value is then empty. */
  date: Date | null;
  minDate: Date | null;
  maxDate: Date | null;
  /** Two-digit values joined by commas. */
  hoursOptions: string;
  minutesOptions: string;
  isNearestTime: boolean;
  intervalPeriod: ChosenInterval;
  intervalPeriods: IntervalPeriod[];
}

/** What the buyer picked in the time picker. */
export interface OrderTimeChoice {
  date: Date;
  isNearestTime: boolean;
  intervalPeriod: ChosenInterval;
}
