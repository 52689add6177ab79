import { ifGiven, list, map, number, type Read, record, records } from '../reading';
import type { ApiReply, ListReply } from './api-reply';
import { productFields, type ServerProduct } from './catalogue';

export interface PageRequest {
  /** The number of entries already shown. */
  offset?: number;
  limit?: number;
}

/** More entries exist while a page is as long as `limit`. */
export interface PageReply<Entry> extends ListReply<Entry> {
  limit: number;
}

export interface PurchaseLine {
  name: string;
  /** In lists: JSON text of a list of picture addresses. */
  images_url?: string | string[];
  /** In the details. */
  images?: string[] | null;
  unit_type?: 'weight' | 'piece' | '' | null;
  quantity?: number | string | null;
  price?: number | string | null;
  amount?: number | string | null;
}

export interface OrderHistoryItem {
  id: string;
  purchase_id?: string;
  /** 1 in progress, 2 finished. */
  status: number;
  status_name: string;
  date: string;
  order_code?: string;
  external_order_code?: string;
  delivery_date?: string;
  /** JSON text of `start_period` and `end_period`. */
  interval_period?: string | null;
  write_on_bonus?: number;
  payment_amount?: number | string | null;
  items_as_objects?: PurchaseLine[];
}

export interface Purchase {
  id: string;
  date: string;
  /** 2 finished. */
  status?: number;
  status_name?: string;
  order_id?: string | null;
  order_code?: string;
  external_order_code?: string;
  /** An order type code; absent for a purchase made at a till. */
  order_type?: number | null;
  write_on_bonus?: number;
  write_off_bonus?: number;
  discount?: number;
  payment_amount?: number | string | null;
  physical_sale_point_id?: string;
  physical_sale_point_name?: string;
  /** A text for each line. */
  items?: string[];
  items_as_objects?: PurchaseLine[];
}

export interface PurchaseInfo extends ApiReply {
  purchase?: Omit<Purchase, 'items'> & { items?: PurchaseLine[] };
  order?: {
    id?: string;
    order_code?: string;
    external_order_code?: string;
    delivery_address?: { city?: string; street?: string; house?: string; apartment?: string };
  } | null;
}

/** The cart of an earlier order, to be filled again. */
export interface CopyOrderReply extends ApiReply {
  cart?: {
    product: ServerProduct;
    feature_id: string;
    count: number;
    modifiers?: { single?: Record<string, number>; groups?: Record<string, Record<string, number>> };
  }[];
  skippedProducts?: unknown[];
}

const lines: Read<PurchaseLine[] | undefined> = ifGiven(records({ images: ifGiven(list()) }));

export const orders: Read<PageReply<OrderHistoryItem>> = record({
  list: records({
    status: number,
    write_on_bonus: number,
    payment_amount: number,
    items_as_objects: lines,
  }),
  limit: number,
});

const purchaseFields = {
  status: number,
  order_type: number,
  write_on_bonus: number,
  write_off_bonus: number,
  discount: number,
  payment_amount: number,
  items_as_objects: lines,
};

export const purchases: Read<PageReply<Purchase>> = record({
  list: records({ ...purchaseFields, items: ifGiven(list()) }),
  limit: number,
});
export const purchaseInfo: Read<PurchaseInfo> = record({
  purchase: record({ ...purchaseFields, items: lines }),
});

export const copiedOrder: Read<CopyOrderReply> = record({
  cart: ifGiven(
    records({
      product: record(productFields),
      count: number,
      modifiers: record({ single: map(number), groups: map(map(number)) }),
    }),
  ),
  skippedProducts: ifGiven(list()),
});
