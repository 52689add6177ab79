import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { PlatformService } from '../platform/platform-service';
import { InitializableService } from '../start/initializable-service';
import { AppStateService } from '../store/app/app-state-service';
import { ApiHelperService } from './api-helper-service';
import type { ApiReply, ServerState } from './records';

const SECOND_TRY_MS = 2000;

/** The order values that the server keeps for this client. */
@Injectable({ providedIn: 'root' })
export class StatefullService extends InitializableService {
  private readonly helper = inject(ApiHelperService);
  private readonly appState = inject(AppStateService);
  private asking?: Promise<ServerState & ApiReply>;
  /** The latest answer or failure. It is dropped when something is posted, or when somebody logs in. */
  private answer?: Promise<ServerState & ApiReply>;
  /** The latest post for each value. */
  private readonly posts = new Map<string, Promise<ApiReply>>();

  constructor() {
    super('StatefullService', [inject(ApiHelperService), inject(PlatformService)]);
    inject(MainPageUpdateStateService).updateMainPageEvent$.subscribe(() => this.forget());
  }

  /**
   * Values that are not given stay as they are on the server. A value waits until its own earlier post has ended: on a
   * poor line that could arrive later, and the order would get the old place or type. The first call also marks the app
   * as ready to be shown.
   */
  set(items: ServerState): Promise<ApiReply> {
    this.appState.setReadyToDisplayState();
    const names = Object.keys(items);
    const earlier = names.flatMap((name) => this.posts.get(name) ?? []);
    const post = () => this.post(items);
    const reply = earlier.length ? Promise.allSettled(earlier).then(post) : post();
    for (const name of names) this.posts.set(name, reply);
    return reply;
  }

  /** Whoever asks while a request is on its way gets the same answer. */
  get(): Promise<ServerState & ApiReply> {
    this.asking ??= this.ask().finally(() => (this.asking = undefined));
    return (this.answer = this.asking);
  }

  /**
   * For the restoring of the order at the start: takes the answer that the step for the city has got, if there is one.
   */
  async getOnce(): Promise<ServerState & ApiReply> {
    return (await this.answer?.catch(() => undefined)) ?? this.get();
  }

  /** The whole shop waits for this answer. On a poor line it may be lost or hang, so the question is sent once more. */
  private async ask(): Promise<ServerState & ApiReply> {
    const send = () => this.helper.get<ServerState & ApiReply>('get-state');
    const first = send();
    const pause = new Promise<false>((resolve) => setTimeout(resolve, SECOND_TRY_MS, false));
    const isThere = first.then(
      () => true,
      () => pause,
    );
    if (await Promise.race([isThere, pause])) return first;
    const second = send();
    return Promise.any([first, second]).catch(() => second);
  }

  private post(items: ServerState): Promise<ApiReply> {
    this.forget();
    return this.helper.post('set-state', { items });
  }

  /** An answer that has come or is on its way does not know the latest change. */
  private forget(): void {
    this.asking = this.answer = undefined;
  }
}
