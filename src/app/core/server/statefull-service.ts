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

  constructor() {
    super('StatefullService', [inject(ApiHelperService), inject(PlatformService)]);
  }

  /** The server keeps the values that are not given. The first call tells that the app has come up. */
  set(items: ServerState): Promise<ApiReply> {
    this.asking = undefined; // its answer would not know of these values
    this.appState.setReadyToDisplayState();
    return this.helper.post('set-state', { items });
  }

  /** Who asks while an answer is on its way shares it: the browser would send the second question only after it. */
  get(): Promise<ServerState & ApiReply> {
    return (this.asking ??= this.helper
      .get<ServerState & ApiReply>('get-state')
      .finally(() => (this.asking = undefined)));
  }
}
