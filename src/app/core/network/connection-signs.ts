import { Injectable } from '@angular/core';
import { filter, firstValueFrom, ReplaySubject, Subject } from 'rxjs';

/** What device and server say of the connection, each word of it: one that blinks has every status for a moment. */
@Injectable({ providedIn: 'root' })
export class ConnectionSigns {
  readonly isDeviceOffline$ = new ReplaySubject<boolean>(1);
  /** True at an answer with a status of 500 or more, false at any other answer of the platform's server. */
  readonly isServerFailing$ = new Subject<boolean>();

  /** Ends at once, or when the device has a network again. */
  async network(): Promise<void> {
    await firstValueFrom(this.isDeviceOffline$.pipe(filter((isOffline) => !isOffline)));
  }
}
