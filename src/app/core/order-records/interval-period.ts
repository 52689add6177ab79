/**
 * A time window in which an order can be delivered. Of the shop's own windows only the times of day count. The last
 * three fields are missing in the windows that the server offers by day.
 */
export interface IntervalPeriod {
  id: number | string;
  /** Date-time text, or milliseconds since the epoch. */
  start_period: string | number | Date;
  end_period: string | number | Date;
  is_active?: boolean;
  /** Whole days to add to the start of `next_period`. */
  next_day?: number | string | null;
  /** The window from which an order placed during this one can be delivered. */
  next_period?: number | string | null;
}
