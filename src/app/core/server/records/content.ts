/*
 * Reads content pages, ratings, messages, the sign-up page and recipes. The readers at the end
 * turn lists into arrays and convert numbers and flags, while HTML, times and JSON text go on as
 * sent to whoever shows them. The main list of a reply becomes empty when missing, but lists under
 * `ifGiven` stay undefined, so code that uses those has to check first.
 */
import { flag, ifGiven, list, number, type Read, record, records } from '../reading';
import type { ApiReply, ListReply } from './api-reply';

export interface ContentItem {
  id: string;
  title?: string;
  show_title?: boolean;
  /** HTML */
  text?: string;
  images?: string[];
  /** Width divided by height; nothing and 0 count as 1. */
  image_ratio?: number | null;
  /** HTML with a frame. */
  video_url?: string;
  button_text?: string;
  button_action?: string;
  button_action_param?: string;
  button_script_action_id?: string;
  button_element_code?: string;
  physical_sale_point?: { organization_brand_ids?: string; address_coord?: string };
  custom_css?: string;
}

export interface ContentItemReply extends ApiReply {
  item: ContentItem;
}

export interface ContentCategoryReply extends ApiReply {
  category: { id?: string; title: string };
  list: Pick<ContentItem, 'id' | 'title' | 'text' | 'images'>[];
}

export interface BrandRating {
  date: string;
  /** The server's own spelling. */
  sale_poin_name?: string;
  rating: number;
  message?: string;
}

export interface BrandRatingRequest {
  salePointId: string | null;
  orderId: string | null;
  rating: number;
  message: string;
  type: string;
  images: string[];
}

export interface PushMessage {
  id: string;
  created_at: string;
  read: boolean;
  message: string;
  /** Set on the buyer's own feedback. */
  rating?: number | null;
  /** JSON text of a list of `src`, `width`, `height`. */
  images?: string | null;
  answer_message?: string;
  answered_at?: string;
  push_image_url?: string;
  push_button_title?: string;
  push_button_action_code?: string;
  push_button_action_params?: string;
}

export interface SignupPageSettings {
  organization_id?: string;
  send_to_email?: string | null;
  send_to_phone?: string | null;
  service_list?: string[];
  time_step?: number;
  /** "HH:MM" */
  time_from?: string;
  time_till?: string;
  is_address_required?: boolean;
}

export interface SignUpRequest {
  datetime: string;
  comment: string;
  service: string | null;
  salePointId: string | null;
  person: number | null;
}

export interface Recipe {
  card_image: string;
}

export interface PushDevice {
  /** The push registration token. */
  id: string;
  platform: string;
  version: string;
  browserName: string;
  browserVersion: string;
}

/**
 * Null `images` become undefined, so one check covers null and missing. An `image_ratio` of "1.5"
 * becomes 1.5, but null and 0 pass unchanged: whoever uses the ratio has to put 1 in their place.
 */
export const contentItem: Read<ContentItemReply> = record({
  item: record({ show_title: flag, images: ifGiven(list()), image_ratio: number }),
});

/**
 * If the entries come as a map, its keys are lost, so each entry needs its own `id`. The order is
 * then that of `Object.values`, with whole-number keys first and ascending: {"10": a, "2": b}
 * gives [b, a].
 */
export const contentCategory: Read<ContentCategoryReply> = record({
  list: records({ images: ifGiven(list()) }),
});

export const ratings: Read<ApiReply & { rating_list: BrandRating[] }> = record({
  rating_list: records({ rating: number }),
});

/**
 * `images` must stay without an entry here: it is one JSON text, and `list` would make an empty
 * list of it.
 */
export const messages: Read<ListReply<PushMessage>> = record({
  list: records({ read: flag, rating: number }),
});
/**
 * A missing count stays undefined and doesn't become 0.
 */
export const unreadMessages: Read<ApiReply & { num_of_messages: number }> = record({
  num_of_messages: number,
});

export const signupPage: Read<ApiReply & { data: SignupPageSettings }> = record({
  data: record({ service_list: ifGiven(list()), time_step: number, is_address_required: flag }),
});

export const recipes: Read<ListReply<Recipe>> = record({ list: records({}) });
