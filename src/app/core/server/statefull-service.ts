import { inject, Injectable } from '@angular/core';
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
  /** The latest post of each value. */
  private readonly posts = new Map<string, Promise<ApiReply>>();

  constructor() {
    super('StatefullService', [inject(ApiHelperService), inject(PlatformService)]);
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
    return (this.asking ??= this.helper
      .get<ServerState & ApiReply>('get-state')
      .finally(() => (this.asking = undefined)));
  }

  private post(items: ServerState): Promise<ApiReply> {
    this.asking = undefined; // its answer would not know of these values
    return this.helper.post('set-state', { items });
  }
}
