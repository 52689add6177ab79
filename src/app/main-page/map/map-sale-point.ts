import type { GeoPoint, SalePoint, SalePointContentItem, WorkingTimeSchedule } from '../../core/server';
import { weekdayOf } from '../../order/times';

export interface MapSalePoint extends SalePoint {
  /** The picture behind its name in the list. */
  background?: string;
  order_time?: WorkingTimeSchedule | null;
  working_today?: boolean;
}

/** What the list shows beside the server's fields. */
export function toMapSalePoint(point: SalePoint): MapSalePoint {
  const [content] = point.mobile_app_content_items ?? [];
  const order_time = readSchedule(point.order_time);
  return {
    ...point,
    background: content && firstPicture(content),
    order_time,
    working_today: order_time?.in_work && Object.hasOwn(order_time.in_work, weekdayOf(new Date())),
  };
}

/** Nearest first; those whose place is not known keep their order behind them. */
export function nearestFirst(
  points: readonly MapSalePoint[],
  distanceTo: (place: GeoPoint) => number,
): MapSalePoint[] {
  const measured = points.map((point) => {
    const { latitude, longitude } = point;
    return latitude && longitude ? { ...point, distance: distanceTo({ latitude, longitude }) } : point;
  });
  return measured.sort((a, b) => (a.distance ?? Infinity) - (b.distance ?? Infinity) || 0);
}

function readSchedule(schedule: SalePoint['order_time']): WorkingTimeSchedule | null | undefined {
  return typeof schedule === 'string' ? readJson<WorkingTimeSchedule>(schedule) : schedule;
}

function firstPicture({ content_images_preview, content_images }: SalePointContentItem): string | undefined {
  const [preview] = readJson<string[]>(content_images_preview) ?? [];
  return preview ?? readJson<string[]>(content_images)?.[0];
}

function readJson<T>(text: string | undefined): T | undefined {
  try {
    return text ? (JSON.parse(text) ?? undefined) : undefined;
  } catch {
    return undefined;
  }
}
