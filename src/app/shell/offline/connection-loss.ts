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
import { ConnectionSigns, OfflinePageHold } from '../../core/network';
import { ApiHelperService } from '../../core/server';

/** A lift or a doorway ends sooner, and the guest would lose what was typed. */
const OFFLINE_MS = 3000;
/** A start has nothing to lose, but some phones find their network only after it has begun. */
const OFFLINE_AT_START_MS = 1000;
const SECOND_LOOK_MS = 2000;

/**
 * Tells a connection that is gone from one that blinks. Whoever has left the app waits for nothing: a sleeping phone has no
 * connection, so a wait begins anew when the guest is back.
 */
@Injectable({ providedIn: 'root' })
export class ConnectionLoss {
  private readonly signs = inject(ConnectionSigns);
  private readonly hold = inject(OfflinePageHold);
  private readonly api = inject(ApiHelperService);
  private readonly code = inject(CodeLoader);
  private readonly page = inject(DOCUMENT);

  private readonly isHeld$ = toObservable(this.hold.isOn);
  private readonly isInSight$ = fromEvent(this.page, 'visibilitychange').pipe(
    startWith(null),
    map(() => !this.page.hidden),
    distinctUntilChanged(),
  );

  /** Without a network nobody can tell what the server does: then the first wait decides. */
  private readonly isServerAlone$ = combineLatest([
    this.signs.isServerFailing$,
    this.signs.isDeviceOffline$,
  ]).pipe(map(([isFailing, isOffline]) => isFailing && !isOffline));

  /** Emits when the offline page is to open. */
  readonly isGone$ = merge(
    this.whileTrue(this.signs.isDeviceOffline$, (isStart) =>
      // The page's code comes first, which takes long at a start: a network that is back by then ends this, too.
      this.whenFree(isStart ? OFFLINE_AT_START_MS : OFFLINE_MS, () =>
        this.code.loadInTime(() => import('./offline-page-component')),
      ),
    ),
    this.whileTrue(this.isServerAlone$, () =>
      // Nobody has to read what it says: any answer that is no failure ends this wait by its sign.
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

  /** Once after the pause, as soon as no order holds the page back; the last look is taken then. */
  private whenFree(pauseMs: number, look: () => Promise<unknown>): Observable<unknown> {
    return timer(pauseMs).pipe(
      switchMap(() => this.isHeld$),
      switchMap((isHeld) => (isHeld ? EMPTY : look())),
      filter(() => !this.hold.isOn()),
      take(1),
    );
  }
}
