import { inject, Injectable } from '@angular/core';
import { StoragePrefix } from '../platform/storage-prefix';
import { StorageService, type StoredValue } from './storage-service';
import { behind } from './stored-keys';

/** Texts and records in the device storage, behind the organisation's prefix. */
@Injectable({ providedIn: 'root' })
export class CacheService {
  private readonly storage = inject(StorageService);
  private readonly prefix = inject(StoragePrefix);

  async get(key: string): Promise<StoredValue> {
    return (await this.storage.get(behind(this.prefix, key))).value;
  }

  /** A boolean is stored as the empty text: flags go through the settings service. */
  async set(key: string, value: unknown): Promise<void> {
    await this.storage.set(behind(this.prefix, key), toText(key, value));
  }

  /** For a long text, which is written when the guest rests or leaves the app. */
  setAtRest(key: string, text: string): void {
    this.storage.setLater(behind(this.prefix, key), () => text);
  }

  async remove(key: string): Promise<void> {
    await this.storage.remove(behind(this.prefix, key));
  }
}

function toText(key: string, value: unknown): string {
  if (typeof value === 'string' || typeof value === 'number') return String(value);
  if (typeof value !== 'object' || value === null) return '';
  try {
    return JSON.stringify(value);
  } catch (error) {
    console.warn(`[CacheService] SET error for key ${key} and value ${value}`, error);
    return '';
  }
}
