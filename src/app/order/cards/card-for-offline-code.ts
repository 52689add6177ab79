import { inject } from '@angular/core';
import { AcquiringCardsStore } from './acquiring-cards-store';

export async function cardForOfflineCode(): Promise<string | undefined> {
  const cards = inject(AcquiringCardsStore);
  await cards.load(true, true); // a stored list may hold a deleted card
  return cards.list.at(0)?.id;
}
