import type { PlaceOrderResult } from '../../core/server';

/** The answer to a placed order, with its date as a date. */
export interface PlacedOrder extends Omit<PlaceOrderResult, 'shipping_date'> {
  shipping_date?: Date;
}

/** For what follows a placed order: a failure is ours to know, not the buyer's. */
export async function quietly(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error(error);
  }
}
