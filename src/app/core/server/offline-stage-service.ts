import { inject, Injectable, Injector } from '@angular/core';
import { InitializableService } from '../start/initializable-service';
import { ApiCachedService } from './api-cached-service';
import { ApiService } from './api-service';

/** Keeps copies at hand for a guest without a connection. The app's start waits for it. */
@Injectable({ providedIn: 'root' })
export class OfflineStageService extends InitializableService {
  private readonly api = inject(ApiService);
  private readonly injector = inject(Injector);

  constructor() {
    super([inject(ApiCachedService), inject(ApiService)]);
  }

  /** Refreshes the copies at best effort: it never fails, so that it stops neither a start nor a login. */
  async cacheOfflineData(): Promise<void> {
    const copies = await Promise.allSettled([this.api.buyerInfo(), this.cacheCode()]);
    for (const copy of copies) if (copy.status === 'rejected') console.error(copy.reason);
  }

  /** The code that pays with the buyer's card, or the common one without a card. */
  private async cacheCode(): Promise<void> {
    const { AcquiringCardsStore } = await import('../../order/cards');
    const cards = this.injector.get(AcquiringCardsStore);
    await cards.load(true);
    const card = cards.list.at(0);
    await this.api.generateCode(card ? { card_payment: true, card_id: card.id } : { card_payment: false });
  }
}
