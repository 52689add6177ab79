import { computed, DestroyRef, DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { lastTap } from '../../core/kit';

/** Enough to see what has come. */
const LOOK_MS = 1100;
/** Enough once it has come to rest. */
const REST_MS = 800;
/** Whoever taps again sooner than this has not looked. */
const HASTE_MS = 500;
/** After this they mean it, however quickly they tap. */
const LONGEST_MS = 3000;
/** A thumb's breadth. */
const SAME_PLACE_PX = 50;
/** Pages, sheets and questions at the table tell of their coming and going as "views". A slow phone needs long for it. */
const SCREEN_CHANGES = {
  ionViewWillEnter: LOOK_MS,
  ionViewDidEnter: REST_MS,
  ionViewWillLeave: LOOK_MS,
  ionViewDidLeave: REST_MS,
  ionAlertWillDismiss: LOOK_MS,
  ionAlertDidDismiss: REST_MS,
};

/**
 * Runs while the guest can't have seen yet what has come under their finger: for a moment after each change of the screen,
 * and some more while they go on tapping in haste. A tap on the place of the one before is then a stray one.
 */
@Injectable({ providedIn: 'root' })
export class StrayTaps {
  private readonly reasons = signal(0);
  readonly isRunning = computed(() => this.reasons() > 0);
  /** Where the guest had tapped when the screen changed. */
  private place = { ...lastTap };
  private startedAt = 0;

  constructor() {
    const document = inject(DOCUMENT);
    const ended = new AbortController();
    inject(DestroyRef).onDestroy(() => ended.abort());
    const options = { capture: true, signal: ended.signal };
    for (const [event, ms] of Object.entries(SCREEN_CHANGES))
      document.addEventListener(event, () => this.start(ms), options);
    document.addEventListener('pointerup', () => this.isRunning() && this.goOn(HASTE_MS), options);
  }

  /** For what changes in its place. Screens, and buttons with `appTapPause`, start it by themselves. */
  start(ms = LOOK_MS): void {
    this.place = { ...lastTap };
    this.startedAt = performance.now();
    this.goOn(ms);
  }

  /** Whether the tap that is being answered was meant for what stood there before. */
  isStray(): boolean {
    return this.isRunning() && Math.hypot(lastTap.x - this.place.x, lastTap.y - this.place.y) < SAME_PLACE_PX;
  }

  private goOn(ms: number): void {
    if (performance.now() - this.startedAt + ms > LONGEST_MS) return;
    this.reasons.update((count) => count + 1);
    setTimeout(() => this.reasons.update((count) => count - 1), ms);
  }
}
