/** A time window in which an order can be delivered. Of the two moments only the time of day counts. */
export interface IntervalPeriod {
  id: number | string;
  start_period: string | Date;
  end_period: string | Date;
  is_active: boolean;
  /** Whole days to add to the start of `next_period`. */
  next_day: number;
  /** The window from which an order placed during this one can be delivered. */
  next_period: number | string;
}
