import { DestroyRef, DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { lastTap } from '../../core/kit';

/** A second tap comes within this time of the first. */
const SECOND_TAP_MS = 1050;
/** Nobody sees something new and taps on it sooner. */
const LOOK_MS = 450;
/** On a screen that has just come into view, whoever taps again sooner than this has not looked. */
const REST_MS = 700;
/** After this they mean it, however quickly they tap. */
const LONGEST_MS = 3000;
/** A thumb's breadth. */
const SAME_PLACE_PX = 50;

/**
 * Pages, sheets and questions at the table come as "views". What lay under a sheet or a question can be seen as soon as
 * that begins to go.
 */
const CHANGES = ['ionViewWillEnter', 'ionModalWillDismiss', 'ionPopoverWillDismiss', 'ionAlertWillDismiss'];

/**
 * Runs while the guest can't have seen yet what has come under their finger. A tap on the place of the one before is then
 * a stray one.
 */
@Injectable({ providedIn: 'root' })
export class StrayTaps {
  private readonly running = signal(false);
  readonly isRunning = this.running.asReadonly();
  /** Where the guest had tapped when the screen changed. */
  private place = { ...lastTap };
  private end = 0;
  private timer?: ReturnType<typeof setTimeout>;
  /** Whoever goes on tapping one place has not read the new screen until then. */
  private unreadUntil = 0;

  constructor() {
    const document = inject(DOCUMENT);
    const ended = new AbortController();
    inject(DestroyRef).onDestroy(() => ended.abort());
    const options = { capture: true, signal: ended.signal };
    for (const event of CHANGES) document.addEventListener(event, () => this.startUnread(), options);
    // A slow phone needs long for a view. Whoever taps elsewhere meanwhile sees the new screen already.
    document.addEventListener('ionViewDidEnter', () => this.isSamePlace() && this.startUnread(), options);
    document.addEventListener('pointerup', () => this.onTap(), options);
  }

  /** For what changes in its place. Screens, and buttons with `appTapPause`, start it by themselves. */
  start(secondTapMs = SECOND_TAP_MS): void {
    this.place = { ...lastTap };
    this.runUntil(Math.max(lastTap.at + secondTapMs, performance.now() + LOOK_MS));
  }

  /** For what has to be read first: whoever goes on tapping one place has not looked yet. */
  startUnread(): void {
    this.unreadUntil = performance.now() + LONGEST_MS;
    this.start();
  }

  /** Whether the tap that is being answered was meant for what stood there before. */
  isStray(): boolean {
    return this.isRunning() && this.isSamePlace();
  }

  private isSamePlace(): boolean {
    return Math.hypot(lastTap.x - this.place.x, lastTap.y - this.place.y) < SAME_PLACE_PX;
  }

  private onTap(): void {
    if (this.isStray()) this.runUntil(Math.max(this.end, Math.min(lastTap.at + REST_MS, this.unreadUntil)));
    else this.unreadUntil = 0;
  }

  private runUntil(end: number): void {
    this.end = end;
    this.running.set(true);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.running.set(false), end - performance.now());
  }
}
