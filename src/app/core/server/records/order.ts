import { flag, id, ifGiven, list, map, number, type Read, record, records } from '../reading';
import { plainText } from '../../texts/plain-text';
import type { ApiReply, ListReply } from './api-reply';
import { productFields, type ServerProduct } from './catalogue';
import { blockFields, type ServerBlock } from './main-page';
import { type DeliveryIntervalPeriod, intervalPeriod } from './server-state';

/** Chosen quantities by modifier id. */
export interface CartRequestModifiers {
  single?: Record<string, number>;
  groups?: Record<string, number>;
}

export interface CartRequestKit {
  groups: Record<string, { id: string; modifiers?: CartRequestModifiers }>;
}

export interface CartRequestItem {
  id: string;
  count: number;
  feature_id: string;
  is_promotional?: boolean;
  modifiers?: CartRequestModifiers;
  kit?: CartRequestKit;
  where_added?: string;
  recommend_slider_id?: string;
}

export interface CalcCartRequest {
  delivery_type: null;
  delivery_address_id: null;
  items: CartRequestItem[];
  writeOffType: 'fix' | 'max';
  writeOffBonus: number;
  promocodeText: string;
  delivery_date: string | null;
  is_nearest_delivery_time: boolean;
  brand_id: string | null;
  order_time?: string | null;
  physical_sale_point_id?: string | null;
}

/** A product in the calculated cart, with the modifiers and the kit that the buyer chose. */
export interface CalcedProduct extends Omit<ServerProduct, 'modifiers_info'> {
  modifiers_info?: CartRequestModifiers;
  kit_info?: CartRequestKit;
}

export interface CalcedCart extends ApiReply {
  items?: { product?: CalcedProduct; amount: number; count: number }[];
  buyer_name?: string;
  buyer_phone?: string;
  /** Nothing stands against placing the order. */
  canOrder?: boolean;
  purchaseAmount?: number;
  /** After bonuses and with what is charged for the delivery. */
  paymentAmount?: number;
  discountKorvala?: number;
  /** Bonuses that pay for a part of the order, and as many as may. */
  writeOffBonus?: number;
  maxWriteOffBonus?: number;
  errorMessages?: string[];
  warningMessages?: string[];
  /** What the buyer may want to add; who draws the blocks knows the fields of each kind. */
  blocks?: Partial<ServerBlock>[];
}

const chosenModifiers: Read<CartRequestModifiers> = record({ single: map(number), groups: map(number) });

/** The guest reads them as text, whatever the server has made of them. */
const notices: Read<string[]> = (sent) => list(plainText as Read<string>)(sent).filter(Boolean);

export const calcedCart: Read<CalcedCart> = record({
  items: ifGiven(
    records({
      product: record({
        ...productFields,
        modifiers_info: chosenModifiers,
        kit_info: record({ groups: map(record({ id, modifiers: chosenModifiers })) }),
      }),
      amount: number,
      count: number,
    }),
  ),
  canOrder: flag,
  purchaseAmount: number,
  paymentAmount: number,
  discountKorvala: number,
  writeOffBonus: number,
  maxWriteOffBonus: number,
  errorMessages: notices,
  warningMessages: notices,
  blocks: ifGiven(records(blockFields)),
});

export interface PlaceOrderRequest {
  phone: string;
  name: string;
  surname: string;
  middle_name: string;
  date: string | null;
  comment: string;
  changeFrom: number | string | null;
  payment_type: string;
  writeOffType: 'fix' | 'max';
  write_off_bonus: number;
  promocodeText: string;
  items: CartRequestItem[];
  delivery_type: string;
  interval_period: DeliveryIntervalPeriod;
  persons: number;
  cutlery: Record<string, number> | null;
  is_nearest_delivery_time: boolean;
  brand_id: string | null;
  order_time: string | null;
  allowCardBinding: boolean;
  card_id?: string;
  physical_sale_point_id?: string | null;
}

export interface EditOrderRequest extends PlaceOrderRequest {
  order_id: string;
  order_type: number | null;
}

export interface PlaceOrderResult extends ApiReply {
  order_id: string;
  order_code?: string;
  external_order_code?: string;
  payment_amount?: number;
  discount_korvala?: number;
  write_off_bonus?: number;
  shipping_date?: string;
  interval_period?: DeliveryIntervalPeriod;
  continue_payment?: boolean;
  payment_url?: string;
  payment_id?: string;
  /** HTML that takes the place of the result. */
  error?: string;
}

/** Intervals by day, "YYYY-MM-DD"; times are "HH:MM". */
export type RemoteDeliveryIntervals = Record<string, { id: string; start: string; end: string }[]>;

/** A present as the server sends it. */
export interface ServerPresent {
  id: string;
  external_id: string;
  name: string;
  /** JSON text of a list of picture addresses. */
  images_url?: string | null;
  /** 0 in an order and at the till, 1 in an order only, 2 at the till only. */
  realization_channel: number;
  /** A set text such as "{12,15}". */
  physical_sale_point_ids?: string | null;
  expire_at?: string | null;
}

export interface AcquiringCard {
  id: string;
  card_type: string;
  card_number: string;
  last_used_at?: string;
  /** Pays without the guest's confirmation at the bank. */
  is_recurrent?: boolean;
}

export interface AcquiringCardListRequest {
  acquiring_id?: string | null;
  only_recurrent?: boolean;
}

export interface AcquiringCardListReply extends ApiReply {
  data: AcquiringCard[];
}

/** `status` is 1 while it is not paid yet, 2 or 3 when it is paid, 4 when it was refused. */
export interface AcquiringStatusReply extends ApiReply {
  status: number;
}

export const placedOrder: Read<PlaceOrderResult> = record({
  payment_amount: number,
  discount_korvala: number,
  write_off_bonus: number,
  interval_period: intervalPeriod,
  continue_payment: flag,
});

export const deliveryIntervals: Read<ApiReply & { intervals: RemoteDeliveryIntervals }> = record({
  intervals: map(records({})),
});
export const presents: Read<ListReply<ServerPresent>> = record({
  list: records({ id, realization_channel: number }),
});
export const savedCards: Read<AcquiringCardListReply> = record({ data: records({ is_recurrent: flag }) });
export const paymentStatus: Read<AcquiringStatusReply> = record({ status: number });
