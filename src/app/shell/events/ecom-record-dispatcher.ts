import type { EcomEvent, EcomEventDraft } from './ecom-event';
import type { EcomEventState } from './ecom-event-state';

/** Lays an event's own fields over a fresh record of the context. */
export class EcomRecordDispatcher {
  constructor(
    private readonly state: EcomEventState,
    private readonly next: (event: EcomEvent) => void,
  ) {}

  dispatch({ postfix, ...own }: EcomEventDraft): void {
    if (!own.ecom_event_name) {
      console.error('Unknown ecom event name');
      return;
    }
    this.next({ ...this.state.getEvent(own.ecom_event_name, postfix), ...own });
  }
}
