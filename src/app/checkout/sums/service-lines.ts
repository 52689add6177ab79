import type { CartProductRecord } from '../../core/order-records';
import { type CartProducts, SERVICE_ITEM } from '../../order/cart';

/** The charges in a cart, such as the one for delivery, each with what it costs. */
export function prepareServices(products: CartProducts): CartProductRecord[] {
  return Object.values(products)
    .filter(({ product }) => product.type === SERVICE_ITEM)
    .map(({ product, sum }) => ({ ...product, amount: sum }));
}
