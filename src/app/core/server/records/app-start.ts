/*
 * Reads the reply that starts the app and the one with its two menus. Style values become numbers
 * wherever they look like numbers, settings get their flags by the form of their names and their
 * numbers by the entries listed here, and nested lists and maps have readers of their own. The
 * readers change the reply in place, so the objects that come out are the ones that came in, apart
 * from lists that had to be rebuilt.
 */
import { flag, ifGiven, list, map, measures, number, type Read, record, records, settings } from '../reading';
import type { ApiReply } from './api-reply';
import { salePointFields } from './sale-point';

export interface AppStartRequest {
  token: string;
  os_platform: string;
  os_version: string;
  app_version: string;
  width: number;
  height: number;
  browser_name: string;
  browser_version: string;
  is_support_command_alive: boolean;
}

/** The brand's style, texts and settings. Each record's keys are known by the service that takes it. */
export interface AppStartResponse extends ApiReply {
  /**
   * After reading, a text such as "12" is the number 12 at any depth, keys with null are gone, and
   * a text such as "solid" stays as it is.
   */
  style?: Record<string, unknown>;
  /** Texts by dotted key. */
  app_variables?: Record<string, string>;
  app_settings: Record<string, unknown>;
  signup_settings?: Record<string, unknown>;
  shop_settings: Record<string, unknown>;
  integration_settings?: Record<string, unknown>;
}

/**
 * `settings` puts {} in place of null or a missing field, while `signup_settings` stays undefined
 * through `ifGiven`. Within one settings record the listed fields are read first and the flags by
 * name after them: "menu_type": "2" becomes 2, and "show_logo": "1" becomes true. An entry with
 * `number` therefore doesn't protect a field whose name fits the flag pattern: its 1 would still
 * end as true.
 */
export const appStart: Read<AppStartResponse> = record({
  style: measures,
  app_settings: settings({
    main_page_type: number,
    menu_type: number,
    menu_view: number,
    product_showcases_type: number,
    image_display_type_catalog: number,
    image_display_type_product_card: number,
    add_address_type: number,
    common_code_type: number,
    card_payment_code_type: number,
    cache_ttl: number,
    major_app_version: number,
  }),
  signup_settings: ifGiven(settings({ time_step: number })),
  shop_settings: settings({
    sale_points: records(salePointFields),
    brands: records({}),
    showcases: records({ city_ids: ifGiven(list()) }),
    delivery_payment_groups: records({
      delivery: flag,
      takeaway: flag,
      preorder: flag,
      in_institution: flag,
      sale_point_ids: list(),
      condition: map(map(flag)),
      delivery_override: map(record({ showcases: list() })),
    }),
    interval_settings: record({ interval_days: map(record({ available: flag })) }),
    delivery_time_min_minutes: number,
    creating_order_time_minutes: number,
    min_order_time_from_outlet_work: number,
    time_during_close_outlet: number,
    delivery_time_step_minutes: number,
    delivery_add_days: number,
  }),
  integration_settings: settings({}),
});

/** One entry of the server's side or bottom menu. */
export interface MenuItem {
  action: string;
  action_param?: string | null;
  title: string;
  icon?: string;
  /** Filled in by the app from `icon`. */
  class?: string;
  element_code?: string;
  is_unusual_icon?: boolean;
  unusual_img?: string;
  unusual_border_width?: number;
  unusual_border_color?: string;
  unusual_border_radius?: number;
}

export interface MainMenuReply extends ApiReply {
  side_menu: MenuItem[];
  bottom_menu: MenuItem[];
}

/**
 * Both menus share this reader, so a missing menu becomes an empty list.
 */
const menu: Read<MenuItem[]> = records({
  is_unusual_icon: flag,
  unusual_border_width: number,
  unusual_border_radius: number,
});

export const mainMenu: Read<MainMenuReply> = record({ side_menu: menu, bottom_menu: menu });
