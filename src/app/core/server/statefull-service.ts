import { inject, Injectable } from '@angular/core';
import { PlatformService } from '../platform/platform-service';
import { InitializableService } from '../start/initializable-service';
import { ApiHelperService } from './api-helper-service';
import type { ApiReply, ServerState } from './records';

/** The few order values that the server keeps for the client. */
@Injectable({ providedIn: 'root' })
export class StatefullService extends InitializableService {
  private readonly helper = inject(ApiHelperService);

  constructor() {
    super([inject(ApiHelperService), inject(PlatformService)]);
  }

  /** The server keeps the values that are not given. */
  set(items: ServerState): Promise<ApiReply> {
    return this.helper.post('set-state', { items });
  }

  get(): Promise<ServerState & ApiReply> {
    return this.helper.get('get-state');
  }
}
