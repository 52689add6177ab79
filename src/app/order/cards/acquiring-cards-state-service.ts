import { type DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { type AcquiringCard, ApiService } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { lastUsedCard } from './last-used-card';
import { PaymentCard } from './payment-card';

interface AcquiringCardsState {
  loading: boolean;
  list: AcquiringCard[];
  lastUsedCard: AcquiringCard | null;
}

/** The buyer's saved bank cards. Every screen that shows them provides its own. */
@Injectable()
export class AcquiringCardsStateService extends BaseStateService<AcquiringCardsState> {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly paymentCard = inject(PaymentCard);

  readonly list$ = this.getComputedProp$('list');
  readonly loading$ = this.getComputedProp$('loading');

  constructor() {
    super({ loading: false, list: [], lastUsedCard: null });
  }

  get list(): AcquiringCard[] {
    return this.getProp('list');
  }

  get lastUsedCard(): AcquiringCard | null {
    return this.getProp('lastUsedCard');
  }

  /**
   * When the load fails, the buyer is told unless `isQuiet`, and this fails too. The list on the device serves only
   * without a network: it may still have a card that was deleted, and lack one that was saved with the last payment.
   */
  fetchCards(force: boolean, destroyRef: DestroyRef, isQuiet = false): Promise<void> {
    return this.runObservable({
      question: { acquiring_id: this.shop.acquiring_id || null },
      source$: (question) => this.api.loadAcquiringCard(question, true),
      next: ({ data }) => {
        this.updateState('list', data ?? []);
        this.updateState('lastUsedCard', lastUsedCard(this.list));
        this.paymentCard.know(this.list);
      },
      error: (failure) => void (isQuiet || this.alerts.error(failure)),
      cacheId: CacheId.ACQUIRING_CARDS,
      isForceCache: force,
      destroyRef,
    });
  }
}
