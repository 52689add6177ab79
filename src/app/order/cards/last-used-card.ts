import { readServerDate } from '../../core/dates';
import type { AcquiringCard } from '../../core/server';

/** The card that was used last. One without a readable date is taken only when it is the first. */
export function lastUsedCard(cards: AcquiringCard[]): AcquiringCard | null {
  const usedAt = ({ last_used_at }: AcquiringCard) => Number(readServerDate(last_used_at));
  return cards.reduce<AcquiringCard | null>(
    (pick, card) => (!pick || usedAt(card) > usedAt(pick) ? card : pick),
    null,
  );
}
