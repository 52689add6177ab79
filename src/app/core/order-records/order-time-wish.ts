import type { IntervalPeriod } from './interval-period';

/** A day with its time of day, or with a delivery window. */
export interface OrderTimeWish {
  date: Date;
  /** Empty where the shop delivers at a time of day. */
  intervalPeriod: Partial<IntervalPeriod>;
}
