import { inject, Injectable, signal } from '@angular/core';
import { type AcquiringCard, ApiService } from '../../core/server';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { lastUsedCard } from './last-used-card';

/** The saved bank cards as the start needs them: it keeps a payment code of one of them for times without a network. */
@Injectable({ providedIn: 'root' })
export class AcquiringCardsStore {
  private readonly api = inject(ApiService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly cards = signal<AcquiringCard[]>([]);
  private isLoading = false;

  get list(): AcquiringCard[] {
    return this.cards();
  }

  /** By card id. */
  get map(): ReadonlyMap<string, AcquiringCard> {
    return new Map(this.list.map((card) => [card.id, card]));
  }

  get lastUsedCard(): AcquiringCard | null {
    return lastUsedCard(this.list);
  }

  get cardListExists(): boolean {
    return this.list.length > 0;
  }

  get loading(): boolean {
    return this.isLoading;
  }

  getTitle(id: string): string {
    const card = this.map.get(id);
    return card ? `${card.card_type} ${card.card_number}` : '';
  }

  /** Does nothing unless `isAllowed`, or while a load runs. A failure leaves the list as it was. */
  async load(isAllowed = false, force = false): Promise<void> {
    if (!isAllowed || this.isLoading) return;
    this.isLoading = true;
    try {
      const { data } = await this.api.loadAcquiringCard(
        { acquiring_id: this.shop.acquiring_id || null },
        force,
      );
      this.cards.set(data ?? []);
    } catch (error) {
      console.warn(error);
    } finally {
      this.isLoading = false;
    }
  }
}
