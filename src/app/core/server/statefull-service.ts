import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { PlatformService } from '../platform/platform-service';
import { InitializableService } from '../start/initializable-service';
import { AppStateService } from '../store/app/app-state-service';
import { ApiHelperService } from './api-helper-service';
import type { ApiReply, ServerState } from './records';

/** The few order values that the server keeps for the client. */
@Injectable({ providedIn: 'root' })
export class StatefullService extends InitializableService {
  private readonly helper = inject(ApiHelperService);
  private readonly appState = inject(AppStateService);
  private asking?: Promise<ServerState & ApiReply>;
  /** The latest answer, or failure, as long as nobody has posted or logged in since. */
  private answer?: Promise<ServerState & ApiReply>;
  /** The latest post of each value. */
  private readonly posts = new Map<string, Promise<ApiReply>>();

  constructor() {
    super('StatefullService', [inject(ApiHelperService), inject(PlatformService)]);
    inject(MainPageUpdateStateService).updateMainPageEvent$.subscribe(() => this.forget());
  }

  /**
   * The server keeps the values that are not given. A value waits for its own earlier post: on a poor line that could
   * arrive after it, and the order would go to the place, or be of the type, that the guest has just changed. The first
   * call tells that the app has come up.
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

  /** Whoever asks while an answer is on its way shares it: the browser would hold back the second request. */
  get(): Promise<ServerState & ApiReply> {
    this.asking ??= this.helper
      .get<ServerState & ApiReply>('get-state')
      .finally(() => (this.asking = undefined));
    return (this.answer = this.asking);
  }

  /** For the order that comes back at the start: the step that settles the city has mostly asked just before. */
  async getOnce(): Promise<ServerState & ApiReply> {
    return (await this.answer?.catch(() => undefined)) ?? this.get();
  }

  private post(items: ServerState): Promise<ApiReply> {
    this.forget();
    return this.helper.post('set-state', { items });
  }

  /** What has been answered, or is on its way, would not know of the latest change. */
  private forget(): void {
    this.asking = this.answer = undefined;
  }
}
