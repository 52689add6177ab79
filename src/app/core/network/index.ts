export { ConnectionSigns } from './connection-signs';
export { NetworkStateService } from './network-state-service';
export type { HttpFailure } from './http-exchange';
export { OrderUnderWay } from './order-under-way';
