export { OrderTelling } from './order-telling';
