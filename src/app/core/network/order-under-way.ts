import { computed, Injectable, signal } from '@angular/core';

/**
 * On while an order or a payment is on its way, or while the guest has yet to read its outcome. No other order begins
 * meanwhile, and the offline page waits: it would take away the screen that shows the outcome.
 */
@Injectable({ providedIn: 'root' })
export class OrderUnderWay {
  private readonly running = signal(0);
  readonly isOn = computed(() => this.running() > 0);

  async during<T>(work: () => Promise<T>): Promise<T> {
    this.running.update((count) => count + 1);
    try {
      return await work();
    } finally {
      this.running.update((count) => count - 1);
    }
  }
}
