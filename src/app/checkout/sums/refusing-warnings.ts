import type { CalcedCart } from '../../core/server';

/** Why a cart can't be ordered, where the server names no error: some servers write the reason as a warning. */
export function refusingWarnings({ canOrder, errorMessages, warningMessages }: CalcedCart): string[] {
  return canOrder === false && !errorMessages?.length ? (warningMessages ?? []) : [];
}
