/** The days of a schedule. */
export type WeekdayKey = 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat' | 'sun';

/** One two-digit text for the day, or one per period of the day; "--" means not set. */
type TimeParts = Partial<Record<WeekdayKey, string | string[]>>;

/** Working time of a sale point. A day is a working day when `in_work` has its key, whatever the value. */
export interface WorkingTimeSchedule {
  in_work: Partial<Record<WeekdayKey, unknown>>;
  time_start_hours: TimeParts;
  time_start_minutes: TimeParts;
  time_end_hours: TimeParts;
  time_end_minutes: TimeParts;
}

export interface WorkingTimeToday {
  period: string;
  shortPeriod: string;
  is_all_day: boolean;
  working_today: boolean;
  available_hours: boolean;
}

/** A restaurant or pick-up point as the server's lists and info replies give it. */
export interface SalePoint {
  id: string;
  name?: string;
  address_street?: string;
  short_description?: string;
  mobile_app_description?: string;
  phone_number?: string;
  latitude?: number;
  longitude?: number;
  /** "(longitude,latitude)". */
  address_coord?: string;
  brand_logo?: string;
  mobile_app_content_items?: Record<string, unknown>[];
  /** A list of points, a list of such lists, or the JSON text of either. */
  delivery_zone?: unknown;
  delivery_zones?: { name: string; coordinates: { latitude: number; longitude: number }[] }[];
  /** A schedule, or its JSON text. */
  order_time?: WorkingTimeSchedule | string | null;
  order_time_additional?: WorkingTimeSchedule | string | null;
  order_types_payment?: Partial<Record<'delivery' | 'takeaway' | 'preorder', unknown>>;
  organization_brand_ids?: string;
  /** Metres from the guest, added by the app. */
  distance?: number;
  /** Added by the app. */
  working_time_today?: WorkingTimeToday;
}
