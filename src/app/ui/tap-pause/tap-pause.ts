import { signal } from '@angular/core';

/** Longer than a run of impatient taps, shorter than reading a screen. */
const PAUSE_MS = 800;

/** Holds back a button that appears right where the guest has just tapped: the next tap was meant for the one before. */
export class TapPause {
  private readonly running = signal(false);
  readonly isRunning = this.running.asReadonly();
  private timer?: ReturnType<typeof setTimeout>;

  /** Also begins a running pause anew. */
  start(): void {
    clearTimeout(this.timer);
    this.running.set(true);
    this.timer = setTimeout(() => this.running.set(false), PAUSE_MS);
  }
}
