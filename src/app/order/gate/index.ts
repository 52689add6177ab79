export { isOnSale, ProductGate } from './product-gate';
