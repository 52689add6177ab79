import type { SalePoint, SalePointContentItem, WorkingTimeSchedule } from '../../core/server';
import { weekdayOf } from '../../order/moments';
import { readSchedule } from '../../order/settings';
import { readPictures } from '../../ui/pictures';

export interface MapSalePoint extends SalePoint {
  /** The picture behind its name in the list. */
  background?: string;
  order_time?: WorkingTimeSchedule | null;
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

function firstPicture({ content_images_preview, content_images }: SalePointContentItem): string | undefined {
  return readPictures(content_images_preview)[0] ?? readPictures(content_images)[0];
}
