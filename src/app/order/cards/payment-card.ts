import { computed, inject, Injectable, signal } from '@angular/core';
import type { AcquiringCard } from '../../core/server';
import { CartStateService } from '../params/cart-state-service';
import { lastUsedCard } from './last-used-card';

/** The saved card that pays the order, the same for the screen that shows it and for the request that charges it. */
@Injectable({ providedIn: 'root' })
export class PaymentCard {
  private readonly cartState = inject(CartStateService);
  private readonly list = signal<AcquiringCard[]>([]);
  /** The saved cards as the server last listed them. */
  readonly saved = this.list.asReadonly();

  /**
   * The guest's choice, else the card that was last used; null for another card. Nothing takes the place of a chosen card
   * that is not in the list, and it is not charged either: no screen could name it.
   */
  readonly id = computed(() => {
    const { acquiringCardId, acquiringCardChanged } = this.cartState;
    const card = acquiringCardChanged
      ? this.saved().find(({ id }) => id === acquiringCardId)
      : lastUsedCard(this.saved());
    return card?.id ?? null;
  });

  know(saved: AcquiringCard[]): void {
    this.list.set(saved);
  }
}
