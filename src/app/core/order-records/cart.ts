import type { OrderType } from '../platform/order-type';
import type {
  Modifier,
  ModifierGroup,
  NormalisedModifiers,
  Product,
  ProductFeature,
  ProductKit,
} from '../product/product';
import type { SalePoint, WorkingTimeSchedule } from './sale-point';

/** Chosen modifiers for one unit of a product. Quantity 0 marks one that is offered but not chosen. */
export interface CartModifiers {
  single?: Record<string, number>;
  /** Group id to modifier id to quantity. */
  groups?: Record<string, Record<string, number>>;
  /** Price of the chosen modifiers, written by the cart engine. */
  sum?: number;
}

export interface CartKit {
  /** Kit group id to the item chosen in it. */
  groups: Record<string, { id: string; modifiers?: CartModifiers }>;
}

/** A product in the cart: the record of the catalogue or of the server's calculation, with the cart's own marks. */
export interface CartProductRecord extends Omit<
  Product,
  'modifiers' | 'allowed_physical_sale_points' | 'modifiers_info'
> {
  modifiers?: NormalisedModifiers | { groups?: ModifierGroup[]; single?: Modifier[] };
  modifiers_info?: Record<string, unknown>;
  allowed_physical_sale_points?: Product['allowed_physical_sale_points'];
  external_id?: string;
  /** 3 marks a service item, such as a delivery charge. */
  type?: number;
  is_promotional?: boolean;
  kit?: ProductKit;
  kit_info?: CartKit;
  where_added?: string;
  recommend_slider_id?: string;
  /** The line's money amount from the server's calculation. */
  amount?: number;
}

export interface CartFeature {
  feature: ProductFeature;
  count: number;
  sum: number;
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
  amount?: number;
}

export interface Cutlery {
  spoon: number;
  fork: number;
  knife: number;
  sticks: number;
}

/** All order parameters in one record, saved inside the cart. */
export interface CartParams {
  orderType: OrderType | { code: number; name: string } | null;
  orderSalePoint: SalePoint | null;
  deliveryAddressId: string | null;
  deliverySalePointId: string | null;
  deliverySalePointOrderTime: WorkingTimeSchedule | null;
  name: string;
  surname: string;
  middleName: string;
  phone: string;
  comment: string;
  requiredComment: boolean;
  changeFrom: number | null;
  writeOffBonus: number;
  promocode: string;
  persons: number;
  cutlery: Cutlery;
  paymentType: string;
  acquiringCardId: string | null;
  brandId: string | null;
  cityId: string | null;
}

export interface Cart {
  /** By product id; a promotional product has "promo" behind its id, so it can stand beside a bought one. */
  products: Record<string, CartProduct>;
  count: number;
  sum: number;
  params?: CartParams;
}

/** The server's last calculation of the cart, kept as received. Empty before the first and after a failed one. */
export interface CalcedCart {
  items?: { product?: CartProductRecord; amount: number; count: number }[];
  buyer_name?: string;
  buyer_phone?: string;
  purchaseAmount?: number;
  discountKorvala?: number;
  [field: string]: unknown;
}

export interface NewCardPayment {
  isActive: boolean;
  isBind: boolean;
}
