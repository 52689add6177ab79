export type { AddCartItem, CartItem, CartProducts } from './cart';
export { cartKeyOf, SERVICE_ITEM } from './cart';
export { isPrice, lineCost } from './line-cost';
export { firstStepOf, roundTo2, stepOf, toNumber } from './cart-numbers';
