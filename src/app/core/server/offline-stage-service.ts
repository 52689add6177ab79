import { inject, Injectable } from '@angular/core';
import { AreasService } from '../areas/areas-service';
import { InitializableService } from '../start/initializable-service';
import { ApiCachedService } from './api-cached-service';
import { ApiService } from './api-service';

/** Keeps copies for a guest without a connection. The start of the app waits for this service. */
@Injectable({ providedIn: 'root' })
export class OfflineStageService extends InitializableService {
  private readonly api = inject(ApiService);
  private readonly areas = inject(AreasService);

  constructor() {
    super('OfflineStageService', [inject(ApiCachedService), inject(ApiService)]);
  }

  /** Loads the copies anew. Never fails, so that neither the start nor a login stops here. */
  async cacheOfflineData(): Promise<void> {
    const copies = await Promise.allSettled([this.api.buyerInfo(), this.cacheCode()]);
    for (const copy of copies) if (copy.status === 'rejected') console.error(copy.reason);
  }

  /** Stores the code that pays with the buyer's card, or the common code when there is no card. */
  private async cacheCode(): Promise<void> {
    const [cardId] = await this.areas.call('cardForOfflineCode');
    await this.api.generateCode(cardId ? { card_payment: true, card_id: cardId } : { card_payment: false });
  }
}
