import { type CartItem, cartKeyOf, roundTo2, SERVICE_ITEM } from '../../order/cart';
import type { Present } from '../../order/presents';

/** The same for a row whatever its count and price. */
export function rowKey({ product, feature }: CartItem): string {
  return `${cartKeyOf(product)} ${feature.feature_id}`;
}

/** Not a charge. */
export function isGoods({ product }: CartItem): boolean {
  return product.type !== SERVICE_ITEM;
}

/** The rows less the units that are presents, which have rows of their own. A row of presents only goes whole. */
export function withoutPresents(rows: CartItem[], presents: Present[]): CartItem[] {
  const open = presents.map(({ external_id }) => external_id);
  return rows.flatMap((row) => {
    let count = row.count;
    while (count > 0 && open.includes(row.product.external_id ?? '')) {
      open.splice(open.indexOf(row.product.external_id ?? ''), 1);
      count--;
    }
    if (count === row.count) return row;
    return count > 0 ? { ...row, count: roundTo2(count), sum: roundTo2((row.sum / row.count) * count) } : [];
  });
}
