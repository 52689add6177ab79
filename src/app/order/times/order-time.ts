import type { IntervalPeriod } from '../../core/order-records';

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
