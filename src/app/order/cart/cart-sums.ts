import type { Cart, CartFeature, CartModifiers, CartProduct } from '../../core/order-records';
import type { CartProducts } from './cart';

/** Prices of modifiers by their id. */
export type ModifierPrices = Readonly<Record<string, { price?: number | string }>>;

/** Money and quantities are kept to 2 decimals, half up, after every step. */
export function roundTo2(value: number): number {
  return Math.round(value * 100) / 100;
}

/** The server sends numbers also as text; what is absent or unreadable counts as 0. */
export function toNumber(value: unknown): number {
  return (typeof value === 'number' ? value : Number.parseFloat(String(value))) || 0;
}

/** The quantity of one tap. */
export function stepOf({ quantity_increment }: Pick<CartProduct['product'], 'quantity_increment'>): number {
  return Math.max(toNumber(quantity_increment), 0) || 1;
}

/** The price of the chosen modifiers for one unit. */
export function modifiersSum({ single = {}, groups = {} }: CartModifiers, prices: ModifierPrices): number {
  const sumOf = (counts: Record<string, number>) =>
    Object.entries(counts).reduce((sum, [id, count]) => sum + toNumber(prices[id]?.price) * count, 0);
  return [single, ...Object.values(groups)].reduce((sum, counts) => sum + sumOf(counts), 0);
}

/** Sums every line and the cart anew, dropping what has no units left. A line whose sums hold stays the same record. */
export function sumCart(cart: Cart, prices: ModifierPrices): Cart {
  const products: CartProducts = {};
  let count = 0;
  let sum = 0;
  for (const [key, line] of Object.entries(cart.products)) {
    const summed = sumLine(line, prices);
    if (!summed) continue;
    products[key] = hasSameSums(line, summed) ? line : summed;
    count += roundTo2(summed.count / stepOf(line.product));
    sum = roundTo2(sum + summed.sum);
  }
  return { ...cart, products, count: roundTo2(count), sum };
}

function sumLine(line: CartProduct, prices: ModifierPrices): CartProduct | null {
  const price = toNumber(line.product.price);
  const features: Record<string, CartFeature> = {};
  let count = 0;
  let sum = 0;
  for (const [id, item] of Object.entries(line.features)) {
    if (!item.count) continue;
    const amount = item.count * (price + toNumber(item.feature.price_diff));
    features[id] = { ...item, sum: roundTo2(amount) };
    count = roundTo2(count + item.count);
    sum = roundTo2(sum + amount);
  }
  if (!count) return null;

  const summed: CartProduct = { ...line, features, count, sum };
  if (line.modifiers) {
    const perUnit = modifiersSum(line.modifiers, prices);
    summed.modifiers = { ...line.modifiers, sum: perUnit };
    summed.sum = roundTo2(sum + perUnit * count);
  }
  // Only the server knows the price of a set meal; until it has told it, the units count.
  if (isKit(line) && line.amount !== undefined) summed.sum = toNumber(line.amount);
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

/** Whether the line is a set meal. The server gives some plain products a kit without groups. */
function isKit({ kit, product }: CartProduct): boolean {
  return [kit, product.kit_info].some((chosen) => Object.keys(chosen?.groups ?? {}).length > 0);
}
