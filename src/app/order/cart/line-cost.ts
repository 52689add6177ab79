import type { CartKitGroup, CartProduct, CartProductRecord } from '../../core/order-records';
import { getDefaultFeature } from '../../core/product';
import { listOf, type ProductFeature } from '../../core/server';
import { everyModifier } from '../choices';
import { roundTo2, toNumber } from './cart-numbers';

/** Prices of modifiers by their id. */
export type ModifierPrices = Readonly<Record<string, { price?: number | string | null } | undefined>>;

/** Units of one variant of a product, with what was chosen for each. They may be in the cart already or not. */
export interface Units extends Pick<CartProduct, 'modifiers' | 'kit'> {
  product: Pick<CartProductRecord, 'price' | 'features' | 'modifiers' | 'modifiers_info' | 'kit'>;
  /** The default variant when not given. */
  feature?: ProductFeature;
  /** One when not given. */
  count?: number;
  amount?: number | string;
}

/**
 * What units cost, as far as the device can know. If there is an `amount` of the server for the same units, it counts.
 * `shared` has the prices of modifiers that are missing in the product's own record.
 */
export function lineCost(units: Units, shared: ModifierPrices = {}): number {
  if (isPrice(units.amount)) return toNumber(units.amount);
  const { product, feature = getDefaultFeature(product), count = 1, modifiers, kit } = units;
  let unit = toNumber(product.price) + toNumber(feature.price_diff);
  unit += modifiersCost(modifiers, product, shared);
  for (const [groupId, chosen] of Object.entries(kit?.groups ?? {})) {
    const group = listOf(product.kit?.groups).find(({ id }) => id === groupId);
    const item = listOf(group?.items).find(({ id }) => id === chosen.id);
    unit += modifiersCost(chosen.modifiers, item, shared);
  }
  return roundTo2(unit * count);
}

/** What the chosen modifiers add to one unit of their product, or of the item of a set. */
export function modifiersCost(
  chosen: CartKitGroup['modifiers'],
  product: Partial<Units['product']> = {},
  shared: ModifierPrices = {},
): number {
  if (!chosen || Array.isArray(chosen)) return 0;
  let sum = 0;
  const add = ([id, count]: [string, number]) => {
    if (count > 0) sum += count * toNumber(priceOf(id, product, shared));
  };
  Object.entries(chosen.single ?? {}).forEach(add);
  // After a calculation there may be one map of quantities in place of one for each group.
  for (const [id, group] of Object.entries<number | Record<string, number>>(chosen.groups ?? {})) {
    if (typeof group === 'number') add([id, group]);
    else Object.entries(group ?? {}).forEach(add);
  }
  return sum;
}

/** Two products may have the same modifier at different prices, so the product's own price goes first. */
function priceOf(id: string, product: Partial<Units['product']>, shared: ModifierPrices): unknown {
  const listed = (product.modifiers_info as ModifierPrices | undefined)?.[id]?.price;
  if (isPrice(listed)) return listed;
  const inline = everyModifier(product).find((modifier) => modifier.id === id)?.price;
  return isPrice(inline) ? inline : shared[id]?.price;
}

/** 0 is a price; null and an empty text are none. */
export function isPrice(value: unknown): boolean {
  return value !== undefined && value !== null && value !== '';
}
