import { computed, inject, Injectable, signal } from '@angular/core';
import type { AcquiringCard } from '../../core/server';
import { CartStateService } from '../params/cart-state-service';
import { lastUsedCard } from './last-used-card';

/** The saved card that pays the order, the same for the screen that shows it and for the request that charges it. */
@Injectable({ providedIn: 'root' })
export class PaymentCard {
  private readonly cartState = inject(CartStateService);
  /** As the server last listed them; null until then. */
  private readonly saved = signal<AcquiringCard[] | null>(null);

  /**
   * The guest's choice, else the card that was last used; null for another card. Nothing takes the place of a chosen
   * card that is saved no more.
   */
  readonly id = computed(() => {
    const saved = this.saved();
    const { acquiringCardId, acquiringCardChanged } = this.cartState;
    if (!acquiringCardChanged) return (saved && lastUsedCard(saved)?.id) || null;
    return !saved || saved.some(({ id }) => id === acquiringCardId) ? acquiringCardId : null;
  });

  know(saved: AcquiringCard[]): void {
    this.saved.set(saved);
  }
}
