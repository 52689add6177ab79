import { flag, number, type Read, record, records } from '../reading';
import type { ApiReply } from './api-reply';
import { type SalePoint, salePointFields } from './sale-point';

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

export const table: Read<RegisterTableResult> = record({ physical_sale_point: record(salePointFields) });
export const tableStatus: Read<TableStatus> = record({ found: flag, open: flag });
export const bill: Read<PrepaymentBill> = record({ items: records({ quantity: number, price: number }) });
