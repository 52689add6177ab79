import type { OrderType } from '../platform/order-type';
import type { NormalisedModifiers } from '../product/product';
import type {
  CartRequestKit,
  CartRequestModifiers,
  ProductFeature,
  SalePoint,
  ServerProduct,
} from '../server/records';
import type { OrderTimeWish } from './order-time-wish';

/** Chosen modifiers for one unit of a product. Quantity 0 marks one that is offered but not chosen. */
export interface CartModifiers {
  single?: Record<string, number>;
  /** Group id to modifier id to quantity. */
  groups?: Record<string, Record<string, number>>;
  /** Price of the chosen modifiers, written by the cart engine. */
  sum?: number;
}

/**
 * What is chosen in one group of a set meal. The server writes an empty list for "no modifiers". It also puts all
 * groups of modifiers into one; the app parts them again if the menu still has the product.
 */
export interface CartKitGroup {
  id: string;
  modifiers?: CartModifiers | CartRequestModifiers | [];
}

export interface CartKit {
  /** Kit group id to the item chosen in it. */
  groups: Record<string, CartKitGroup>;
}

/** A product in the cart: the record of the catalogue or of the server's calculation, with the cart's own marks. */
export interface CartProductRecord extends Omit<ServerProduct, 'modifiers' | 'modifiers_info'> {
  modifiers?: NormalisedModifiers | null;
  modifiers_info?: Record<string, unknown> | CartRequestModifiers;
  is_active?: boolean;
  is_promocode_item?: boolean;
  has_error?: boolean;
  kit_info?: CartRequestKit;
  /** "cart", or the slider from which the guest took it. */
  where_added?: string;
  recommend_slider_id?: string;
  /** What the units of one variant cost by the server's calculation: in its reply, and in the rows of the cart. */
  amount?: number | string;
}

export interface CartFeature {
  feature: ProductFeature;
  count: number;
  sum: number;
  /** What the server's calculation says that these units cost. It is removed when the line changes. */
  amount?: number;
}

export interface CartProduct {
  product: CartProductRecord;
  /** By feature id; "" for a product without variants. */
  features: Record<string, CartFeature>;
  count: number;
  sum: number;
  modifiers?: CartModifiers;
  modifiers_description?: unknown;
  kit?: CartKit;
}

export interface Cutlery {
  spoon: number;
  fork: number;
  knife: number;
  sticks: number;
}

/** Whoever is logged in, as the server last named them. An order may be for somebody else. */
export interface Buyer {
  name: string;
  phone: string;
}

/** All order parameters in one record, saved inside the cart. */
export interface CartParams {
  orderType: OrderType | { code: number; name: string } | null;
  orderSalePoint: SalePoint | null;
  deliveryAddressId: string | null;
  /** The showcase that the guest has tapped. Missing in the carts of earlier versions. */
  showCaseId?: string;
  /** Its date is a text once it is stored. Missing in the carts of earlier versions. */
  timeWish?: OrderTimeWish | null;
  /** Missing in the carts of earlier versions. */
  buyer?: Buyer;
  name: string;
  surname: string;
  middleName: string;
  phone: string;
  comment: string;
  requiredComment: boolean;
  /** Text while it is empty or longer than a number can be. */
  changeFrom: number | string | null;
  writeOffBonus: number;
  promocode: string;
  persons: number;
  cutlery: Cutlery;
  paymentType: string;
  /** By order type. Missing in the carts of earlier versions. */
  lastPaymentTypes?: Record<string, string>[];
  /** Empty for the choice to pay with another card, null for no choice. */
  acquiringCardId: string | null;
  brandId: string | null;
  cityId: string | null;
}

export interface Cart {
  /** By product id; a promotional product has "promo" behind its id, so it can stand beside a bought one. */
  products: Record<string, CartProduct>;
  count: number;
  sum: number;
  /** The server's sum for the whole cart, without the presents. It is removed when a line changes. */
  amount?: number;
  /**
   * By product id: the units that belong to the last order. They stand here only until it is paid, or until the guest has
   * read its number if it needs no online payment. What the guest takes out is no longer among them, so what comes in
   * anew is a new wish.
   */
  ordered?: Record<string, number>;
  /** The parameters with which they were ordered, but for a time or a card that the guest has chosen anew since. */
  orderedParams?: Partial<CartParams>;
  params?: CartParams;
}

export interface NewCardPayment {
  isActive: boolean;
  isBind: boolean;
}
