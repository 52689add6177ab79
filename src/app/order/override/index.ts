export { DeliveryOverrideService } from './delivery-override-service';
