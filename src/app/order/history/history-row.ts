import { formatDate, readServerDate } from '../../core/dates';
import { type OrderHistoryItem, type Purchase, type PurchaseLine } from '../../core/server';
import { readPictures } from '../../ui/pictures';

const IN_PROGRESS = 1;
const DONE = 2;

/** An order or a purchase, as a list shows it. */
export interface HistoryRow {
  /** Of the order or the purchase, whichever the list is about. */
  id: string;
  /** An order that is neither in progress nor done is not shown. */
  isBlank: boolean;
  isInProgress: boolean;
  purchaseId?: string;
  date: string;
  /** Absent for a purchase at the till. */
  order?: { code: string; isExternal: boolean };
  /** The order that may be repeated. */
  repeatId?: string;
  bonuses?: number;
  /** When an order in progress is expected; empty for the others. */
  delivery: string;
  lines: (PurchaseLine & { picture?: string })[];
  status: string;
  /** Empty when the server does not tell. */
  sum: number | string;
}

export function orderRow(order: OrderHistoryItem): HistoryRow {
  const isInProgress = order.status === IN_PROGRESS;
  const row = { ...purchaseRow({ ...order, order_id: order.id }), purchaseId: order.purchase_id };
  if (!isInProgress) return { ...row, isBlank: order.status !== DONE };
  return { ...row, isInProgress, date: moment(order.date), bonuses: undefined, delivery: deliveryOf(order) };
}

export function purchaseRow(purchase: Purchase): HistoryRow {
  const { order_id, order_code, external_order_code } = purchase;
  const code = external_order_code || order_code || '';
  return {
    id: purchase.id,
    isBlank: false,
    isInProgress: false,
    purchaseId: purchase.id,
    date: day(purchase.date),
    order: order_id ? { code, isExternal: !!external_order_code } : undefined,
    repeatId: order_id && purchase.status === DONE ? order_id : undefined,
    bonuses: Number(purchase.write_on_bonus) || undefined,
    delivery: '',
    lines: (purchase.items_as_objects ?? []).map((line) => ({ ...line, picture: pictureOf(line) })),
    status: purchase.status_name ?? '',
    sum: purchase.payment_amount ?? '',
  };
}

function deliveryOf({ delivery_date, interval_period }: OrderHistoryItem): string {
  if (!delivery_date) return '';
  if (!interval_period) return moment(delivery_date);
  return `${day(delivery_date)} ${preparePeriod(interval_period)}`.trim();
}

/** "10:00 - 11:30"; empty when the text names no such window. */
function preparePeriod(period: string): string {
  const { start_period, end_period } = (readJson(period) ?? {}) as Record<string, unknown>;
  const times = [start_period, end_period].map((time) => format(time, 'HH:mm'));
  return times.every(Boolean) ? times.join(' - ') : '';
}

function pictureOf({ images_url }: PurchaseLine): string | undefined {
  return (typeof images_url === 'string' ? readPictures(images_url) : images_url)?.[0];
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const day = (date: string) => format(date, 'dd.MM.yyyy');
const moment = (date: string) => format(date, 'dd.MM.yyyy HH:mm');

function format(value: unknown, pattern: string): string {
  const date = readServerDate(value);
  return date ? formatDate(date, pattern) : '';
}
