import { inject, Injectable } from '@angular/core';
import { AreasService } from '../areas/areas-service';
import { InitializableService } from '../start/initializable-service';
import { ApiCachedService } from './api-cached-service';
import { ApiService } from './api-service';

/** Keeps copies at hand for a guest without a connection. The app's start waits for it. */
@Injectable({ providedIn: 'root' })
export class OfflineStageService extends InitializableService {
  private readonly api = inject(ApiService);
  private readonly areas = inject(AreasService);

  constructor() {
    super('OfflineStageService', [inject(ApiCachedService), inject(ApiService)]);
  }

  /** Refreshes the copies at best effort: it never fails, so that it stops neither a start nor a login. */
  async cacheOfflineData(): Promise<void> {
    const copies = await Promise.allSettled([this.api.buyerInfo(), this.cacheCode()]);
    for (const copy of copies) if (copy.status === 'rejected') console.error(copy.reason);
  }

  /** The code that pays with the buyer's card, or the common one without a card. */
  private async cacheCode(): Promise<void> {
    const [cardId] = await this.areas.call('cardForOfflineCode');
    await this.api.generateCode(cardId ? { card_payment: true, card_id: cardId } : { card_payment: false });
  }
}
