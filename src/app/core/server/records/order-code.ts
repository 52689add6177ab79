import { ifGiven, number, type Read, record, records } from '../reading';
import type { ApiReply } from './api-reply';

export interface OrderCodeRequest {
  card_payment: boolean;
  card_id?: string;
}

export interface OrderCodeTemplate {
  order_code: string;
  /** 1 text, 2 EAN-13, 3 QR. */
  type: number;
  expired_at: string;
}

/** One code, drawn as the caller asked, or a list whose entries know their own type. */
export interface OrderCodeReply extends ApiReply {
  order_code?: string;
  list?: OrderCodeTemplate[];
}

export const orderCode: Read<OrderCodeReply> = record({ list: ifGiven(records({ type: number })) });
