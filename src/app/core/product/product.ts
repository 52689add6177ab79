import type {
  ProductFeature,
  ProductListCategory,
  ProductModifier,
  ProductModifierGroup,
  ServerProduct,
} from '../server/records';

/** Name and price by which a modifier is shown and charged. */
export interface ModifierInfo {
  name: string;
  price: number | string;
}

export interface NormalisedModifiers {
  groups?: ProductModifierGroup[];
  single?: (string | ProductModifier)[];
}

/** What the normalised record takes over as the server sent it. */
type TakenOver =
  | 'id'
  | 'name'
  | 'short_description'
  | 'price_factor'
  | 'price_unit'
  | 'price'
  | 'unit'
  | 'quantity_increment'
  | 'quantity_min'
  | 'image_url'
  | 'features'
  | 'modifiers_info'
  | 'kit'
  | 'available_today'
  | 'error_message'
  | 'badge_name'
  | 'badge_image'
  | 'badge_is_active'
  | 'badge_style'
  | 'cashbox_group_id'
  | 'product_showcase_id';

type ProductSalePoints = NonNullable<ServerProduct['allowed_physical_sale_points']>;

/** The shape in which the cart and the recommendation sliders hold a product. */
export interface Product extends Pick<ServerProduct, TakenOver> {
  modifiers: NormalisedModifiers;
  allowed_physical_sale_points: ProductSalePoints;
  is_active?: boolean;
  is_hidden?: boolean;
}

export interface ProductEntry {
  product: Product;
  name: string;
  defaultFeature: ProductFeature;
  allowed_physical_sale_points: ProductSalePoints;
}

/** The product list that is loaded without login: categories by key, each with its products by id. */
export type ProductListNoAuth = Record<string, ProductListCategory>;
