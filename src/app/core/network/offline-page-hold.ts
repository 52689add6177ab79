import { computed, Injectable, signal } from '@angular/core';

/**
 * An order or a payment is on its way, or the guest has yet to read what became of it. The offline page waits
 * meanwhile: it would take away the screen that tells the outcome.
 */
@Injectable({ providedIn: 'root' })
export class OfflinePageHold {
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
