import type { Cart, CartFeature, CartProduct } from '../../core/order-records';
import type { CartProducts } from './cart';
import { roundTo2, stepOf } from './cart-numbers';
import { lineCost, type ModifierPrices, modifiersCost } from './line-cost';

/**
 * The prices with which each line was last summed. While they have not changed, a tap needs to sum its own line only.
 */
const summedBy = new WeakMap<CartProduct, ModifierPrices>();

/**
 * Sums the lines and the cart, and removes lines without units. A line whose sum has not changed stays the same record.
 */
export function sumCart(cart: Cart, prices: ModifierPrices): Cart {
  const products: CartProducts = {};
  let count = 0;
  let sum = 0;
  for (const [key, line] of Object.entries(cart.products)) {
    const summed = summedBy.get(line) === prices ? line : sumLine(line, prices);
    if (!summed) continue;
    products[key] = hasSameSums(line, summed) ? line : summed;
    summedBy.set(products[key], prices);
    count += roundTo2(summed.count / stepOf(line.product));
    sum = roundTo2(sum + summed.sum);
  }
  // The server may give the whole cart for nothing. A sum of 0 would mean that it is empty, so the full price stands
  // there.
  return { ...cart, products, count: roundTo2(count), sum: sum || fullPrice(products, prices) };
}

function fullPrice(products: CartProducts, prices: ModifierPrices): number {
  const costs = Object.values(products).flatMap((line) =>
    Object.values(line.features).map((variant) =>
      lineCost({ ...line, ...variant, amount: undefined }, prices),
    ),
  );
  return roundTo2(costs.reduce((sum, cost) => sum + cost, 0));
}

function sumLine(line: CartProduct, prices: ModifierPrices): CartProduct | null {
  const { product, modifiers } = line;
  const features: Record<string, CartFeature> = {};
  let count = 0;
  let sum = 0;
  for (const [id, variant] of Object.entries(line.features)) {
    if (!variant.count) continue;
    // Carts of earlier versions have the server's amount on the line, for all its sizes together.
    const cost = lineCost({ ...line, ...variant, amount: variant.amount }, prices);
    features[id] = { ...variant, sum: cost };
    count = roundTo2(count + variant.count);
    sum = roundTo2(sum + cost);
  }
  if (!count) return null;
  const summed: CartProduct = { ...line, features, count, sum };
  if (modifiers) summed.modifiers = { ...modifiers, sum: modifiersCost(modifiers, product, prices) };
  return summed;
}

function hasSameSums(line: CartProduct, summed: CartProduct): boolean {
  return (
    line.count === summed.count &&
    line.sum === summed.sum &&
    line.modifiers?.sum === summed.modifiers?.sum &&
    Object.entries(line.features).every(
      ([id, { sum }]) => id in summed.features && sum === summed.features[id].sum,
    )
  );
}
