import { NetworkStatus } from '../../platform/status';
import { action, defineState, on } from '../define-state';

export interface NetworkState {
  status: NetworkStatus;
}

export const NetworkActions = {
  SetNetworkOk: action('[Network] Set Network Status Ok'),
  SetNetworkSlow: action('[Network] Set Network Status Slow'),
  SetNetworkError: action('[Network] Set Network Status Error'),
};

export const NetworkState = defineState<NetworkState>('NetworkState', { status: NetworkStatus.Ok }, [
  on(NetworkActions.SetNetworkOk, () => ({ status: NetworkStatus.Ok })),
  on(NetworkActions.SetNetworkSlow, () => ({ status: NetworkStatus.Slow })),
  on(NetworkActions.SetNetworkError, () => ({ status: NetworkStatus.Error })),
]);
