import { inject, Injectable } from '@angular/core';
import { filter, merge } from 'rxjs';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import type { HttpHandler, HttpInterceptor, HttpRequest } from '../network/http-exchange';
import { GlobalWindow, type AppWindow } from '../platform/global-window';
import { CacheStateService } from '../start/cache-state-service';
import { SettingsService } from '../storage/settings-service';
import { StorageService } from '../storage/storage-service';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { exchange, type SentRequest } from './exchange';
import type { ApiReply } from './records';

/** The requests that the hosting page has sent before the app's script ran, by endpoint. */
interface EarlyRequests {
  /** The settings of the page at that start. When they have changed, the page sends no early request. */
  page: string;
  sent: Partial<Record<string, EarlyRequest>>;
}

interface EarlyRequest extends SentRequest {
  question: string;
  /** Milliseconds since the epoch. */
  sentAt: number;
  /** The answer's body, once the app has begun to read it. */
  reply?: Promise<unknown>;
}

const EARLY_QUESTIONS = DEPLOYMENT.asksInTurn ? ['app-start'] : ['app-start', 'main-page'];
/** Answers that have come already need this long to be read. */
const READING_MS = 50;
/**
 * The phone may sleep while the script is read. When it wakes, an answer older than this may be wrong: the guest may
 * have paid at the till since.
 */
const FRESH_MS = 60_000;
/** Written in place of the client token, which is kept in one place on the device only. */
const TOKEN = '{token}';

/**
 * While the app's script is read, the hosting page sends the requests of the last start once more (`index.html`). This
 * class leaves them for the page, and takes an answer when the app would send the very same request now. If anything
 * differs, the app asks itself: the token stays the same over logins and orders, so the same request may have another
 * answer.
 */
@Injectable({ providedIn: 'root' })
export class EarlyAnswers implements HttpInterceptor {
  private readonly early = (inject(GlobalWindow) as AppWindow & { EARLY?: EarlyRequests }).EARLY;
  private readonly settings = inject(SettingsService);
  private readonly storage = inject(StorageService);
  private readonly memory = inject(CacheStateService);
  private readonly asked = new Map<string, string>();

  constructor() {
    const isFirstPageThere$ = inject(AppLoadingStateService).hasMainPageLoaded().pipe(filter(Boolean));
    const hasBuyerChanged$ = inject(MainPageUpdateStateService).updateMainPageEvent$;
    merge(isFirstPageThere$, hasBuyerChanged$).subscribe(() => this.drop());
  }

  async intercept(request: HttpRequest, next: HttpHandler): Promise<unknown> {
    const endpoint = EARLY_QUESTIONS.find((name) => request.url.endsWith(`/${name}`));
    if (!this.early || !endpoint) return next(request);
    const question = JSON.stringify(request);
    const { generation } = this.memory;
    const reply = (await this.take(endpoint, question)) ?? ((await next(request)) as ApiReply | null);
    const isSameBuyer = generation === this.memory.generation;
    if (reply?.success === true && isSameBuyer) {
      this.asked.set(endpoint, question); // the latest one counts: the next start begins in the city to which it has led
      this.leaveForNextStart(request);
    }
    return reply;
  }

  /** Whether the hosting page has sent its requests, and all answers have come. */
  async areThere(): Promise<boolean> {
    const requests = Object.values(this.early?.sent ?? {}) as EarlyRequest[];
    if (!requests.length) return false;
    // `read` limits the time of an answer, so it may only be called for one that has begun to come.
    const all = Promise.all(requests.map((sent) => sent.answer.then(() => read(sent)))).then(
      () => true,
      () => false,
    );
    return Promise.race([all, new Promise<false>((resolve) => setTimeout(resolve, READING_MS, false))]);
  }

  /** From now on every request goes to the server. */
  drop(): void {
    for (const sent of Object.values(this.early?.sent ?? {})) sent?.line.abort();
  }

  private async take(endpoint: string, question: string): Promise<ApiReply | null> {
    const sent = this.early?.sent[endpoint];
    delete this.early?.sent[endpoint];
    if (!sent) return null;
    if (sent.question !== question || Date.now() - sent.sentAt > FRESH_MS) sent.line.abort();
    if (sent.line.signal.aborted) return null;
    try {
      const reply = (await read(sent)) as ApiReply | null;
      return reply?.success === true ? reply : null;
    } catch (failure) {
      if (sent.line.signal.aborted) throw failure; // the time for an answer is over, so the app does not ask once more
      return null;
    }
  }

  private leaveForNextStart({ headers }: HttpRequest): void {
    const token = this.settings.get('token');
    if (!token) return;
    if (headers?.['Authorization'] !== token) return void this.storage.remove('lastStart'); // a preview's
    const questions = [...this.asked].map(([name, question]) => [name, question.replaceAll(token, TOKEN)]);
    void this.storage.set('lastStart', { page: this.early!.page, questions });
  }
}

function read(sent: EarlyRequest): Promise<unknown> {
  return (sent.reply ??= exchange(JSON.parse(sent.question) as HttpRequest, sent));
}
