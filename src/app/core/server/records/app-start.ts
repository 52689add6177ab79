import type { ApiReply } from './api-reply';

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
  style?: Record<string, unknown>;
  /** Texts by dotted key. */
  app_variables?: Record<string, string>;
  app_settings: Record<string, unknown>;
  signup_settings?: Record<string, unknown>;
  shop_settings: Record<string, unknown>;
  integration_settings?: Record<string, unknown>;
}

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
