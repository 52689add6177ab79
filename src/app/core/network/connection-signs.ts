import { Injectable } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom, ReplaySubject, Subject } from 'rxjs';

/**
 * Each single sign of the connection from the device and the server. The app's network status changes too often to show
 * whether a line is gone or only blinks.
 */
@Injectable({ providedIn: 'root' })
export class ConnectionSigns {
  readonly isDeviceOffline$ = new ReplaySubject<boolean>(1);
  /** True for an answer with a status of 500 or more, false for any other answer of the platform's server. */
  readonly isServerFailing$ = new Subject<boolean>();
  /** While the first question of the start has no answer. */
  readonly isStartUnanswered$ = new BehaviorSubject(false);

  /** Ends when the device has a network, which may be at once. */
  async network(): Promise<void> {
    await firstValueFrom(this.isDeviceOffline$.pipe(filter((isOffline) => !isOffline)));
  }
}
