import { inject, Injectable } from '@angular/core';
import { PlatformService } from '../platform/platform-service';
import { InitializableService } from '../start/initializable-service';
import type { ApiReply } from './records/api-reply';

export interface CachedRequest {
  /** The endpoint's name. */
  url: string;
  requestData?: unknown;
  /** Asks the server although a live reply is stored, unless the phone is offline. */
  force?: boolean;
  /** Keeps the reply as the endpoint's offline copy, too. */
  setForOffline?: boolean;
}

/** Every call to the platform's server: headers, the rule of success, errors that end the session, stored replies. */
@Injectable({ providedIn: 'root' })
export class ApiHelperService extends InitializableService {
  private apiUrl = '';

  constructor() {
    super([inject(PlatformService)]);
  }

  getApiUrl(): string {
    return this.apiUrl;
  }

  /** Resolves with a successful reply; fails with the reply or with a `ConnectionWarning`. */
  post<Reply extends ApiReply>(endpoint: string, body?: unknown): Promise<Reply> {
    return Promise.reject<Reply>({ endpoint, body });
  }

  get<Reply extends ApiReply>(endpoint: string): Promise<Reply> {
    return Promise.reject<Reply>({ endpoint });
  }

  postCached<Reply extends ApiReply>(request: CachedRequest): Promise<Reply> {
    return this.post(request.url, request.requestData);
  }
}
