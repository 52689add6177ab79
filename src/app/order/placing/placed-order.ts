import type { PlaceOrderResult } from '../../core/server';

/** The answer to a placed order, with its date as a date. */
export interface PlacedOrder extends Omit<PlaceOrderResult, 'shipping_date'> {
  shipping_date?: Date;
}

/**
 * Runs a step that follows a placed order. A failure is only logged: the order stands, and the buyer must not doubt it.
 */
export async function quietly(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error(error);
  }
}
