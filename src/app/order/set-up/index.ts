export { MenuFinder } from './menu-finder';
export { OrderService } from './order-service';
