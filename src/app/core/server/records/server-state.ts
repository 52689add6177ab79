import { flag, number, type Read, record } from '../reading';

export interface DeliveryIntervalPeriod {
  id?: string | number;
  /** Date-time text, or milliseconds since the epoch. */
  start_period?: string | number | Date;
  end_period?: string | number | Date;
  /** The chosen day, in milliseconds since the epoch. */
  actual_day?: number;
}

export const intervalPeriod: Read<DeliveryIntervalPeriod> = record({
  start_period: number,
  end_period: number,
  actual_day: number,
});

/** The order values that the server keeps for the client; null clears one. */
export interface ServerState {
  type?: 'delivery' | 'takeaway' | 'preorder' | 'booking' | 'in_institution' | null;
  brand_id?: string | null;
  city_id?: string | null;
  address_id?: string | null;
  takeaway_physical_sale_point_id?: string | null;
  showcase_id?: string | null;
  delivery_interval?: DeliveryIntervalPeriod | null;
  /** UTC, year to seconds, without a zone. */
  delivery_date?: string | null;
  is_nearest_delivery_time?: boolean | null;
}

export const serverState: Read<ServerState> = record({
  delivery_interval: intervalPeriod,
  is_nearest_delivery_time: flag,
});
