import { type CartProducts, SERVICE_ITEM } from './cart';
import { removeUnits } from './cart-lines';
import { roundTo2 } from './cart-numbers';

/** How much of each product was ordered, by the product's id. */
export type OrderedUnits = Record<string, number>;

/**
 * What the guest has chosen, and how much: always in the same order, so that two carts can be compared as texts. Charges
 * and what a promo code adds are left out, since the server may change them by itself.
 */
export function unitsOf(products: CartProducts): OrderedUnits {
  const units = new Map<string, number>();
  for (const { product, count } of Object.values(products)) {
    if (product.type === SERVICE_ITEM || product.is_promotional) continue;
    units.set(product.id, roundTo2((units.get(product.id) ?? 0) + count));
  }
  return Object.fromEntries([...units].sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** What is left of a cart without the ordered units. Charges and promotional products go with their order. */
export function withoutOrdered(products: CartProducts, ordered: OrderedUnits): CartProducts {
  let rest = Object.fromEntries(
    Object.entries(products).filter(
      ([, { product }]) => product.type !== SERVICE_ITEM && !product.is_promotional,
    ),
  );
  for (const { product, features } of Object.values(rest)) {
    let open = ordered[product.id] ?? 0;
    for (const { feature, count: there } of Object.values(features)) {
      const count = Math.min(open, there);
      if (count > 0) rest = removeUnits(rest, { product, feature, count });
      open = roundTo2(open - count);
    }
  }
  return rest;
}
