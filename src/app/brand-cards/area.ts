import { inject } from '@angular/core';
import type { Area } from '../core/areas';
import { OrgService } from '../core/organisation';
import type { OwnCard } from '../main-page/balance-card';
import { loadCard } from './load-card';

/** Stands in the first script, so that guests of the default card fetch nothing to learn that it is theirs. */
async function balanceCard(): Promise<OwnCard | undefined> {
  const { brand } = inject(OrgService);
  if (!brand || brand === 'casperin' || brand === 'anvessa') return undefined;
  return loadCard(brand);
}

export const BRAND_CARDS_AREA: Area = {
  hooks: { balanceCard: () => Promise.resolve(balanceCard) },
};
