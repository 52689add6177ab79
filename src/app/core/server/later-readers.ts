import type { Read } from './reading';
import { calcedCart } from './records/order';

/** How the replies are read that no first screen needs, by endpoint. */
export const laterReaders: Record<string, Read> = {
  'shop-calc-cart': calcedCart,
};
