/*
 * Renames the server's `active` and `hidden` flags for the catalogue, and turns a missing list
 * into an empty one.
 */
import type { ServerCategory } from '../../core/server';

export interface ShopCategory extends Omit<ServerCategory, 'active' | 'hidden'> {
  is_active?: boolean;
  is_hidden?: boolean;
}

export function toShopCategories(list: readonly ServerCategory[] | null | undefined): ShopCategory[] {
  return (list ?? []).map(({ active, hidden, ...rest }) => ({
    ...rest,
    is_active: active,
    is_hidden: hidden,
  }));
}
