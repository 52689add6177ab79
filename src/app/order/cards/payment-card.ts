import { computed, inject, Injectable, signal } from '@angular/core';
import type { AcquiringCard } from '../../core/server';
import { CartStateService } from '../params/cart-state-service';
import { lastUsedCard } from './last-used-card';

/** The saved card that pays. The screen that shows it and the request that charges it both ask here. */
@Injectable({ providedIn: 'root' })
export class PaymentCard {
  private readonly cartState = inject(CartStateService);
  private readonly list = signal<AcquiringCard[]>([]);
  /** The saved cards as the server last listed them. */
  readonly saved = this.list.asReadonly();

  /**
   * The card that the guest has chosen, else the one that was used last; null for another card. If the chosen card is
   * not in the list, no other takes its place, and it is not charged either: no screen could show its number.
   */
  readonly id = computed(() => this.chosenOf(this.saved(), lastUsedCard(this.saved())));

  /** The same for a payment by code at the till, where only a recurrent card can pay. The first of them is proposed. */
  readonly idAtTill = computed(() => {
    const cards = this.saved().filter(isRecurrent);
    return this.chosenOf(cards, cards.at(0));
  });

  /** If only the recurrent cards were asked for, the others stay as they were. */
  know(listed: AcquiringCard[], onlyRecurrent = false): void {
    this.list.update((saved) =>
      onlyRecurrent ? [...saved.filter((card) => !isRecurrent(card)), ...listed] : listed,
    );
  }

  private chosenOf(cards: AcquiringCard[], proposed?: AcquiringCard | null): string | null {
    const { acquiringCardId, acquiringCardChanged } = this.cartState;
    const card = acquiringCardChanged ? cards.find(({ id }) => id === acquiringCardId) : proposed;
    return card?.id ?? null;
  }
}

function isRecurrent({ is_recurrent }: AcquiringCard): boolean {
  return !!is_recurrent;
}
