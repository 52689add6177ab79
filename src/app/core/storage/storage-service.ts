import { inject, Injectable } from '@angular/core';

import { StoragePrefix } from '../platform/storage-prefix';
import { Preferences } from './preferences';
import { AutoloadKeys, isBuyerKey, type PlainKey, type PrefixedKey } from './stored-keys';

type Key = PlainKey | PrefixedKey;
export type StoredValue = string | boolean | null;

/** The device's key-value storage. Keys are used as given; what carries the organisation's prefix brings it along. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly prefix = inject(StoragePrefix);
  /** They survive a clearing, so that the device keeps its identity. */
  private readonly permanentVariables = ['token'];
  private readonly configured = this.configure();

  /** The texts "true" and "false" come back as booleans; records come back as the text they were stored as. */
  async get(key: Key): Promise<{ value: StoredValue }> {
    await this.configured;
    const { value } = await Preferences.get({ key });
    return { value: value === 'true' ? true : value === 'false' ? false : value };
  }

  async set(key: Key, value: unknown): Promise<void> {
    await this.configured;
    await Preferences.set({ key, value: typeof value === 'string' ? value : JSON.stringify(value) });
  }

  async remove(key: Key): Promise<void> {
    await this.configured;
    await Preferences.remove({ key });
  }

  async keys(): Promise<{ keys: string[] }> {
    await this.configured;
    return Preferences.keys();
  }

  async clear(): Promise<void> {
    const permanent = this.permanentVariables.map((name) => this.prefix + name);
    await this.removeWhere((key) => !permanent.includes(key));
  }

  /** Removes what belongs to the buyer who logs out, the stored replies of the server among it. */
  async clearBuyerData(): Promise<void> {
    await this.removeWhere((key) => isBuyerKey(key, this.prefix));
  }

  private async removeWhere(matches: (key: string) => boolean): Promise<void> {
    const { keys } = await this.keys();
    await Promise.all(keys.filter(matches).map((key) => Preferences.remove({ key })));
  }

  private async configure(): Promise<void> {
    await Preferences.configure({ group: 'NativeStorage' });
    const { keys } = await Preferences.keys();
    await Promise.all(keys.map((key) => this.moveOldKey(key)));
  }

  /** Earlier versions of the app kept some keys with a leading dot, or without the organisation's prefix. */
  private async moveOldKey(key: string): Promise<void> {
    if (key.startsWith('.')) {
      await this.move(key, key.slice(1), (value) => value);
    } else if ((AutoloadKeys as readonly string[]).includes(key)) {
      await this.move(key, this.prefix + key, withoutQuotes);
    }
  }

  private async move(from: string, to: string, change: (value: string) => string): Promise<void> {
    const { value } = await Preferences.get({ key: from });
    if (value !== null) await Preferences.set({ key: to, value: change(value) });
    await Preferences.remove({ key: from });
  }
}

/** A text that was stored as the JSON text of a text. */
function withoutQuotes(value: string): string {
  if (!value.startsWith('"')) return value;
  try {
    return String(JSON.parse(value));
  } catch {
    return value.slice(1, -1);
  }
}
