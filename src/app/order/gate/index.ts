export { isOnSale, ProductGate } from './product-gate';
export { RecommendedProducts } from './recommended-products';
