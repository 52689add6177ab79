import { DestroyRef, DOCUMENT, inject, Injectable } from '@angular/core';
import { StoragePrefix } from '../platform/storage-prefix';
import { InitializableService } from '../start/initializable-service';
import { StorageService } from './storage-service';
import { AutoloadKeys, behind, type SettingsKey, StoredKeys } from './stored-keys';

/** Settings that other services read at once: a copy in memory of a few prefixed keys. */
@Injectable({ providedIn: 'root' })
export class SettingsService extends InitializableService {
  private readonly storage = inject(StorageService);
  private readonly prefix = inject(StoragePrefix);
  private readonly vars = new Map<SettingsKey, unknown>();
  private readonly waiting = new Map<SettingsKey, () => unknown>();
  private pause?: ReturnType<typeof setTimeout>;

  constructor() {
    super('SettingsService');
    const page = inject(DOCUMENT);
    const writeWhenLeft = () => void (page.hidden && this.writeWaiting());
    page.addEventListener('visibilitychange', writeWhenLeft);
    inject(DestroyRef).onDestroy(() => {
      page.removeEventListener('visibilitychange', writeWhenLeft);
      clearTimeout(this.pause);
    });
  }

  /** As loaded: a boolean for "true" and "false", else text, null when nothing is stored. */
  get<Value = string | null>(key: SettingsKey): Value {
    return this.vars.get(key) as Value;
  }

  /** Readers see the value at once; it is written in the background. */
  set(key: SettingsKey, value: unknown): void {
    this.vars.set(key, value);
    this.storage.set(behind(this.prefix, key), value).catch(console.error);
  }

  /**
   * For a large value that changes with every tap: it is made and written when the changes pause, or when the app is
   * left. Until then readers get the value before.
   */
  setSoon(key: SettingsKey, make: () => unknown, pauseMs: number): void {
    this.waiting.set(key, make);
    clearTimeout(this.pause);
    this.pause = setTimeout(() => this.writeWaiting(), pauseMs);
  }

  /** True when another tab of the browser has stored another value: readers see it now. What waits here goes before. */
  async catchUp(key: SettingsKey): Promise<boolean> {
    const known = this.vars.get(key);
    const { value } = await this.storage.get(behind(this.prefix, key));
    if (value === (known ?? null) || known !== this.vars.get(key) || this.waiting.has(key)) return false;
    this.vars.set(key, value);
    return true;
  }

  remove(key: SettingsKey): void {
    this.waiting.delete(key);
    this.vars.delete(key);
    this.storage.remove(behind(this.prefix, key)).catch(console.error);
  }

  /** The stored values go with the rest of the buyer's data (`StorageService.clearBuyerData`). */
  forgetBuyer(): void {
    for (const key of AutoloadKeys.filter((name) => StoredKeys[name].onLogout === 'remove')) {
      this.waiting.delete(key);
      this.vars.delete(key);
    }
  }

  protected override async doInit(): Promise<void> {
    const load = async (key: SettingsKey) =>
      this.vars.set(key, (await this.storage.get(behind(this.prefix, key))).value);
    await Promise.all(AutoloadKeys.map(load));
    this.initResolve();
  }

  private writeWaiting(): void {
    clearTimeout(this.pause);
    for (const [key, make] of this.waiting) this.set(key, make());
    this.waiting.clear();
  }
}
