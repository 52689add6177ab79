import { DOCUMENT, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  filter,
  fromEvent,
  map,
  merge,
  type Observable,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { CodeLoader } from '../../core/areas';
import { ConnectionSigns, OrderUnderWay } from '../../core/network';
import { ApiHelperService } from '../../core/server';

/**
 * A line that breaks in a lift or a doorway is back by then. The offline page would cost the guest what they have
 * typed.
 */
const OFFLINE_MS = 3000;
/** At a start nothing can be lost, but some phones find their network only after it has begun. */
const OFFLINE_AT_START_MS = 1000;
const SECOND_LOOK_MS = 2000;

/**
 * Decides whether the connection is really gone, or only blinks. While the guest is outside the app, nothing is
 * decided: a sleeping phone has no connection. The wait begins anew when they are back.
 */
@Injectable({ providedIn: 'root' })
export class ConnectionLoss {
  private readonly signs = inject(ConnectionSigns);
  private readonly order = inject(OrderUnderWay);
  private readonly api = inject(ApiHelperService);
  private readonly code = inject(CodeLoader);
  private readonly page = inject(DOCUMENT);

  private readonly isHeld$ = toObservable(this.order.isOn);
  private readonly isInSight$ = fromEvent(this.page, 'visibilitychange').pipe(
    startWith(null),
    map(() => !this.page.hidden),
    distinctUntilChanged(),
  );

  /**
   * The server fails while the device has a network. Without a network nobody knows how the server is, and the device's
   * own sign decides.
   */
  private readonly isServerAlone$ = combineLatest([
    this.signs.isServerFailing$,
    this.signs.isDeviceOffline$,
  ]).pipe(map(([isFailing, isOffline]) => isFailing && !isOffline));

  /** Emits when the offline page is to open. */
  readonly isGone$ = merge(
    this.whileTrue(this.signs.isDeviceOffline$, (isStart) =>
      // Loads the code of the offline page first, which takes long at a start. If the network is back by then, the page
      // does not open.
      this.whenFree(isStart ? OFFLINE_AT_START_MS : OFFLINE_MS, () =>
        this.code.loadInTime(() => import('./offline-page-component')),
      ),
    ),
    this.whileTrue(this.isServerAlone$, () =>
      // Asks the server once more. The answer itself does not matter: if it is no failure, `isServerFailing$` says so
      // and ends this wait.
      this.whenFree(SECOND_LOOK_MS, () => this.api.get('get-state').catch(() => undefined)),
    ),
  ).pipe(takeUntilDestroyed());

  private whileTrue(
    sign$: Observable<boolean>,
    wait: (isStart: boolean) => Observable<unknown>,
  ): Observable<unknown> {
    return combineLatest([sign$.pipe(distinctUntilChanged()), this.isInSight$]).pipe(
      switchMap(([isBad, isInSight], index) => (isBad && isInSight ? wait(index === 0) : EMPTY)),
    );
  }

  /** Emits once: after the pause, when no order holds the page back, and after one more look at the connection. */
  private whenFree(pauseMs: number, look: () => Promise<unknown>): Observable<unknown> {
    return timer(pauseMs).pipe(
      switchMap(() => this.isHeld$),
      switchMap((isHeld) => (isHeld ? EMPTY : look())),
      filter(() => !this.order.isOn()),
      take(1),
    );
  }
}
