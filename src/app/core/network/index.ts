export { NetworkStateService } from './network-state-service';
export { HttpFailure } from './http-exchange';
