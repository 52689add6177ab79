import { inject, Injectable } from '@angular/core';
import { skip } from 'rxjs';
import { CacheStateService } from '../start/cache-state-service';
import { AppActions, AppState } from '../store/app/app-state';
import { OrderActions, OrderState } from '../store/app/order-state';
import type { StateDefinition } from '../store/define-state';
import { Store } from '../store/store';
import { SettingsService } from './settings-service';
import { StorageService } from './storage-service';

type StoredState = 'AppState' | 'OrderState';

/** Keeps the app's and the table's state on the device, each under its own name, and brings them back at the start. */
@Injectable({ providedIn: 'root' })
export class MobileStorageManager {
  private readonly store = inject(Store);
  private readonly storage = inject(StorageService);
  private readonly settings = inject(SettingsService);
  private readonly memory = inject(CacheStateService);
  private loading?: Promise<void>;

  /** Once per run. Nothing is written before the stored states have been read. */
  load(): Promise<void> {
    return (this.loading ??= this.restore());
  }

  async clear(): Promise<void> {
    await this.settings.ready();
    // Until the page is loaded anew, nothing may write the old cart again, nor an answer that is still on its way.
    this.settings.forgetBuyer();
    this.memory.clearAll();
    await this.storage.clear();
  }

  private async restore(): Promise<void> {
    const [app, order] = await Promise.all([
      this.read<AppState>('AppState'),
      this.read<OrderState>('OrderState'),
    ]);
    if (app) await this.store.dispatch(new AppActions.LoadState(app));
    if (order) await this.store.dispatch(new OrderActions.LoadState(order));
    this.keep('AppState', AppState);
    this.keep('OrderState', OrderState);
  }

  private async read<State extends object>(name: StoredState): Promise<State | undefined> {
    const { value } = await this.storage.get(name);
    if (!value) return undefined;
    try {
      const record: unknown = JSON.parse(String(value));
      // Earlier versions stored the JSON text of a JSON text.
      const state: unknown = typeof record === 'string' ? JSON.parse(record) : record;
      if (state && typeof state === 'object') return state as State;
    } catch {
      // told below
    }
    console.warn(`The stored ${name} is unreadable and was ignored`);
    return undefined;
  }

  private keep<State extends object>(name: StoredState, state: StateDefinition<State>): void {
    this.store
      .select(state, (record) => record)
      .pipe(skip(1)) // the value that is stored already
      .subscribe((record) => void this.storage.set(name, record).catch(console.error));
  }
}
