import { inject, Injectable } from '@angular/core';
import { InitializableService } from '../start/initializable-service';
import { ApiCachedService } from './api-cached-service';
import { ApiService } from './api-service';

/** Keeps copies at hand for a guest without a connection. The app's start waits for it. */
@Injectable({ providedIn: 'root' })
export class OfflineStageService extends InitializableService {
  private readonly api = inject(ApiService);

  constructor() {
    super([inject(ApiCachedService), inject(ApiService)]);
  }

  /** Refreshes the copies at best effort: never fails, so that it blocks neither a start nor a login. */
  async cacheOfflineData(): Promise<void> {
    await this.api.buyerInfo().catch(console.error);
  }
}
