export type { PlacedOrder } from '../placing/placed-order';
export type { AddCartItem, CartItem, CartProducts, RemoveCartItem } from './cart';
export { cartKeyOf, SERVICE_ITEM } from './cart';
export type { OrderParams } from './cart-calculation';
export { ShopCartService } from './shop-cart-service';
export { roundTo2, stepOf, toNumber } from './cart-sums';
