export { NetworkStateService } from './network-state-service';
