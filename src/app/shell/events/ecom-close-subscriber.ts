import type { DestroyRef } from '@angular/core';

/** Reports that the page is being left. */
export class EcomCloseSubscriber {
  constructor(report: (eventName: string) => void, page: Window, owner: DestroyRef) {
    const close = () => report('ecom_close');
    page.addEventListener('beforeunload', close);
    owner.onDestroy(() => page.removeEventListener('beforeunload', close));
  }
}
