import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { NetworkStatus } from '../platform/status';
import { NetworkActions, NetworkState } from '../store/app/network-state';
import { StateFacade } from '../store/state-facade';

@Injectable({ providedIn: 'root' })
export class NetworkStateService extends StateFacade<NetworkState> {
  constructor() {
    super(NetworkState);
  }

  /** The status now and at each change. */
  networkStatus(): Observable<NetworkStatus> {
    return this.get$('status');
  }

  getNetworkStatus(): NetworkStatus {
    return this.get('status');
  }

  updateNetworkStatus(connected: boolean, slow: boolean): void {
    const { SetNetworkError, SetNetworkSlow, SetNetworkOk } = NetworkActions;
    void this.dispatch(!connected ? new SetNetworkError() : slow ? new SetNetworkSlow() : new SetNetworkOk());
  }
}
