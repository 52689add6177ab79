export { OrderTelling, settlePlace } from './order-telling';
