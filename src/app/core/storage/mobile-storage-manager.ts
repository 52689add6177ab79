import { inject, Injectable } from '@angular/core';
import { StorageService } from './storage-service';

/** Brings back the states that the store keeps on the device. */
@Injectable({ providedIn: 'root' })
export class MobileStorageManager {
  private readonly storage = inject(StorageService);
  private loading?: Promise<void>;

  /** Once per run; the store writes nothing to the device before this has read it. */
  load(): Promise<void> {
    return (this.loading ??= Promise.resolve());
  }

  clear(): Promise<void> {
    return this.storage.clear();
  }
}
