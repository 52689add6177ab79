/*
 * Reads the main page: its blocks, the phone countries, the balance card and the loyalty ladder.
 * One table of fields, `blockFields`, serves blocks of every kind, and product recommendations in
 * the catalogue use it too. Readers are built from the inside out, the deepest record first, and
 * `mainPage` joins them. Optional lists stay undefined when missing, so a block doesn't gain empty
 * lists that belong to other kinds.
 */
import {
  type Fields,
  flag,
  id,
  ifGiven,
  list,
  map,
  measures,
  number,
  type Read,
  record,
  records,
} from '../reading';
import type { ApiReply } from './api-reply';

/** A phone country; in the mask "*" stands for one digit. */
export interface CountryInfo {
  code: string;
  name: string;
  phone_code: string;
  image_url: string;
  mask: string;
}

/**
 * Read with `measures`, which converts at any depth and deletes nulls: {"balance_total": "300",
 * "next_expire": null} becomes {"balance_total": 300}. A field added here must not be an id or a
 * code, because its digits would become a number.
 */
interface BalanceCard {
  balance_total?: number;
  balance_accumulated?: number;
  balance_action?: number;
  balance_present?: number;
  next_expire?: { balance: number; expire_at: string } | null;
  /** The total as the catalogue has read it from the start: some servers write it so. */
  balanceTotal?: number;
}

/** Numbers are pixels. */
export interface BlockStyle {
  marginVertical?: number;
  marginHorizontal?: number;
  borderWidthVertical?: number;
  borderWidthHorizontal?: number;
  borderColor?: string;
  height?: number;
  buttonHeight?: number;
  buttonInnerSpacing?: number;
  buttonOuterSpacing?: number;
  buttonBackgroundColor?: string;
  buttonTextColor?: string;
  buttonOpacity?: number;
  customCss?: string;
}

/** What every block has; the main page knows the fields of each kind. */
export interface ServerBlock {
  type: string;
  id?: string;
  title?: string;
  element_code?: string;
  style?: BlockStyle;
  image_param?: { width: number; height: number };
}

/** What the kinds of blocks have beside that, as far as it has to be read. */
interface BlockContent {
  params?: {
    balance_detailed?: boolean;
    balance_generate_code?: boolean;
    balance_card_payment_code?: boolean;
  };
  slider_options?: {
    free_mode?: boolean;
    loop?: boolean;
    autoplay?: boolean;
    pager?: boolean;
    show_slide_name?: boolean;
  };
  hide_block_on_main?: boolean;
  slider_content?: { action_params?: string; price?: number; image_width?: number; image_height?: number }[];
  cashbox_products?: { id: string; price: number; images_url?: string[] }[];
  block_content?: object[];
  counter?: { max_value?: number };
  counter_value?: { value: number; expire_at?: number }[];
}

/**
 * Entries for fields that a block lacks do nothing, so a new kind can add its own without touching
 * the others. `action_params` goes through `id` because it may name a product, and products are
 * kept under text keys: 15 becomes "15". Without `ifGiven`, `records` would put an empty
 * `slider_content` into each block that has none.
 */
export const blockFields: Fields<ServerBlock & BlockContent> = {
  style: measures,
  image_param: measures,
  params: record({ balance_detailed: flag, balance_generate_code: flag, balance_card_payment_code: flag }),
  slider_options: record({
    free_mode: flag,
    loop: flag,
    autoplay: flag,
    pager: flag,
    show_slide_name: flag,
  }),
  hide_block_on_main: flag,
  slider_content: ifGiven(
    records({ action_params: id, price: number, image_width: number, image_height: number }),
  ),
  cashbox_products: ifGiven(records({ id, price: number, images_url: ifGiven(list()) })),
  block_content: ifGiven(records({})),
  counter: measures,
  counter_value: ifGiven(records({ value: number, expire_at: number })),
};

export interface GroupTransition {
  order_from: number;
  order_to: number;
  buyer_group_from_name: string;
  buyer_group_to_name: string;
  /**
   * Lists of conditions by key. A key whose value is null is removed in reading, so a lookup by
   * key may find nothing.
   */
  transition_condition_list: Record<string, { value_from: string }[]>;
}

export interface TransitionLeftover {
  leftover_data: {
    leftover: {
      days_till_transition_ability: number;
      data: Record<string, { condition: string; leftovers: { leftover: number }[] }>;
    };
  };
}

/** The loyalty ladder and what is missing for its next rung. */
export interface ClientGroupTransitionLeftover {
  transition_up?: TransitionLeftover[];
  transition_down?: TransitionLeftover[];
  max_level_achieved?: boolean;
  client_group_transitions_list?: GroupTransition[];
}

export interface MainPageRequest {
  city_id?: string;
}

/**
 * `Block` lets a caller that knows the kinds of blocks name their types. It changes nothing at run
 * time: `mainPage` reads all blocks with the same table.
 */
export interface MainPageReply<Block extends ServerBlock = ServerBlock> extends ApiReply {
  blocks?: Block[];
  logo_raw?: string;
  country_code?: string;
  countries?: CountryInfo[];
  is_agreed_receive_electronic_receipt?: boolean;
  profile_filled?: boolean;
  fill_profile_message?: string;
  name?: string;
  phone?: string;
  group?: string;
  /** What the guest has paid so far. */
  payment_amount?: number;
  card?: BalanceCard;
  client_group_transition_leftover?: ClientGroupTransitionLeftover;
}

/**
 * Follows the nesting down to the single number: {"sum": {"leftovers": {"0": {"leftover":
 * "250"}}}} under `data` becomes {"sum": {"leftovers": [{"leftover": 250}]}}. A level that is
 * missing on the way is passed over without an error and stays missing.
 */
const leftovers: Read<TransitionLeftover[] | undefined> = ifGiven(
  records({
    leftover_data: record({
      leftover: record({
        days_till_transition_ability: number,
        data: map(record({ leftovers: records({ leftover: number }) })),
      }),
    }),
  }),
);

/**
 * `phone` and `name` have no entry, since `number` would turn a phone made of digits into a
 * number. An empty ladder may come as [], which `record` leaves alone; its fields then read as
 * undefined.
 */
export const mainPage: Read<MainPageReply> = record({
  blocks: ifGiven(records(blockFields)),
  countries: ifGiven(records({})),
  is_agreed_receive_electronic_receipt: flag,
  profile_filled: flag,
  payment_amount: number,
  card: measures,
  client_group_transition_leftover: record({
    transition_up: leftovers,
    transition_down: leftovers,
    max_level_achieved: flag,
    client_group_transitions_list: ifGiven(
      records({ order_from: number, order_to: number, transition_condition_list: map(records({})) }),
    ),
  }),
});
