export { OrderSalePointStateService } from './order-sale-point-state-service';
export { OrderTypeStateService } from './order-type-state-service';
