import { DOCUMENT, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  exhaustMap,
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
import { ModalCtrlService } from '../../core/modals';
import { ConnectionSigns, OrderUnderWay } from '../../core/network';
import { ApiHelperService } from '../../core/server';
import { hasCodes } from './has-codes';

/**
 * A line that breaks in a lift or a doorway is back by then. The offline page would cost the guest what they have
 * typed.
 */
const OFFLINE_MS = 3000;
/** At a start nothing can be lost, but some phones find their network only after it has begun. */
const OFFLINE_AT_START_MS = 1000;
const SECOND_LOOK_MS = 2000;
/** More than twice as long as a call takes that counts as slow: a poor line still has its answer by then. */
const UNANSWERED_START_MS = 7000;
const NEXT_LOOK_MS = 500;

/**
 * Decides whether the connection is really gone, or only blinks. While the guest is outside the app, nothing is
 * decided: a sleeping phone has no connection. The wait begins anew when they are back.
 */
@Injectable({ providedIn: 'root' })
export class ConnectionLoss {
  private readonly signs = inject(ConnectionSigns);
  private readonly injector = inject(Injector);
  private readonly order = inject(OrderUnderWay);
  private readonly modals = inject(ModalCtrlService);
  private readonly api = inject(ApiHelperService);
  private readonly code = inject(CodeLoader);
  private readonly page = inject(DOCUMENT);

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
      this.whenFree(isStart ? OFFLINE_AT_START_MS : OFFLINE_MS, () => this.loadPage()),
    ),
    this.whileTrue(this.isServerAlone$, () =>
      // Asks the server once more. The answer itself does not matter: if it is no failure, `isServerFailing$` says so
      // and ends this wait.
      this.whenFree(SECOND_LOOK_MS, () => this.api.get('get-state').catch(() => undefined)),
    ),
    this.whileTrue(this.signs.isStartUnanswered$, () =>
      this.whenFree(UNANSWERED_START_MS, () => this.loadPage()).pipe(
        switchMap(() => hasCodes(this.injector)),
        filter(Boolean),
      ),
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

  /** Emits once: after the pause, when nothing holds the page back, and after one more look at the connection. */
  private whenFree(pauseMs: number, look: () => Promise<unknown>): Observable<unknown> {
    const isFree = () => !this.order.isOn() && !this.modals.getTopName();
    return timer(pauseMs, NEXT_LOOK_MS).pipe(filter(isFree), exhaustMap(look), filter(isFree), take(1));
  }

  private loadPage(): Promise<unknown> {
    return this.code.loadInTime(() => import('./offline-page-component'));
  }
}
