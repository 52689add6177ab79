import { inject, Injectable } from '@angular/core';
import { StoragePrefix } from '../platform/storage-prefix';
import { InitializableService } from '../start/initializable-service';
import { StorageService, type StoredValue } from './storage-service';
import { AutoloadKeys, behind, type SettingsKey, StoredKeys } from './stored-keys';

/** Settings that other services read at once: a copy in memory of a few prefixed keys. */
@Injectable({ providedIn: 'root' })
export class SettingsService extends InitializableService {
  private readonly storage = inject(StorageService);
  private readonly prefix = inject(StoragePrefix);
  private readonly vars = new Map<SettingsKey, unknown>();

  constructor() {
    super('SettingsService');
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
   * For a large value that changes with every tap. It is made and written when no change has come for `pauseMs`, or
   * when the guest leaves the app. Until then `get` gives the value before.
   */
  setSoon(key: SettingsKey, make: () => string, pauseMs: number): void {
    const makeForAll = () => {
      const text = make();
      this.vars.set(key, text);
      return text;
    };
    this.storage.setLater(behind(this.prefix, key), makeForAll, pauseMs);
  }

  /** Takes over what another tab of the browser has stored. True when there was something new. */
  async catchUp(key: SettingsKey): Promise<boolean> {
    const value = await this.fromOtherTab(key);
    if (value === undefined) return false;
    this.vars.set(key, value);
    return true;
  }

  /**
   * What another tab has stored since this one has last read or written the value, if anything. A change of this tab
   * that waits to be written counts more.
   */
  async fromOtherTab(key: SettingsKey): Promise<StoredValue | undefined> {
    const storedKey = behind(this.prefix, key);
    if (this.storage.isLate(storedKey)) return undefined;
    const known = this.vars.get(key);
    const { value } = await this.storage.get(storedKey);
    return value === (known ?? null) || known !== this.vars.get(key) ? undefined : value;
  }

  remove(key: SettingsKey): void {
    this.vars.delete(key);
    this.storage.remove(behind(this.prefix, key)).catch(console.error);
  }

  /** Forgets the copies in memory. `StorageService.clearBuyerData` removes the stored values. */
  forgetBuyer(): void {
    AutoloadKeys.filter((name) => StoredKeys[name].onLogout === 'remove').forEach((key) =>
      this.vars.delete(key),
    );
  }

  protected override async doInit(): Promise<void> {
    const load = async (key: SettingsKey) =>
      this.vars.set(key, (await this.storage.get(behind(this.prefix, key))).value);
    await Promise.all(AutoloadKeys.map(load));
    this.initResolve();
  }
}
