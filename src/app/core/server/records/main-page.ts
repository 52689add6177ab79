import type { ApiReply } from './api-reply';

/** A phone country; in the mask "*" stands for one digit. */
export interface CountryInfo {
  code: string;
  name: string;
  phone_code: string;
  image_url: string;
  mask: string;
}

interface BalanceCard {
  balance_total?: number;
  balance_accumulated?: number;
  balance_action?: number;
  balance_present?: number;
  next_expire?: { balance: number; expire_at: string } | null;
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

export interface GroupTransition {
  order_from: number;
  order_to: number;
  buyer_group_from_name: string;
  buyer_group_to_name: string;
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
