import type { CartKit, CartModifiers, CartProduct, CartProductRecord } from '../../core/order-records';
import type { CartRequestKit, ProductFeature } from '../../core/server';

/** The product type of a charge, such as the one for delivery. */
export const SERVICE_ITEM = 3;

/** The lines of the cart by their key. */
export type CartProducts = Record<string, CartProduct>;

/** The key of a product's line: its id, and something more for a promotional one, so that the cart can have both. */
export function cartKeyOf({ id, is_promotional }: CartProductRecord): string {
  return is_promotional ? `${id}promo` : id;
}

export interface AddCartItem {
  product: CartProductRecord;
  /** The default variant when not given. */
  feature?: ProductFeature;
  /** One step when not given. */
  count?: number;
  modifiers?: CartModifiers;
  modifiersDescription?: unknown;
  /** A new line of a set gets the first item of each required group when not given. */
  kit?: CartKit;
  /** "cart" when not given. */
  whereAdded?: string;
  recommendSliderId?: string;
  /** The units come from the server's calculation. */
  fromCart?: boolean;
}

export interface RemoveCartItem {
  product: CartProductRecord;
  feature?: ProductFeature;
  count?: number;
}

/** A row of the cart page: one variant of one line. */
export interface CartItem {
  /** `promo_id` is the cart key of a promotional product, else empty. */
  product: CartProductRecord & { promo_id: string };
  feature: ProductFeature;
  count: number;
  sum: number;
  showCount: boolean;
  is_promotional?: boolean;
  modifiers?: CartModifiers;
  modifiers_description?: unknown;
  kit?: CartRequestKit;
}

/**
 * Copies a product with some fields changed. The build turns a spread into a slow loop, and a calculation copies the
 * product of every line.
 */
export function withFields<Product extends object, Fields>(
  product: Product,
  fields: Fields,
): Product & Fields {
  return Object.assign({}, product, fields);
}
