import type { Weekday } from '../../core/server';
import type { Moment } from './moments';

/** When one day takes orders, times of day as "10:00:00". An unset end means the day's own start or end. */
export interface DeliveryDay {
  delivery_time_from?: string | null;
  delivery_time_till?: string | null;
  /** The periods of a day with breaks; false for a day without. */
  delivery_time_parts?: false | { delivery_time_from: string; delivery_time_till: string }[];
}

/** The weekly schedule that limits an order's time; null for a day without orders. */
export type FullDeliveryTime = Partial<Record<Weekday, DeliveryDay | null>>;

/** A delivery window of the shop. Of the shop's own windows only the times of day count. */
export interface IntervalPeriod {
  id: number | string;
  start_period: Moment;
  end_period: Moment;
  is_active?: boolean;
  /** The first window that an order placed during this one can still reach, and how many days later. */
  next_period?: number | string | null;
  next_day?: number | string | null;
}

/** No window chosen yet is an empty record. */
export type ChosenInterval = Partial<IntervalPeriod>;

export interface OrderTimeRequest {
  date?: Date | null;
  time?: Date | null;
  isDelivery?: boolean;
  isNearestTime?: boolean;
  intervalPeriod?: ChosenInterval;
  shouldGetRemoteData?: boolean;
}

export interface OrderTimeResult {
  /** Null when no day can be ordered for: every other value is then empty. */
  date: Date | null;
  time: Date | null;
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
