export { ChooseAddressService } from './choose-address-service';
export { DeliveryAddressService } from './delivery-address-service';
export { DeliveryAddressStateService } from './delivery-address-state-service';
