export { OrderService, type ProductRowToOrder } from './order-service';
