import { readServerDate } from '../../core/dates';
import type { AcquiringCard } from '../../core/server';

/** The card with the latest use. A card without a readable date neither replaces another nor is replaced. */
export function lastUsedCard(cards: AcquiringCard[]): AcquiringCard | null {
  const usedAt = ({ last_used_at }: AcquiringCard) => Number(readServerDate(last_used_at));
  return cards.reduce<AcquiringCard | null>(
    (pick, card) => (!pick || usedAt(card) > usedAt(pick) ? card : pick),
    null,
  );
}
