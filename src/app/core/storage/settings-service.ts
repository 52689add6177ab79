import { inject, Injectable } from '@angular/core';
import { StoragePrefix } from '../platform/storage-prefix';
import { InitializableService } from '../start/initializable-service';
import { StorageService } from './storage-service';
import { AutoloadKeys, StoredKeys } from './stored-keys';

/** Settings that other services read at once: a copy in memory of a few prefixed keys. */
@Injectable({ providedIn: 'root' })
export class SettingsService extends InitializableService {
  private readonly storage = inject(StorageService);
  private readonly prefix = inject(StoragePrefix);
  private readonly vars = new Map<string, unknown>();

  constructor() {
    super();
  }

  /** As loaded: a boolean for "true" and "false", else text, null when nothing is stored. */
  get<Value = string | null>(key: string): Value {
    return this.vars.get(key) as Value;
  }

  /** Readers see the value at once; it is written in the background. */
  set(key: string, value: unknown): void {
    this.vars.set(key, value);
    this.storage.set(this.prefix + key, value).catch(console.error);
  }

  remove(key: string): void {
    this.vars.delete(key);
    this.storage.remove(this.prefix + key).catch(console.error);
  }

  /** The stored values go with the rest of the buyer's data (`StorageService.clearBuyerData`). */
  forgetBuyer(): void {
    AutoloadKeys.filter((key) => StoredKeys[key].onLogout === 'remove').forEach((key) =>
      this.vars.delete(key),
    );
  }

  protected override async doInit(): Promise<void> {
    const load = async (key: string) => this.vars.set(key, (await this.storage.get(this.prefix + key)).value);
    await Promise.all(AutoloadKeys.map(load));
    this.initResolve();
  }
}
