export { ConnectionSigns } from './connection-signs';
export { NetworkStateService } from './network-state-service';
export { OfflinePageHold } from './offline-page-hold';
