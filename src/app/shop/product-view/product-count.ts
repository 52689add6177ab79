import type { CartProductRecord } from '../../core/order-records';
import { roundTo2, stepOf, toNumber } from '../../order/cart';

type Counted = Pick<CartProductRecord, 'quantity_increment' | 'quantity_min'>;

/** What the cart has, else the least quantity; without one a unit, or the whole steps that cover it. */
export function startCount(product: Counted, inCart: number): number {
  if (inCart) return inCart;
  const least = Number.parseFloat(String(product.quantity_min));
  if (!Number.isNaN(least)) return least;
  const step = stepOf(product);
  return roundTo2(Math.ceil(1 / step) * step);
}

/** The units of each add or removal that takes the cart to the wanted count: a new line opens with the least one. */
export function stepsBetween(product: Counted, inCart: number, wanted: number): number[] {
  const step = stepOf(product);
  const first = (!inCart && toNumber(product.quantity_min)) || step;
  const difference = roundTo2(Math.abs(wanted - inCart));
  if (!difference) return [];
  const further = Math.ceil(roundTo2((difference - first) / step));
  return [first, ...Array.from({ length: Math.max(further, 0) }, () => step)];
}
