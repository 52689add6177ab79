import type { CartProductRecord } from '../../core/order-records';

/** Money and quantities are kept to 2 decimals, half up, after every step. */
export function roundTo2(value: number): number {
  return Math.round(value * 100) / 100;
}

/** The server sends numbers also as text; what is absent or unreadable counts as 0. */
export function toNumber(value: unknown): number {
  return (typeof value === 'number' ? value : Number.parseFloat(String(value))) || 0;
}

/** The quantity that one tap adds. */
export function stepOf({ quantity_increment }: Pick<CartProductRecord, 'quantity_increment'>): number {
  return Math.max(toNumber(quantity_increment), 0) || 1;
}

/** The quantity that the first tap adds. */
export function firstStepOf(product: Pick<CartProductRecord, 'quantity_increment' | 'quantity_min'>): number {
  return Math.max(stepOf(product), toNumber(product.quantity_min));
}
