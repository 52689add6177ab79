import { type Fields, flag, id, ifGiven, list, map, number, type Read, record, records } from '../reading';
import { plainText } from '../../texts/plain-text';
import type { ApiReply } from './api-reply';
import { blockFields, type ServerBlock } from './main-page';

export interface ProductFeature {
  feature_id: string;
  is_default: boolean;
  price_diff: number;
  name?: string;
}

/** How many may be chosen. Each may be a number, a number as text, null or absent. */
export interface ModifierAmounts {
  minAmount?: number | string | null;
  maxAmount?: number | string | null;
}

export interface ProductModifier extends ModifierAmounts {
  id: string;
  defaultAmount?: number | string | null;
  /** Name and price stand here in kit items and calculated lines; a catalogue has them in `modifiers_info`. */
  name?: string;
  price?: number | string;
}

/** Its amounts hold for the sum of its members. */
export interface ProductModifierGroup extends ModifierAmounts {
  id: string;
  name?: string;
  /** Whether each member's own amounts hold too. */
  childRestrictions?: boolean | number | string | null;
  modifiers: ProductModifier[];
}

export interface ProductModifiers {
  single?: ProductModifier[];
  groups?: ProductModifierGroup[];
}

/** A product as the server sends it, before the app makes its own record of it. */
export interface ServerProduct {
  id: string;
  name: string;
  short_description?: string;
  description?: string;
  /** A number or a decimal text. */
  price: number | string;
  old_price?: number | string | null;
  price_factor?: number | string;
  price_unit?: string;
  unit?: string;
  type?: number;
  quantity_increment?: number | string;
  quantity_min?: number | string;
  active?: boolean;
  hidden?: boolean;
  available_today?: boolean;
  error_message?: string;
  image_url?: string;
  full_image_url?: string;
  images_url?: string[];
  features?: Record<string, ProductFeature>;
  modifiers?: ProductModifiers | null;
  modifiers_info?: Record<string, { name: string; price: number | string }>;
  kit?: ProductKit | null;
  badge_name?: string;
  badge_image?: string;
  badge_is_active?: boolean;
  badge_style?: string;
  allowed_physical_sale_points?: { id: string; amount?: number }[];
  external_id?: string;
  cashbox_group_id?: string;
  /** The menu to which it belongs. */
  product_showcase_id?: string;
  is_promotional?: boolean;
}

export interface ProductKitItem extends ServerProduct {
  count?: number;
}

export interface KitGroup {
  id: string;
  name?: string;
  /** One of its items must be chosen. */
  required?: boolean;
  items: ProductKitItem[];
}

export interface ProductKit {
  groups: KitGroup[];
}

export interface ServerCategory {
  id: string;
  name: string;
  description?: string;
  raw_image_url?: string;
  image_url?: string;
  is_external_url?: boolean;
  external_url?: string;
  external_id?: string;
  active?: boolean;
  hidden?: boolean;
  error_message?: string;
}

const modifiers = records<ProductModifier>({
  minAmount: number,
  maxAmount: number,
  defaultAmount: number,
  price: number,
});

/** Some replies have flags by id in place of the single ones, and the ids tell what is offered. */
const areFlags = (single: unknown) =>
  !Array.isArray(single) &&
  Object.values(single ?? {}).some((offered) => offered && typeof offered !== 'object');

export const productFields: Fields<ServerProduct> = {
  id,
  price: number,
  old_price: number,
  price_factor: number,
  type: number,
  quantity_increment: number,
  quantity_min: number,
  active: flag,
  hidden: flag,
  available_today: flag,
  images_url: ifGiven(list()),
  features: map(record({ is_default: flag, price_diff: number })),
  modifiers: record({
    single: ifGiven((sent) => (areFlags(sent) ? (sent as never) : modifiers(sent))),
    groups: ifGiven(records({ minAmount: number, maxAmount: number, childRestrictions: flag, modifiers })),
  }),
  modifiers_info: map(record({ price: number })),
  kit: record({ groups: records({ required: flag, items: (sent) => kitItems(sent) }) }),
  badge_is_active: flag,
  allowed_physical_sale_points: ifGiven(records({ amount: number })),
  is_promotional: flag,
  error_message: ifGiven(plainText as Read<string>),
};
const kitItems: Read<ProductKitItem[]> = records({ ...productFields, count: number });

/** The order parameters that the catalogue's prices and stock depend on. */
export interface CatalogueRequest {
  order_time?: string | null;
  physical_sale_point_id?: string | null;
  product_showcase_id?: string | null;
}

export interface ProductListPageRequest extends CatalogueRequest {
  category_id: string;
}

export interface ProductSearchRequest extends CatalogueRequest {
  product_name: string;
}

export interface CategoryListReply extends ApiReply {
  category_list: ServerCategory[];
}

export interface ProductSearchReply extends CategoryListReply {
  /** By product id. */
  product_list: Record<string, ServerProduct>;
}

export interface ProductListPage extends ProductSearchReply {
  category: ServerCategory;
}

export interface ProductListCategory extends Partial<ServerCategory> {
  /** By product id. */
  products: Record<string, ServerProduct>;
}

/** The categories by key, beside the fields that every reply has. */
export type ProductListNoAuthReply = ApiReply & { md5?: string; logger?: unknown } & Record<
    string,
    ProductListCategory
  >;

/** A heading and a slider block whose slides name products in `action_params`. */
export interface ProductRecommendation {
  title: string;
  block: ServerBlock & {
    slider_content?: { action_params: string; parent_slider_id?: string }[];
  };
}

export interface ProductRecommendationReply extends ApiReply {
  data: ProductRecommendation;
}

const categoryFields: Fields<ServerCategory> = { is_external_url: flag, active: flag, hidden: flag };
const products = map(record<ServerProduct>(productFields));

export const categoryList: Read<CategoryListReply> = record({ category_list: records(categoryFields) });

export const productPage: Read<ProductListPage> = record({
  category: record(categoryFields),
  category_list: records(categoryFields),
  product_list: products,
});

export const productsByCategory: Read<ProductListNoAuthReply> = map(record({ products })) as Read<never>;

export const recommendation: Read<ProductRecommendationReply> = record({
  data: record({ block: record<ServerBlock>(blockFields) as Read<never> }),
});
