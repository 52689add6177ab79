import type { DestroyRef } from '@angular/core';

const EVERY_MS = 5000;

/** Reports every few seconds that the guest is still there. Events that wait in the batch go with this report. */
export class EcomOnlineSubscriber {
  constructor(report: (eventName: string) => void, owner: DestroyRef) {
    const timer = setInterval(() => report('ecom_online'), EVERY_MS);
    owner.onDestroy(() => clearInterval(timer));
  }
}
