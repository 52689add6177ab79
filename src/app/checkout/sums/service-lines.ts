import type { CartProductRecord } from '../../core/order-records';
import { type CartProducts, SERVICE_ITEM } from '../../order/cart';

/** The charges in a cart, such as the one for delivery, each with the amount of the last calculation. */
export function prepareServices(products: CartProducts): CartProductRecord[] {
  return Object.values(products)
    .map(({ product }) => product)
    .filter(({ type }) => type === SERVICE_ITEM);
}
