import { Injectable } from '@angular/core';
import { CacheId, cacheIdOf, isOfMenus, isOfTill } from './cache-id';
import { Latest } from './latest';

export interface MemoryCacheEntry {
  /** Milliseconds since the epoch. */
  expiry: number;
  response: unknown;
  timeout: ReturnType<typeof setTimeout>;
}

const SURVIVE_CITY_CHANGE: readonly string[] = [
  CacheId.USER_STATUS_LIST,
  CacheId.BUYER_INFO,
  CacheId.ACQUIRING_CARDS,
];

/** A till scans the guest's code first, and books when the bill is paid. */
const TILL_BOOKS_MS = 15 * 60_000;

/** The one memory cache of replies, shared by every page store. */
@Injectable({ providedIn: 'root' })
export class CacheStateService {
  /** By id, or by id and question. */
  private readonly entries = new Map<string, MemoryCacheEntry>();
  /** By id: the order in which replies were asked for. */
  private readonly lines = new Map<string, Latest>();
  private clearings = 0;
  private tillBooksUntil = 0;

  /** Changes when the whole cache is emptied. A reply that was asked for before that belongs to another buyer. */
  get generation(): number {
    return this.clearings;
  }

  /** Whether a live reply may be used in place of a load. */
  checkCache(isForceCache: boolean, cacheId?: string): boolean {
    return !isForceCache && !!cacheId && this.entries.has(cacheId) && !this.isCacheTimeOut(cacheId);
  }

  setCache(entry: { cacheId?: string; response: unknown; timeCacheSeconds?: number }): void {
    const { cacheId, response, timeCacheSeconds } = entry;
    if (!cacheId || !timeCacheSeconds) return;
    if (isOfTill(cacheIdOf(cacheId)) && Date.now() < this.tillBooksUntil) return;
    clearTimeout(this.entries.get(cacheId)?.timeout);
    const lifetime = timeCacheSeconds * 1000;
    this.entries.set(cacheId, {
      expiry: Date.now() + lifetime,
      response,
      timeout: setTimeout(() => this.entries.delete(cacheId), lifetime),
    });
  }

  /**
   * Returns the function that keeps the reply. Call this before the request: a reply that comes late then neither replaces
   * that of a later request, nor brings back what was removed meanwhile.
   */
  keeper(cacheId = '', timeCacheSeconds?: number): (response: unknown) => void {
    const line = this.lines.get(cacheId) ?? new Latest();
    this.lines.set(cacheId, line);
    const { isOvertaken, take } = line.line();
    return (response) => {
      if (isOvertaken()) return;
      take();
      this.setCache({ cacheId, response, timeCacheSeconds });
    };
  }

  getCache<Reply>(cacheId: string): Reply | undefined {
    return this.entries.get(cacheId)?.response as Reply | undefined;
  }

  clearCacheByType(prefix: string): void {
    this.deleteWhere((id) => id.startsWith(prefix));
  }

  clearCacheWhenCityChanged(): void {
    this.deleteWhere((id) => !SURVIVE_CITY_CHANGE.includes(id));
  }

  /** Also of menus that are on their way. */
  clearMenus(): void {
    this.deleteWhere(isOfMenus);
  }

  /** Whatever is kept may be old. What the till changes may soon be old again, so it is not kept until then. */
  forgetAll(): void {
    this.tillBooksUntil = Date.now() + TILL_BOOKS_MS;
    this.deleteWhere(() => true);
  }

  clearAll(): void {
    this.clearings++;
    this.deleteWhere(() => true);
  }

  /** The replies to all its questions. */
  deleteCache(cacheId: string): void {
    this.deleteWhere((id) => id === cacheId);
  }

  isCacheTimeOut(cacheId: string): boolean {
    const expiry = this.entries.get(cacheId)?.expiry;
    return !!expiry && Date.now() >= expiry;
  }

  private deleteWhere(matches: (id: string) => boolean): void {
    for (const [key, line] of this.lines) if (matches(cacheIdOf(key))) line.line().take();
    for (const [key, { timeout }] of this.entries) {
      if (!matches(cacheIdOf(key))) continue;
      clearTimeout(timeout);
      this.entries.delete(key);
    }
  }
}
