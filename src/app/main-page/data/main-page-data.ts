import type { MainPageReply, ServerBlock } from '../../core/server';

export interface BalanceBlockParams {
  balance_detailed?: boolean;
  /** Whether the guest may show the code that identifies them, and the one that pays with a card. */
  balance_generate_code?: boolean;
  balance_card_payment_code?: boolean;
}

export interface BalanceBlock extends ServerBlock {
  type: 'balance';
  params?: BalanceBlockParams;
}

export interface PictureButton {
  title?: string;
  action?: string;
  action_param?: string;
  product_showcase_id?: string;
  element_code?: string;
}

/** A picture with an action of its own, and buttons over it: "button0" to "button4". */
export interface ImageWithButtonsBlock extends ServerBlock, PictureButton {
  type: 'image_with_buttons';
  image?: string;
  button0?: PictureButton | null;
  button1?: PictureButton | null;
  button2?: PictureButton | null;
  button3?: PictureButton | null;
  button4?: PictureButton | null;
}

/** Numbers may come as text. */
export interface ServerSliderOptions {
  /** Where the slider is shown: "all", "main" or "catalog". */
  show_slider_mode?: string;
  slides_per_view?: number | string;
  /** Hundredths of a slide that look in beside the whole ones. */
  slides_offset?: number | string;
  space_between?: number | string;
  free_mode?: boolean;
  loop?: boolean;
  autoplay?: boolean;
  pager?: boolean;
  /** As the slider control takes it. */
  pagination?: object | null;
  show_slide_name?: boolean;
}

export interface Slide {
  file?: string | null;
  name?: string;
  title?: string;
  price?: number | string | null;
  action_code?: string;
  action_params?: string;
  element_code?: string;
  /** The showcase that a tap leads to. */
  upper_block_product_showcase_id?: string;
  showcase_id?: string;
  /** The block that a recommended product came from. */
  parent_slider_id?: string;
  image_width?: number;
  image_height?: number;
}

interface CashboxProduct {
  id: string;
  name: string;
  price: number;
  images_url?: string[];
  product_showcase_id?: string;
  element_code?: string;
}

export interface SliderBlock extends ServerBlock {
  type: 'slider';
  slider_options?: ServerSliderOptions;
  slider_content?: Slide[];
  /** Products to recommend; the page's data turns them into slides. */
  cashbox_products?: CashboxProduct[];
  is_from_main_recommendation?: boolean;
}

export interface TextBlock extends ServerBlock {
  type: 'text';
  text_content?: {
    /** HTML */
    text?: string;
    action_code?: string;
    action_params?: string;
    element_code?: string;
    upper_block_product_showcase_id?: string;
  };
}

export interface BlockButton {
  file?: string;
  action_code?: string;
  action_params?: string;
  upper_block_product_showcase_id?: string;
  element_code?: string;
}

export interface BlockWithButtons extends ServerBlock {
  type: 'block_with_buttons';
  block_content?: BlockButton[];
  /** Whatever it holds, it puts the buttons into one row. */
  block_options?: unknown;
}

export interface WidgetBlock extends ServerBlock {
  type: 'widget';
  widget_hash: string;
}

interface ShtampsOptions {
  iconSize?: 'small' | 'medium' | 'large';
  /** Names of glyphs of the stamp icon set. */
  logo?: string;
  surprise_logo?: string;
  promotion_title?: string;
  promotion_description?: string;
  /** An action code and its parameter. */
  link?: string;
  link_params?: string;
}

/** What the guest has collected at one sale point. */
export interface ShtampCounterValue {
  value: number;
  sale_point_name?: string | null;
  expire_at?: number;
}

/** One stamp promotion, as the server sends it. */
export interface ShtampsItem extends ServerBlock {
  type: 'shtamps';
  hide_block_on_main?: boolean;
  shtamps_options?: ShtampsOptions;
  /** The gift is the last place of `max_value`. */
  counter?: { max_value?: number };
  counter_value?: ShtampCounterValue[];
}

/** All stamp promotions of a page, at the place of the first and with its fields. */
export interface CommonShtampsBlock extends ShtampsItem {
  data: ShtampsItem[];
  isCommon: true;
}

/** The blocks that the page draws. The server may send others. */
export type MainPageBlock =
  | BalanceBlock
  | ImageWithButtonsBlock
  | SliderBlock
  | TextBlock
  | BlockWithButtons
  | WidgetBlock
  | CommonShtampsBlock;

export type ServerMainPage = MainPageReply<MainPageBlock | ShtampsItem>;

export interface MainPageData extends Omit<ServerMainPage, 'blocks'> {
  blocks: MainPageBlock[];
  /** The logo at the size of the balance card. */
  logo: string | null;
  /** Whether a guest was logged in when this came. */
  isLoggedIn: boolean;
}
