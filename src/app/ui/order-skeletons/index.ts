export { DeliveryAddressSkeletonComponent } from './delivery-address-skeleton-component';
export { OrderParamsSkeletonComponent } from './order-params-skeleton-component';
