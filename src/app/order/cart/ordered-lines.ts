import type { Cart, CartProduct } from '../../core/order-records';
import { type CartProducts, SERVICE_ITEM } from './cart';
import { removeUnits } from './cart-lines';
import { roundTo2 } from './cart-numbers';

type Units = NonNullable<Cart['ordered']>;

/**
 * What the guest has chosen, and how much: always in the same order, so that two carts can be compared as texts. Charges
 * and what a promo code adds are left out, since the server may change them by itself.
 */
export function unitsOf(products: CartProducts): Units {
  const units = new Map<string, number>();
  for (const { product, count } of Object.values(products)) {
    if (product.type === SERVICE_ITEM || product.is_promotional) continue;
    units.set(product.id, roundTo2((units.get(product.id) ?? 0) + count));
  }
  return Object.fromEntries([...units].sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** Those of the ordered units that have not left the cart. */
export function stillOrdered(ordered: Units, products: CartProducts): Units {
  const there = unitsOf(products);
  const left = Object.entries(ordered).map(([id, count]) => [id, Math.min(count, there[id] ?? 0)] as const);
  return Object.fromEntries(left.filter(([, count]) => count > 0));
}

/** What is left of a cart without its order. Charges and promotional products go with their order. */
export function withoutOrdered({ products, ordered = {} }: Cart): CartProducts {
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
  const hasUnits = ({ features }: CartProduct) => Object.values(features).some(({ count }) => count > 0);
  return Object.fromEntries(Object.entries(rest).filter(([, line]) => hasUnits(line)));
}
