import type { EcomEvent } from './ecom-event';

const QUIET_MS = 1000;

/**
 * Collects events that come quickly one after the other. They are sent with the first event that comes after a quiet
 * second; there is no timer, but the presence event comes every 5 s. A submitted form is sent alone and at once.
 */
export class EcomPopupBatchDispatcher {
  private batch: EcomEvent[] = [];
  private lastEventAt?: number;

  constructor(private readonly next: (events: EcomEvent[]) => void) {}

  dispatch(event: EcomEvent): void {
    if (event.ecom_event_name === 'ecom_popup_submit') {
      this.next([event]);
      return;
    }
    const now = Date.now();
    const isAfterQuiet = this.lastEventAt === undefined || now - this.lastEventAt > QUIET_MS;
    this.lastEventAt = now;
    this.batch.push(event);
    if (isAfterQuiet) this.next(this.batch.splice(0));
  }
}
