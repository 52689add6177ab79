import { DestroyRef, DOCUMENT, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, NEVER, startWith, type Subscription, switchMap, take, timer } from 'rxjs';

/** Longer than between two impatient taps, shorter than reading a screen. */
const PAUSE_MS = 800;

/**
 * Holds back a button that appears right where the guest has just tapped: the next tap was meant for the one before.
 * Whoever goes on tapping has not read the screen yet, so the pause ends only when the taps do.
 */
export class TapPause {
  private readonly destroyRef = inject(DestroyRef);
  /** The end of a touch that has not scrolled. */
  private readonly taps = fromEvent(inject(DOCUMENT), 'pointerup', { capture: true });
  private readonly running = signal(false);
  readonly isRunning = this.running.asReadonly();
  private end?: Subscription;

  /** A button that costs nothing may answer after `longestMs`, also while the guest goes on tapping. */
  constructor(private readonly longestMs?: number) {}

  /** Also begins a running pause anew. */
  start(): void {
    this.end?.unsubscribe();
    this.running.set(true);
    const rest = this.taps.pipe(
      startWith(null),
      switchMap(() => timer(PAUSE_MS)),
    );
    this.end = merge(rest, this.longestMs ? timer(this.longestMs) : NEVER)
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.running.set(false));
  }
}
