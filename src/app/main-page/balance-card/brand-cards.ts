import type { Type } from '@angular/core';
import type { OrgService } from '../../core/organisation';
import type { BlockCardBase } from './block-card-base';

type Brand = Exclude<Extract<keyof OrgService, `is${string}`>, 'isOrg'>;

/**
 * The brands with a balance card of their own. Its code is fetched for that brand only:
 * `isTavrin: () => import('../../brand-cards/tavrin/block-card-tavrin-component').then((m) => m.BlockCardTavrinComponent),`
 */
export const BRAND_CARDS: Partial<Record<Brand, () => Promise<Type<BlockCardBase>>>> = {};

export function findBrandCard(org: OrgService): (() => Promise<Type<BlockCardBase>>) | undefined {
  const brands = Object.keys(BRAND_CARDS) as Brand[];
  const own = brands.find((brand) => org[brand]);
  return own && BRAND_CARDS[own];
}
