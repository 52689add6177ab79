import type { IntervalPeriod } from '../../core/order-records';

/** The chosen delivery window; an empty record when there is none. */
export type ChosenInterval = Partial<IntervalPeriod>;

export interface OrderTimeResult {
  /** Null when the order can't be had at all. Every other value is then empty. */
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
