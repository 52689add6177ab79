import { type Fields, flag, ifGiven, list, map, number, type Read, record, records } from '../reading';
import type { ApiReply } from './api-reply';

export type Weekday = 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat' | 'sun';

/** One value for the day, or one for each of its periods. */
type DayTimes = Partial<Record<Weekday, string | string[]>>;

export interface WorkingTimeSchedule {
  /** A day is a working day when its key is present, whatever the value. */
  in_work?: Partial<Record<Weekday, unknown>>;
  time_start_hours?: DayTimes;
  time_start_minutes?: DayTimes;
  time_end_hours?: DayTimes;
  time_end_minutes?: DayTimes;
}

export interface WorkingTimeToday {
  period: string;
  shortPeriod: string;
  is_all_day: boolean;
  working_today: boolean;
  available_hours?: boolean;
}

export interface GeoPoint {
  latitude: number;
  longitude: number;
}

export interface SalePointContentItem {
  id: string;
  /** HTML */
  content_title?: string;
  /** HTML */
  content_text?: string;
  content_style?: string;
  /** JSON text of a list of picture addresses. */
  content_images?: string;
  content_images_preview?: string;
  /** HTML with a frame. */
  video_url?: string;
  /** The video's width divided by its height; nothing and 0 count as 1. */
  image_ratio?: number | null;
}

export interface SalePoint {
  id: string;
  name: string;
  address_street?: string;
  /** "(longitude,latitude)" */
  address_coord?: string;
  latitude?: number;
  longitude?: number;
  short_description?: string;
  mobile_app_description?: string;
  /** Digits without the leading plus. */
  phone_number?: string;
  brand_logo?: string;
  /** A record or its JSON text. */
  order_time?: WorkingTimeSchedule | string | null;
  order_time_additional?: WorkingTimeSchedule | string | null;
  order_types_payment?: { delivery?: unknown; takeaway?: unknown; preorder?: unknown };
  mobile_app_content_items?: SalePointContentItem[];
  delivery_zone?: string | GeoPoint[][];
  delivery_zones?: { name: string; coordinates: GeoPoint[] }[];
  /** Added by the app: metres from the device. */
  distance?: number;
  /** Added by the app. */
  working_time_today?: WorkingTimeToday;
  /** Added by the main page, in place of today's hours. */
  working_today?: boolean;
}

/** One text for a day, or a list of them. */
const dayTimes: Read<DayTimes> = map((sent) => (typeof sent === 'string' ? sent : list()(sent)));
const schedule: Read<WorkingTimeSchedule> = record({
  time_start_hours: dayTimes,
  time_start_minutes: dayTimes,
  time_end_hours: dayTimes,
  time_end_minutes: dayTimes,
});

export const salePointFields: Fields<SalePoint> = {
  latitude: number,
  longitude: number,
  order_time: schedule,
  order_time_additional: schedule,
  order_types_payment: map(flag),
  mobile_app_content_items: ifGiven(records({ image_ratio: number })),
};

export interface SalePointListRequest {
  city_id?: string | null;
  brand_id?: string | null;
  physical_sale_point_ids?: string[];
}

export interface SalePointListReply extends ApiReply {
  sale_point_list: SalePoint[];
}

export interface NearestSalePointRequest {
  address_id: string;
  brand_id?: string | null;
}

export interface NearestSalePointReply extends ApiReply {
  result?: Pick<SalePoint, 'id' | 'order_time' | 'order_time_additional'>;
}

const ring: Read<GeoPoint[]> = records({ latitude: number, longitude: number });

export const salePoints: Read<SalePointListReply> = record({
  sale_point_list: records({
    ...salePointFields,
    delivery_zone: (sent) => (typeof sent === 'string' ? sent : list(ring)(sent)),
    delivery_zones: ifGiven(records({ coordinates: ring })),
  }),
});
export const salePoint: Read<SalePoint & ApiReply> = record(salePointFields);
export const nearestSalePoint: Read<NearestSalePointReply> = record({
  result: record({ order_time: schedule, order_time_additional: schedule }),
});
