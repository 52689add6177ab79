import type { ServerPresent } from '../../core/server';
import { readPictures } from '../../ui/pictures';

/** A gift of the loyalty programme: a product of the shop, matched to the cart by its external id. */
export interface Present extends Omit<ServerPresent, 'images_url' | 'physical_sale_point_ids'> {
  images_url: string[];
  /** Where it can be taken. */
  physical_sale_point_ids: string[];
}

/** `realization_channel`: taken at a sale point only, never in an order. */
export const AT_THE_TILL_ONLY = 2;

/** The server sends the lists as texts. An empty text becomes a list with one empty text. */
export function toPresent(present: ServerPresent): Present {
  const { images_url, physical_sale_point_ids } = present;
  const pictures = readPictures(images_url);
  return {
    ...present,
    images_url: pictures.length ? pictures : [''],
    physical_sale_point_ids: (physical_sale_point_ids ?? '').replace(/^\{|\}$/g, '').split(','),
  };
}

/** What the presents among a product's units would cost. */
export function presentsWorth(
  presents: Pick<Present, 'external_id' | 'realization_channel'>[],
  { external_id, price }: { external_id?: string; price?: number | string },
): number {
  const given = presents.filter(
    (present) => present.external_id === external_id && present.realization_channel !== AT_THE_TILL_ONLY,
  );
  return given.length * (Number(price) || 0);
}
