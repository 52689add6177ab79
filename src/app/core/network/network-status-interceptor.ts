import { inject, Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Network } from '@capacitor/network';
import { ApiSettingsService } from '../environment/api-settings-service';
import { Latest } from '../start/latest';
import { ConnectionSigns } from './connection-signs';
import { HttpFailure, type HttpHandler, type HttpInterceptor, type HttpRequest } from './http-exchange';
import { NetworkStateService } from './network-state-service';

const SLOW_CALL_MS = 3000;
const SERVER_FAILURE_MS = 1000;
/**
 * The server passes this request on to the bank. When it fails, our connection may be good, and the bank's page must
 * stay.
 */
const ASKS_THE_BANK = 'acquiring-payment-status';

/** Works out the app's network status from the device, from how long the server takes, and from its failures. */
@Injectable({ providedIn: 'root' })
export class NetworkStatusInterceptor implements HttpInterceptor {
  private readonly settings = inject(ApiSettingsService);
  private readonly network = inject(NetworkStateService);
  private readonly signs = inject(ConnectionSigns);
  private slow = false;
  private readonly latest = new Latest();

  constructor() {
    void this.recompute();
    void Network.addListener('networkStatusChange', () => void this.recompute());
    void App.addListener('appStateChange', ({ isActive }) => void (isActive && this.recompute()));
  }

  async intercept(request: HttpRequest, next: HttpHandler): Promise<unknown> {
    const apiUrl = this.settings.getUrl();
    if (!apiUrl || !request.url.includes(apiUrl)) return next(request);

    let hasOutlived = false;
    const mark = setTimeout(() => {
      hasOutlived = true;
      this.slow = true;
      void this.recompute();
    }, SLOW_CALL_MS);
    const end = (failure?: unknown) => {
      clearTimeout(mark);
      if (!hasOutlived) this.slow = false;
      const status = failure instanceof HttpFailure ? failure.status : 200; // 0 is no answer
      if (status && status < 500) this.signs.isServerFailing$.next(false);
      if (status >= 500 && !request.url.endsWith(ASKS_THE_BANK)) this.tellServerFailure();
      else if (!hasOutlived || failure) void this.recompute();
    };
    try {
      const reply = await next(request);
      end();
      return reply;
    } catch (failure) {
      end(failure);
      throw failure;
    }
  }

  /**
   * The server has failed, but the phone may be connected. A moment later the status is worked out anew, else the guest
   * could never leave the offline page.
   */
  private tellServerFailure(): void {
    this.latest.drop();
    this.signs.isServerFailing$.next(true);
    this.network.updateNetworkStatus(false, this.slow);
    setTimeout(() => void this.recompute(), SERVER_FAILURE_MS);
  }

  private async recompute(): Promise<void> {
    const isLatest = this.latest.begin();
    const { connected, connectionType } = await Network.getStatus();
    const isConnected = connected && connectionType !== 'none';
    this.signs.isDeviceOffline$.next(!isConnected);
    if (isLatest()) this.network.updateNetworkStatus(isConnected, this.slow); // else a newer call sets it
  }
}
