import { computed, DestroyRef, DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { atMinute, minuteOf } from '../moments/moments';

const MINUTE_MS = 60_000;

/** The current minute, as a signal. */
@Injectable({ providedIn: 'root' })
export class MinuteClock {
  private readonly minute = signal(minuteOf(new Date()));
  private timer?: ReturnType<typeof setTimeout>;

  readonly now = computed(() => new Date(this.minute() * MINUTE_MS));
  /** The start of the current day, in milliseconds. What follows this signal changes only once a day. */
  readonly today = computed(() => atMinute(this.now(), 0).getTime());

  constructor() {
    const page = inject(DOCUMENT);
    const refresh = () => this.refresh();
    page.addEventListener('visibilitychange', refresh);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.timer);
      page.removeEventListener('visibilitychange', refresh);
    });
    this.moveOn();
  }

  /** Call it before the exact time matters: timers stop while the phone sleeps, and may be a minute late after it. */
  refresh(): void {
    this.minute.set(minuteOf(new Date()));
  }

  private moveOn(): void {
    this.refresh();
    this.timer = setTimeout(() => this.moveOn(), MINUTE_MS - (Date.now() % MINUTE_MS));
  }
}
