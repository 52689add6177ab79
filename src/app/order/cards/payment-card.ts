import { computed, inject, Injectable, signal } from '@angular/core';
import type { AcquiringCard } from '../../core/server';
import { CartStateService } from '../params/cart-state-service';
import { lastUsedCard } from './last-used-card';

/** The saved card that pays the order. The screen that shows it and the request that charges it both ask here. */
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
