import type { DestroyRef } from '@angular/core';

const EVERY_MS = 5000;

/** Reports that somebody is there; the tick also takes a waiting batch along. */
export class EcomOnlineSubscriber {
  constructor(report: (eventName: string) => void, owner: DestroyRef) {
    const timer = setInterval(() => report('ecom_online'), EVERY_MS);
    owner.onDestroy(() => clearInterval(timer));
  }
}
