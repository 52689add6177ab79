import { DestroyRef, DOCUMENT, inject, Injectable } from '@angular/core';

import { StoragePrefix } from '../platform/storage-prefix';
import { Preferences } from './preferences';
import { AutoloadKeys, isBuyerKey, isBuyerReply, type PlainKey, type PrefixedKey } from './stored-keys';

type Key = PlainKey | PrefixedKey;
export type StoredValue = string | boolean | null;

/** When the guest has neither touched the screen nor typed for so long, no page turns and no list moves. */
const REST_MS = 3000;
const TOUCHES = ['pointerdown', 'input'];

/**
 * The device's storage of texts under keys. It never fails: what a full device does not take is kept in memory until
 * the app is closed.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly prefix = inject(StoragePrefix);
  /** These keys stay when the storage is cleared, so that the server knows the device again. */
  private readonly permanentVariables = ['token'];
  /** What the device did not take; null for a key that it did not remove. */
  private readonly unsaved = new Map<string, string | null>();
  private readonly configured = this.configure().catch(console.error);
  /** What is written later: the key, and a function that makes the text. */
  private readonly late = new Map<Key, () => string>();
  private rest?: ReturnType<typeof setTimeout>;

  constructor() {
    const page = inject(DOCUMENT);
    const onTouch = () => this.awaitRest();
    const writeWhenLeft = () => void (page.hidden && this.late.forEach((_make, key) => this.writeLate(key)));
    TOUCHES.forEach((type) => page.addEventListener(type, onTouch, { capture: true, passive: true }));
    page.addEventListener('visibilitychange', writeWhenLeft);
    inject(DestroyRef).onDestroy(() => {
      TOUCHES.forEach((type) => page.removeEventListener(type, onTouch, { capture: true }));
      page.removeEventListener('visibilitychange', writeWhenLeft);
      this.late.clear();
    });
  }

  /** The texts "true" and "false" come back as booleans; records come back as the text they were stored as. */
  async get(key: Key): Promise<{ value: StoredValue }> {
    await this.configured;
    const value = this.late.get(key)?.() ?? (await this.read(key));
    return { value: value === 'true' ? true : value === 'false' ? false : value };
  }

  async set(key: Key, value: unknown): Promise<void> {
    this.late.delete(key);
    await this.configured;
    await this.write(key, typeof value === 'string' ? value : JSON.stringify(value));
  }

  /**
   * For a long text: the screen stands still while it is written. That waits until the guest rests or leaves the app,
   * or until no newer text has come for `pauseMs`. Readers get the new text at once.
   */
  setLater(key: Key, make: () => string, pauseMs?: number): void {
    this.late.set(key, make);
    this.awaitRest();
    if (pauseMs) setTimeout(() => this.late.get(key) === make && this.writeLate(key), pauseMs);
  }

  /** Whether a text waits to be written. */
  isLate(key: Key): boolean {
    return this.late.has(key);
  }

  async remove(key: Key): Promise<void> {
    this.late.delete(key);
    await this.configured;
    await this.write(key, null);
  }

  async keys(): Promise<{ keys: string[] }> {
    await this.configured;
    const { keys } = await Preferences.keys().catch(logged({ keys: [] }));
    const kept = [...keys, ...this.unsaved.keys()].filter((key) => this.unsaved.get(key) !== null);
    return { keys: [...new Set([...kept, ...this.late.keys()])] };
  }

  async clear(): Promise<void> {
    const permanent = this.permanentVariables.map((name) => this.prefix + name);
    await this.removeWhere((key) => !permanent.includes(key));
  }

  /** Removes what belongs to the buyer who logs out, also the server's stored replies. */
  async clearBuyerData(): Promise<void> {
    await this.removeWhere((key) => isBuyerKey(key, this.prefix));
  }

  /** For a start with another client token on the same device: its buyer must not see the replies for the last one. */
  async clearBuyerReplies(): Promise<void> {
    await this.removeWhere((key) => isBuyerReply(key, this.prefix));
  }

  private async removeWhere(matches: (key: string) => boolean): Promise<void> {
    [...this.late.keys()].filter(matches).forEach((key) => this.late.delete(key));
    const { keys } = await this.keys();
    await Promise.all(keys.filter(matches).map((key) => this.write(key, null)));
  }

  private async read(key: string): Promise<string | null> {
    // Read the device first, also when `unsaved` has the key: it answers in order, so `unsaved` is up to date after
    // this.
    const { value } = await Preferences.get({ key }).catch(logged({ value: null }));
    const unsaved = this.unsaved.get(key);
    return unsaved === undefined ? value : unsaved;
  }

  private async write(key: string, value: string | null): Promise<void> {
    try {
      await (value === null ? Preferences.remove({ key }) : Preferences.set({ key, value }));
      this.unsaved.delete(key);
    } catch (error) {
      console.error(error);
      this.unsaved.set(key, value);
    }
  }

  /** Writes one text at a time, so that a tap never waits for all of them. */
  private awaitRest(): void {
    clearTimeout(this.rest);
    const [key] = this.late.keys();
    if (!key) return;
    this.rest = setTimeout(() => {
      this.writeLate(key);
      this.awaitRest();
    }, REST_MS);
  }

  private writeLate(key: Key): void {
    const make = this.late.get(key);
    if (make) void this.set(key, make());
  }

  private async configure(): Promise<void> {
    await Preferences.configure({ group: 'NativeStorage' });
    const { keys } = await Preferences.keys();
    await Promise.all(keys.map((key) => this.moveOldKey(key)));
  }

  /** Earlier versions of the app wrote some keys with a dot before them, or without the organisation's prefix. */
  private async moveOldKey(key: string): Promise<void> {
    if (key.startsWith('.')) {
      await this.move(key, key.slice(1), (value) => value);
    } else if ((AutoloadKeys as readonly string[]).includes(key)) {
      await this.move(key, this.prefix + key, withoutQuotes);
    }
  }

  private async move(from: string, to: string, change: (value: string) => string): Promise<void> {
    const { value } = await Preferences.get({ key: from });
    if (value !== null) await this.write(to, change(value));
    if (!this.unsaved.has(to)) await this.write(from, null);
  }
}

function logged<Answer>(answer: Answer): (error: unknown) => Answer {
  return (error) => {
    console.error(error);
    return answer;
  };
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
