/*
 * Reads stored replies from the cache and passes them through the same kind of reader for each
 * endpoint, giving null where none can be read.
 */
import { inject, Injectable } from '@angular/core';
import { InitializableService } from '../start/initializable-service';
import { CacheService } from '../storage/cache-service';
import { firstReaders } from './first-readers';
import type { AppStartResponse, BuyerInfo, OrderCodeReply } from './records';

/** The last replies that serve a start without a connection. */
@Injectable({ providedIn: 'root' })
export class ApiCachedService extends InitializableService {
  private readonly cache = inject(CacheService);

  constructor() {
    super('ApiCachedService', []);
  }

  async isClientBuyerLogin(): Promise<boolean> {
    return (await this.cache.get('isClientBuyerLogin')) === true;
  }

  appStart(): Promise<AppStartResponse | null> {
    return this.read('app-start');
  }

  buyerInfo(): Promise<BuyerInfo | null> {
    return this.read('buyer-info');
  }

  generateCode(): Promise<OrderCodeReply | null> {
    return this.read('order-code-generate');
  }

  private async read<Reply>(endpoint: string): Promise<Reply | null> {
    const text = await this.cache.get(endpoint);
    try {
      // Missing or empty text becomes "null", which parses without an error. Broken JSON or a
      // failing reader ends in the catch, whereas a failure of the cache itself reaches the
      // caller.
      return firstReaders[endpoint](JSON.parse(String(text || null))) as Reply | null;
    } catch {
      return null;
    }
  }
}
