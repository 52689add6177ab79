import type { ApiReply } from './api-reply';
import type { SalePoint } from './sale-point';

export interface RegisterTableResult extends ApiReply {
  table_id: string;
  table_title: string;
  showcase_id: string;
  physical_sale_point: SalePoint;
}

export interface TableStatus extends ApiReply {
  found: boolean;
  open: boolean;
}

export interface PrepaymentBill extends ApiReply {
  items: { name: string; quantity: number; price: number }[];
}
