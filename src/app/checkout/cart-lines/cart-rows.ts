import { type CartItem, cartKeyOf, roundTo2, SERVICE_ITEM, toNumber } from '../../order/cart';
import type { Present } from '../../order/presents';

/** The same for a row whatever its count and price. */
export function rowKey({ product, feature }: CartItem): string {
  return `${cartKeyOf(product)} ${feature.feature_id}`;
}

/** Not a charge. */
export function isGoods({ product }: CartItem): boolean {
  return product.type !== SERVICE_ITEM;
}

/** A row with the price of its presents taken off. */
interface PaidRow extends CartItem {
  /** So many of its units are presents. */
  given?: number;
}

/** What the rows cost the guest: each present takes the price of one unit off, and leaves its extras to pay. */
export function withoutPriceOfPresents(rows: CartItem[], presents: Present[]): PaidRow[] {
  const open = presents.map(({ external_id }) => external_id);
  return rows.map((row) => {
    const { count, sum, product } = row;
    let given = 0;
    while (given < count && open.includes(product.external_id ?? '')) {
      open.splice(open.indexOf(product.external_id ?? ''), 1);
      given++;
    }
    return given ? { ...row, given, sum: roundTo2(Math.max(sum - given * toNumber(product.price), 0)) } : row;
  });
}

/** The rows less the units that are presents, which have rows of their own. A row of presents only goes whole. */
export function withoutPresents(rows: CartItem[], presents: Present[]): CartItem[] {
  return withoutPriceOfPresents(rows, presents).flatMap((row) => {
    const { count, given = 0 } = row;
    if (!given) return row;
    return count > given ? { ...row, count: roundTo2(count - given) } : [];
  });
}
