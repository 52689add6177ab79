import type { SalePoint } from '../../core/server';
import type { OrderTypeValue } from '../../core/platform';

/** "time": a date and a time of day. "interval": a date and one of the shop's delivery windows. */
export type DeliveryTimeMode = 'time' | 'interval' | '';

/** How the groups of sale points name an order type. */
export type OrderTypeKey = (typeof OrderTypeValue)[keyof typeof OrderTypeValue];

export interface City {
  id: string;
  name: string;
}

export interface Brand {
  id: string;
  name?: string;
  img?: string;
  [field: string]: unknown;
}

/** A menu of its own, shown for one brand in some cities. */
export interface ShowCase {
  id: string;
  client_organization_brand_id?: string | null;
  city_ids?: string[];
}

/** Sale points that share their order types and the payment types of each. */
export interface DeliveryPaymentGroup extends Partial<Record<OrderTypeKey, boolean>> {
  sale_point_ids?: string[];
  condition?: Partial<
    Record<OrderTypeKey, { cash?: boolean; card_online?: boolean; card_offline?: boolean }>
  >;
  /** For the brand dantry: the order type that belongs to each showcase. */
  delivery_override?: Partial<
    Record<'delivery' | 'takeaway' | 'preorder', { showcases?: string[]; type?: DeliveryTimeMode }>
  >;
}

interface PaymentTypesOfOrderType {
  payment_types_data?: Record<string, { name?: string }>;
}

/** The part of the start reply that describes the shop. The server leaves out what is not set. */
export interface ShopSettings {
  payment_types?: Record<string, unknown>;
  order_and_payment_types_tree?: Record<string, PaymentTypesOfOrderType>;
  payment_type_count?: number;
  order_types?: Record<string, unknown>;
  order_type_count?: number;
  sale_points?: SalePoint[];
  hide_mobile_app_shippinng_address?: boolean;
  hide_mobile_app_cart?: boolean;
  allow_change_write_off_bonus_amount?: boolean;
  allow_set_change?: boolean;
  hide_mobile_app_delivery_time?: boolean;
  delivery_time_from?: string | null;
  delivery_time_till?: string | null;
  delivery_time_min_minutes?: number;
  creating_order_time_minutes?: number;
  min_order_time_from_outlet_work?: number;
  time_during_close_outlet?: number;
  delivery_time_step_minutes?: number;
  delivery_add_days?: number;
  is_delivery_enabled?: boolean;
  is_take_away_enabled?: boolean;
  is_preorder_enabled?: boolean;
  is_booking_enabled?: boolean;
  is_in_institution_enabled?: boolean;
  is_address_on_first_step?: boolean;
  is_persons_enabled?: boolean;
  is_cutlery_enabled?: boolean;
  is_brands_enabled?: boolean;
  is_multi_cities_enabled?: boolean;
  is_feedback_disabled?: boolean;
  is_salepoint_autodetecting?: boolean;
  is_send_city_name_if_street_is_missing?: boolean;
  hide_inactive_products?: boolean;
  is_inverted_materials_list?: boolean;
  is_iiko_integration?: boolean;
  allow_search_in_product_list?: boolean;
  acquiring_id?: string;
  acquiring_type?: string;
  allow_promocode?: boolean;
  delivery_type?: DeliveryTimeMode;
  /** JSON text of a list of delivery windows. */
  interval_periods?: string | null;
  interval_settings?: {
    hide_time_interval?: boolean;
    /** By "monday" to "sunday". */
    interval_days?: Record<string, { available?: boolean }>;
  };
  customer_name_is_active?: boolean;
  customer_surname_is_active?: boolean;
  customer_middle_name_is_active?: boolean;
  customer_name_is_required?: boolean;
  customer_surname_is_required?: boolean;
  customer_middle_name_is_required?: boolean;
  is_individual_delivery_payment?: boolean;
  delivery_payment_groups?: DeliveryPaymentGroup[];
  brands?: Brand[];
  showcases?: ShowCase[];
  /** City names by id. */
  cities?: Record<string, string>;
  show_institution_name_in_slider?: boolean;
  is_add_order_allow?: boolean;
}

export interface IntervalSettings {
  hide_time_interval?: boolean;
  /** The weekdays of interval delivery, as numbers from Sunday 0. */
  interval_days: number[];
}
