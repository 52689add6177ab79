import { type CartProducts, SERVICE_ITEM } from './cart';
import { removeUnits } from './cart-lines';
import { roundTo2 } from './cart-numbers';

/**
 * Tells one cart from another: what the guest has chosen, and how much. Charges and what a promo code adds are left
 * out, since the server may change them by itself.
 */
export function cartMark(products: CartProducts): string {
  const counts: Record<string, number> = {};
  for (const { product, count } of Object.values(products)) {
    if (product.type === SERVICE_ITEM || product.is_promotional) continue;
    counts[product.id] = roundTo2((counts[product.id] ?? 0) + count);
  }
  return JSON.stringify(Object.entries(counts).sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** What was put into the cart after these lines had been ordered. Charges and promotional products go with their order. */
export function withoutOrdered(products: CartProducts, ordered: CartProducts): CartProducts {
  let rest = Object.fromEntries(
    Object.entries(products).filter(
      ([, { product }]) => product.type !== SERVICE_ITEM && !product.is_promotional,
    ),
  );
  for (const { product, features } of Object.values(ordered)) {
    if (product.is_promotional) continue;
    for (const { feature, count } of Object.values(features)) {
      rest = removeUnits(rest, { product, feature, count });
    }
  }
  return rest;
}
