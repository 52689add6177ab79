import type {
  CartRequestKit,
  CartRequestModifiers,
  ProductFeature,
  ProductKit,
  ProductModifiers,
} from '../../core/server';
import type { CartParams } from '../params/cart-params';

/** Quantities by modifier id. 0 marks a modifier that is offered but not chosen. */
export type ModifierCounts = Record<string, number>;

export interface CartModifiers {
  single?: ModifierCounts;
  /** By modifier group, then by modifier. */
  groups?: Record<string, ModifierCounts>;
  /** Price of the chosen modifiers for one unit. */
  sum?: number;
}

/**
 * What is chosen in one group of a set meal. The server writes an empty list for "no modifiers", and merges
 * the modifier groups; they stay merged where the menu no longer tells them apart.
 */
export interface CartKitGroup {
  id: string;
  modifiers?: CartModifiers | CartRequestModifiers | [];
}

/** The items chosen for a set meal, by kit group. */
export interface CartKit {
  groups: Record<string, CartKitGroup>;
}

/** A product in the cart: given by the catalogue, or as the server's calculation returned it. */
export interface OrderedProduct {
  id: string;
  name?: string;
  price?: number | string;
  price_unit?: string;
  unit?: string;
  /** `SERVICE_ITEM` marks a charge, such as the one for delivery. */
  type?: number;
  quantity_increment?: number | string;
  quantity_min?: number | string;
  features?: Record<string, ProductFeature>;
  external_id?: string | null;
  is_promotional?: boolean;
  is_promocode_item?: boolean;
  is_active?: boolean;
  has_error?: boolean;
  error_message?: string;
  image_url?: string | string[];
  images_url?: string | string[];
  modifiers?: ProductModifiers | null;
  /** From the catalogue: names and prices by modifier id. From a calculation: the chosen quantities. */
  modifiers_info?: Record<string, { name?: string; price?: number | string }> | CartRequestModifiers;
  kit?: ProductKit | null;
  kit_info?: CartRequestKit;
  /** The line's money amount in the server's calculation. */
  amount?: number | string;
  where_added?: string;
  recommend_slider_id?: string;
}

export const SERVICE_ITEM = 3;

export interface CartFeature {
  feature: ProductFeature;
  count: number;
  sum: number;
}

/** A line of the cart. */
export interface CartProduct {
  product: OrderedProduct;
  /** By `feature_id`; the key is empty for a product without variants. */
  features: Record<string, CartFeature>;
  count: number;
  sum: number;
  /** Chosen for one unit. */
  modifiers?: CartModifiers;
  modifiers_description?: unknown;
  kit?: CartKit;
  amount?: number | string;
}

/** By cart key: the product id, followed by "promo" for a promotional product. */
export type CartProducts = Record<string, CartProduct>;

export interface Cart {
  products: CartProducts;
  /** Steps in the cart: a product sold by 0.5 kg counts 2 for a kilogram. */
  count: number;
  sum: number;
  /** The order parameters, saved with the cart so that they outlive a restart. */
  params?: CartParams;
}

export interface AddCartItem {
  product: OrderedProduct;
  /** The default variant when not given. */
  feature?: ProductFeature;
  /** One step when not given. */
  count?: number;
  modifiers?: CartModifiers;
  modifiersDescription?: unknown;
  kit?: CartKit;
  whereAdded?: string;
  recommendSliderId?: string;
  /** The unit comes from a calculated cart, so presents that match it are in the cart too. */
  fromCart?: boolean;
}

/** A row of the cart page: one variant of one line. */
export interface CartItem {
  /** `promo_id` is the cart key of a promotional product, else empty. */
  product: OrderedProduct & { promo_id: string };
  feature: ProductFeature;
  count: number;
  sum: number;
  showCount: boolean;
  is_promotional?: boolean;
  modifiers?: CartModifiers;
  modifiers_description?: unknown;
  kit?: CartRequestKit;
}

export const EMPTY_CART: Cart = { products: {}, count: 0, sum: 0 };

export function cartKeyOf({ id, is_promotional }: OrderedProduct): string {
  return is_promotional ? `${id}promo` : id;
}
