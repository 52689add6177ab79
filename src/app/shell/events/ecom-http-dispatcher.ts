import { inject } from '@angular/core';
import type { HttpFailure } from '../../core/network';
import { HttpService } from '../../core/server';
import { SettingsService } from '../../core/storage';
import type { EcomEvent } from './ecom-event';
import type { EcomReply, EcomResponseHandler } from './ecom-response-handler';

/** Each follows a request that got through: after so many the line is not at fault. */
const MOST_TRIES = 5;

/**
 * Posts a batch. No headers: the client token belongs to the platform's own server only. Most events may be lost with
 * the line, but not a form that a guest has filled in: it stays on the device until the service has answered, and goes
 * again after the next request that gets through. It goes unchanged, with its time and show id, because the service
 * knows it already when only the answer was lost.
 */
export class EcomHttpDispatcher {
  private readonly http = inject(HttpService);
  private readonly settings = inject(SettingsService);
  private readonly onTheWay = new Set<string>();
  private readonly tries = new Map<string, number>();

  constructor(
    private readonly url: () => string,
    private readonly replies: EcomResponseHandler,
  ) {}

  dispatch(events: EcomEvent[]): void {
    if (events[0].ecom_event_name !== 'ecom_popup_submit') return void this.post(events);
    const form = JSON.stringify(events);
    this.forms = [...this.forms, form];
    void this.sendForm(form);
  }

  private async sendForm(form: string): Promise<void> {
    const tries = (this.tries.get(form) ?? 0) + 1;
    this.tries.set(form, tries);
    this.onTheWay.add(form);
    const isAnswered = await this.post(JSON.parse(form) as EcomEvent[]);
    this.onTheWay.delete(form);
    if (isAnswered || tries === MOST_TRIES) this.forms = this.forms.filter((other) => other !== form);
  }

  /** Gives whether there was an answer, which may be a refusal. A server that is down has not read anything. */
  private async post(data: EcomEvent[]): Promise<boolean> {
    const request = this.http.post<EcomReply | null>({ url: this.url(), data, headers: {} });
    void this.replies.handle(request);
    try {
      await request;
    } catch (failure) {
      const { status } = failure as HttpFailure;
      return status > 0 && status < 500;
    }
    this.forms.filter((form) => !this.onTheWay.has(form)).forEach((form) => void this.sendForm(form));
    return true;
  }

  /** Read anew each time: a logout takes them away. */
  private get forms(): string[] {
    return JSON.parse(this.settings.get('unansweredForms') ?? '[]') as string[];
  }

  private set forms(forms: string[]) {
    this.settings.set('unansweredForms', JSON.stringify(forms));
  }
}
