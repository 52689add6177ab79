export { MenuFinder } from './menu-finder';
export { isOnSale, ProductGate } from './product-gate';
export { RecommendedProducts } from './recommended-products';
