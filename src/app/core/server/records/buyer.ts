/*
 * Reads the buyer's profile, the answer to a change of it, and the list of bonus transactions. The
 * first two share `buyerFields`, so a field added there is read in both replies. Names, dates and
 * genders pass through as sent, nulls included.
 */
import { type Fields, flag, number, type Read, record, records } from '../reading';
import type { ApiReply, ListReply } from './api-reply';

export type Gender = 'male' | 'female';

/** The fields of the profile that the buyer may change. */
export interface BuyerProfile {
  name?: string | null;
  surname?: string | null;
  gender?: Gender | null;
  email?: string | null;
  birth_date?: string | null;
  is_refused_receive_messages?: boolean;
  is_agreed_receive_electronic_receipt?: boolean;
  child1_name?: string | null;
  child1_birth_date?: string | null;
  child1_gender?: Gender | null;
  child2_name?: string | null;
  child2_birth_date?: string | null;
  child2_gender?: Gender | null;
  child3_name?: string | null;
  child3_birth_date?: string | null;
  child3_gender?: Gender | null;
  child4_name?: string | null;
  child4_birth_date?: string | null;
  child4_gender?: Gender | null;
  city_id?: string | null;
}

export interface BuyerInfo extends ApiReply, BuyerProfile {
  id?: string;
  client_id?: string;
  phone?: string;
  middle_name?: string | null;
  can_change_birth_date?: boolean;
  balance_total?: number;
}

/**
 * A balance of "120.50" becomes 120.5, and null stays null. `phone` and the ids must not be read
 * with `number`, which would drop leading zeros.
 */
const buyerFields: Fields<BuyerInfo> = {
  is_refused_receive_messages: flag,
  is_agreed_receive_electronic_receipt: flag,
  can_change_birth_date: flag,
  balance_total: number,
};
export const buyerInfo: Read<BuyerInfo> = record(buyerFields);

/**
 * All fields are optional, so a request can carry just what changes. It builds on `BuyerInfo`, so
 * that `phone` fits too, which `BuyerProfile` lacks.
 */
export type BuyerUpdateRequest = Partial<BuyerInfo>;

export interface BuyerUpdateReply extends BuyerInfo {
  /** Set when the change earned points. */
  bonus_amount?: number;
}

export const updatedBuyer: Read<BuyerUpdateReply> = record({ ...buyerFields, bonus_amount: number });

/** The custom content of the status sheet. */
export interface StatusDataInfo extends ApiReply {
  header_text?: string;
  chain_image_url?: string;
  additional_info_text?: string;
  header_custom_css?: string;
  additional_info_custom_css?: string;
}

export interface BonusTransaction {
  /** A leading "-" marks a write-off. */
  transactions_sum: string;
  datetime_local: string;
  expire_at?: string | null;
}

/**
 * The sum has no entry, so "-50" arrives as that text with its sign in front, as the type says;
 * `number` would make -50 of it.
 */
export const transactions: Read<ListReply<BonusTransaction>> = record({ list: records({}) });
