export { MobileOrderService } from './mobile-order-service';
export { RegisteredDeskLogoutService } from './registered-desk-logout-service';
