import type { EcomEvent } from './ecom-event';

const QUIET_MS = 1000;

/**
 * Gathers events while they come in quick succession: the batch leaves with the first event after a quiet second.
 * No timer sends it; the presence event, every 5 s, takes the rest along. A submitted form goes alone and at once.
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
