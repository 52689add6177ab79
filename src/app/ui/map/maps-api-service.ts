import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow, loadScript } from '../../core/platform';
import type { MapsApi } from './maps-api';

/** Fetches the outside maps script when a screen first needs it, unless the hosting page has brought it. */
@Injectable({ providedIn: 'root' })
export class MapsApiService {
  private readonly page = inject(GlobalWindow) as Window & { ymaps?: MapsApi };
  private loading?: Promise<void>;

  /** For whoever holds a map: then it has loaded. */
  get api(): MapsApi {
    if (!this.page.ymaps) throw new Error('The maps API has not loaded');
    return this.page.ymaps;
  }

  /** Fails while there is no connection; the next call tries again. */
  async load(): Promise<MapsApi> {
    if (!this.page.ymaps) {
      this.loading ??= loadScript(this.page, DEPLOYMENT.mapScriptUrl).finally(
        () => (this.loading = undefined),
      );
      await this.loading;
    }
    await new Promise<void>((resolve) => this.api.ready(resolve));
    return this.api;
  }
}
