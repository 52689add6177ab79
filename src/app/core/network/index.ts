export { ConnectionSigns } from './connection-signs';
export { NetworkStateService } from './network-state-service';
export { OrderUnderWay } from './order-under-way';
