import type { EcomEventDraft } from './ecom-event';
import type { EcomEventState } from './ecom-event-state';
import { EcomHttpDispatcher } from './ecom-http-dispatcher';
import { EcomPopupBatchDispatcher } from './ecom-popup-batch-dispatcher';
import { EcomRecordDispatcher } from './ecom-record-dispatcher';
import { EcomResponseHandler } from './ecom-response-handler';
import { UnaskedPopups } from './unasked-popups';

/**
 * The way of an event once the service is in use: it gets the common fields, joins a batch, and is sent. To be called
 * where services can be injected.
 */
export function eventDelivery(state: EcomEventState, url: () => string): (event: EcomEventDraft) => void {
  const sending = new EcomHttpDispatcher(url, new EcomResponseHandler(state, new UnaskedPopups()));
  const batching = new EcomPopupBatchDispatcher((events) => sending.dispatch(events));
  const completion = new EcomRecordDispatcher(state, (event) => batching.dispatch(event));
  return (event) => completion.dispatch(event);
}
