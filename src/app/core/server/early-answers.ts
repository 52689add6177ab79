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

/** What the hosting page has sent before the app's script ran, by endpoint. */
interface EarlyRequests {
  /** All that the page knew of itself. Where that has changed, it asks nothing early. */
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
/** Answers that came while the script ran still have to be handed over and read. */
const READING_MS = 50;
/** A phone may sleep while the script is read, and wake when the guest has long paid at the till. */
const FRESH_MS = 60_000;
/** Stands for the client token, which has one place on the device. */
const TOKEN = '{token}';

/**
 * The hosting page repeats the questions of the last start while the app's script is read (`index.html`). Here the app
 * leaves them for it, and takes up an answer where it would ask the very same now. Any doubt makes the app ask itself:
 * the client token outlives logins and orders, so the same question may have another answer by then.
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
      this.asked.set(endpoint, question); // the latest: the next start begins in the city that this one has led to
      this.leaveForNextStart(request);
    }
    return reply;
  }

  /** Whether the hosting page has asked, and all its questions are answered by now. */
  async areThere(): Promise<boolean> {
    const requests = Object.values(this.early?.sent ?? {}) as EarlyRequest[];
    if (!requests.length) return false;
    // Reading limits the wait, and the app has not asked yet: an answer is read only once it has begun to come.
    const all = Promise.all(requests.map((sent) => sent.answer.then(() => read(sent)))).then(
      () => true,
      () => false,
    );
    return Promise.race([all, new Promise<false>((resolve) => setTimeout(resolve, READING_MS, false))]);
  }

  /** From now on every question goes to the server. */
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
      if (sent.line.signal.aborted) throw failure; // the guest has waited as long as for any answer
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
