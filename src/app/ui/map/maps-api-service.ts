import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow } from '../../core/platform';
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
      this.loading ??= this.loadScript().finally(() => (this.loading = undefined));
      await this.loading;
    }
    await new Promise<void>((resolve) => this.api.ready(resolve));
    return this.api;
  }

  private loadScript(): Promise<void> {
    const { document } = this.page;
    return new Promise((resolve, reject) => {
      const script = document.createElement('script');
      script.src = DEPLOYMENT.mapScriptUrl;
      script.onload = () => resolve();
      script.onerror = () => {
        script.remove();
        reject(new Error('The maps script cannot be loaded'));
      };
      document.head.append(script);
    });
  }
}
