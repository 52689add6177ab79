/** A variant of a product. */
export interface ProductFeature {
  feature_id: string;
  is_default: boolean;
  price_diff: number;
  name?: string;
}

export interface Modifier {
  id: string;
  minAmount?: number;
  maxAmount?: number;
  defaultAmount?: number;
  name?: string;
  price?: number;
}

export interface ModifierGroup {
  id: string;
  name?: string;
  minAmount?: number;
  maxAmount?: number;
  /** Whether the own range of each member applies. */
  childRestrictions?: boolean;
  modifiers: Modifier[] | Record<string, Modifier>;
}

/** Modifiers as the server sends them: lists of records, or maps by id (of single ones: id to a flag). */
export interface ServerModifiers {
  groups?: ModifierGroup[] | Record<string, ModifierGroup>;
  single?: Modifier[] | Record<string, unknown>;
}

/** Name and price by which a modifier is shown and charged. */
export interface ModifierInfo {
  name: string;
  price: number;
}

export interface ProductKit {
  groups?: unknown[];
}

/** The sale points that sell a product, as its record names them. */
export interface ProductSalePoint {
  id: string;
  amount?: number;
}

interface ProductBase {
  id: string;
  name: string;
  short_description?: string;
  price_factor?: number;
  price_unit?: string;
  price: number;
  unit?: string;
  /** The step in which the cart counts the product. */
  quantity_increment?: number;
  quantity_min?: number;
  image_url?: string | string[];
  features?: Record<string, ProductFeature>;
  modifiers_info?: Record<string, ModifierInfo>;
  /** False marks a product that cannot be ordered today. */
  available_today?: boolean;
  error_message?: string;
  badge_name?: string;
  badge_image?: string;
  badge_is_active?: boolean;
  badge_style?: string;
  cashbox_group_id?: string | number;
}

/** One product of a server list. */
export interface ServerProduct extends ProductBase {
  description?: string;
  old_price?: number;
  active?: boolean;
  hidden?: boolean;
  full_image_url?: string;
  images_url?: (string | null)[];
  modifiers?: ServerModifiers;
  kit?: ProductKit;
  allowed_physical_sale_points?: ProductSalePoint[] | false;
  external_id?: string;
}

export interface NormalisedModifiers {
  groups?: ModifierGroup[];
  single?: (string | Modifier)[];
}

/** The shape in which the cart and the recommendation sliders hold a product. */
export interface Product extends ProductBase {
  modifiers: NormalisedModifiers;
  allowed_physical_sale_points: ProductSalePoint[];
  is_active?: boolean;
  is_hidden?: boolean;
}

export interface ProductEntry {
  product: Product;
  name: string;
  defaultFeature: ProductFeature;
  allowed_physical_sale_points: ProductSalePoint[];
}

/** The product list that is loaded without login: categories, each with its products by id. */
export type ProductListNoAuth = Record<string, { products: Record<string, ServerProduct> }>;
