export { type OrderParams } from './calculated-cart';
export type { AddCartItem, CartItem, CartProducts, RemoveCartItem } from './cart';
export { cartKeyOf, SERVICE_ITEM } from './cart';
export { type PlacedOrder, ShopCartService } from './shop-cart-service';
export { roundTo2, stepOf, toNumber } from './cart-sums';
