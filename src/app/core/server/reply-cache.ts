import { inject, Injectable } from '@angular/core';
import { StoragePrefix } from '../platform/storage-prefix';
import { CacheStateService } from '../start/cache-state-service';
import { CacheService } from '../storage/cache-service';
import { StorageService } from '../storage/storage-service';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { takeReplyText } from './reply-text';

export interface ApiCacheEntry {
  /** Milliseconds since the epoch. */
  cacheStart: number;
  response: unknown;
}

const SWEEP_DELAY_MS = 10_000; // the first screen comes first
/** In characters. A slow phone needs more than a frame to store so long a reply. */
const LONG_REPLY = 50_000;
/** The last reply of this endpoint serves a start without a connection, however old it is. */
const NEVER_EXPIRES = 'app-start';

/** Stores the server's replies on the device, by endpoint and request. */
@Injectable({ providedIn: 'root' })
export class ReplyCache {
  private readonly cache = inject(CacheService);
  private readonly storage = inject(StorageService);
  private readonly prefix = inject(StoragePrefix);
  private readonly settings = inject(AppSettingsStateService);
  private readonly memory = inject(CacheStateService);
  private latestStart?: string;

  constructor() {
    setTimeout(() => void this.sweep().catch(console.error), SWEEP_DELAY_MS);
  }

  /** The stored reply, unless it has expired. */
  async find(endpoint: string, body: unknown): Promise<ApiCacheEntry | undefined> {
    const text = await this.cache.get(keyOf(endpoint, body));
    if (!text) return undefined;
    try {
      const entry = JSON.parse(String(text)) as ApiCacheEntry;
      return endpoint === NEVER_EXPIRES || this.isLive(entry) ? entry : undefined;
    } catch (error) {
      console.warn(`[ApiHelperService] POST CACHED error for URL ${endpoint}`, error);
      return undefined;
    }
  }

  /**
   * Returns the function that stores the reply. Call this before the request: then a reply that comes after a logout is
   * not stored.
   */
  keeper(endpoint: string, body: unknown, setForOffline: boolean): (reply: unknown) => void {
    const { generation } = this.memory;
    const key = keyOf(endpoint, body);
    return (response) => {
      if (generation !== this.memory.generation) return;
      if (endpoint === NEVER_EXPIRES) this.latestStart = key;
      const text = takeReplyText(response);
      this.write(key, `{"cacheStart":${Date.now()},"response":${text}}`);
      if (setForOffline) this.write(endpoint, text);
    };
  }

  /**
   * Removes a reply when the guest has changed what it tells. The copy for times without a connection stays: an old one
   * is better than none.
   */
  async forget(endpoint: string, body: unknown): Promise<void> {
    await this.cache.remove(keyOf(endpoint, body));
  }

  /** Removes old replies. Requests differ by time, place and phone number, so their replies would fill the device. */
  private async sweep(): Promise<void> {
    if (!this.settings.cache_ttl) return;
    const { keys } = await this.storage.keys();
    for (const stored of keys.filter((key) => key.startsWith(this.prefix))) {
      const key = stored.slice(this.prefix.length);
      const endpoint = /^([a-z-]+)_{/.exec(key)?.[1];
      if (!endpoint) continue;
      const isNeeded =
        endpoint === NEVER_EXPIRES
          ? !this.latestStart || key === this.latestStart
          : this.isLiveText(await this.cache.get(key));
      if (!isNeeded) await this.cache.remove(key);
      await new Promise((resolve) => setTimeout(resolve)); // reading all of them at once would disturb a scroll
    }
  }

  private isLiveText(text: unknown): boolean {
    const cacheStart = /^{"cacheStart":(\d+)/.exec(String(text))?.[1];
    return this.isLive({ cacheStart: Number(cacheStart) });
  }

  private isLive({ cacheStart }: Pick<ApiCacheEntry, 'cacheStart'>): boolean {
    return (Date.now() - cacheStart) / 1000 < this.settings.cache_ttl;
  }

  private write(key: string, text: string): void {
    if (text.length > LONG_REPLY) this.cache.setAtRest(key, text);
    else this.cache.set(key, text).catch(console.error);
  }
}

function keyOf(endpoint: string, body: unknown): string {
  return `${endpoint}_${typeof body === 'string' ? body : JSON.stringify(body ?? {})}`;
}
