/*
 * Turns products as the server sends them into the record that the cart holds. `toProductEntry`
 * builds it with the help of `prepareModifiers` and `getDefaultFeature`, while `productsOf`
 * flattens a menu into one list. Nothing here changes its input, but nested values such as
 * `features` and `kit` are passed on by reference.
 */
import type { ProductFeature, ServerProduct } from '../server/records';
import type { NormalisedModifiers, Product, ProductEntry, ProductListNoAuth } from './product';

/**
 * Stands in when a product has no variants. It is handed out as a copy, so that a caller's change
 * can't reach the next product.
 */
const NO_FEATURE: ProductFeature = { feature_id: '', is_default: false, price_diff: 0 };

/** The server sends the modifiers of a product as lists, or as maps by id in which a single one has a flag. */
type ServerModifiers = { [Kind in 'groups' | 'single']?: object | null };

export function prepareModifiers(modifiers: ServerModifiers): NormalisedModifiers {
  const { groups, single } = modifiers;
  const prepared: NormalisedModifiers = {};
  // `Object.values` reads lists and maps alike. A kind that was not sent gets no key, which
  // matters to `checkModifiers`, as it counts keys.
  if (groups) prepared.groups = Object.values(groups);
  if (single) {
    prepared.single = Array.isArray(single)
      ? single
      : Object.entries(single).flatMap(([id, isOffered]) => (isOffered ? [id] : []));
  }
  return prepared;
}

/** The products of all categories. One that stands in two of them comes twice. */
export function productsOf(menu: ProductListNoAuth | null): ServerProduct[] {
  return Object.values(menu ?? {}).flatMap((category) => Object.values(category?.products ?? {}));
}

/** The variant marked as default, else the first one. */
export function getDefaultFeature({ features }: Pick<ServerProduct, 'features'>): ProductFeature {
  // Whole-number ids are listed in ascending order, so without a default the lowest id comes
  // first.
  const all = Object.values(features ?? {});
  return all.find((feature) => feature.is_default) ?? all[0] ?? { ...NO_FEATURE };
}

export function toProductEntry(source: ServerProduct): ProductEntry {
  const allowed_physical_sale_points = source.allowed_physical_sale_points || [];
  // Fields are named one by one: a new server field stays out of the cart until it is added here
  // and in `Product`.
  const product: Product = {
    id: source.id,
    name: source.name,
    short_description: source.short_description,
    price_factor: source.price_factor,
    price_unit: source.price_unit,
    price: source.price,
    unit: source.unit,
    quantity_increment: source.quantity_increment,
    quantity_min: source.quantity_min,
    image_url: source.image_url,
    features: source.features,
    modifiers: prepareModifiers(source.modifiers ?? {}),
    modifiers_info: source.modifiers_info,
    kit: source.kit,
    available_today: source.available_today,
    allowed_physical_sale_points,
    is_active: source.active,
    error_message: source.error_message,
    is_hidden: source.hidden,
    badge_name: source.badge_name,
    badge_image: source.badge_image,
    badge_is_active: source.badge_is_active,
    badge_style: source.badge_style,
    product_showcase_id: source.product_showcase_id,
    ...(source.cashbox_group_id ? { cashbox_group_id: source.cashbox_group_id } : {}),
  };
  return {
    product,
    name: product.name,
    defaultFeature: getDefaultFeature(product),
    allowed_physical_sale_points,
  };
}
