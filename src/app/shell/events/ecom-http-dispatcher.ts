import type { HttpService } from '../../core/server';
import type { EcomEvent } from './ecom-event';
import type { EcomReply, EcomResponseHandler } from './ecom-response-handler';

/** Posts a batch. No headers: the client token belongs to the platform's own server only. */
export class EcomHttpDispatcher {
  constructor(
    private readonly http: HttpService,
    private readonly url: () => string,
    private readonly replies: EcomResponseHandler,
  ) {}

  dispatch(events: EcomEvent[]): void {
    const request = this.http.post<EcomReply | null>({ url: this.url(), data: events, headers: {} });
    void this.replies.handle(request);
  }
}
