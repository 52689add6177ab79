import { content, type ModifierGroupContent, type ProductContent, type SetMeal } from './content';

export interface ModifierRecord {
  id: string;
  name: string;
  /** Only in the items of a set and in calculated lines: the catalogue has it in `modifiers_info`. */
  price?: number;
  minAmount: number;
  maxAmount: number;
  defaultAmount: number;
}

interface ModifierGroupRecord {
  id: string;
  name: string;
  minAmount: number;
  maxAmount: number;
  childRestrictions: boolean;
  modifiers: ModifierRecord[];
}

export interface ModifiersRecord {
  groups: ModifierGroupRecord[];
  single: ModifierRecord[];
}

interface FeatureRecord {
  feature_id: string;
  name: string;
  is_default: boolean;
  price_diff: number;
}

interface KitItemRecord extends Partial<ProductRecord> {
  id: string;
  name: string;
}

interface KitGroupRecord {
  id: string;
  name: string;
  required: boolean;
  items: KitItemRecord[];
}

/** A product as the catalogue replies carry it. */
export interface ProductRecord {
  id: string;
  external_id: string;
  category_id: string;
  type: number;
  name: string;
  short_description: string;
  description: string;
  price: number;
  old_price?: number;
  price_factor: number;
  price_unit: string;
  unit: string;
  quantity_increment: number;
  quantity_min: number;
  active: boolean;
  hidden: boolean;
  available_today: boolean;
  error_message: string;
  image_url: string;
  full_image_url: string;
  images_url: string[];
  features: Record<string, FeatureRecord>;
  modifiers?: ModifiersRecord;
  modifiers_info: Record<string, { name: string; price: number }>;
  kit?: { groups: KitGroupRecord[] };
  badge_name?: string;
  badge_image?: string;
  badge_is_active: boolean;
  badge_style?: string;
  allowed_physical_sale_points: { id: string; amount?: string }[];
  product_showcase_id: string;
}

/** The one menu of the café. */
export const SHOWCASE_ID = 'menu';
/** Product type of a delivery charge and other services. */
export const SERVICE_TYPE = 3;
const GOODS_TYPE = 1;
/** These stand under the app's own heading for extras, outside any group. */
const EXTRAS_GROUP = 'extras';
const UNITS: Record<string, string> = { gram: 'г', millilitre: 'мл', piece: 'шт' };

/** Pictures are named by their address on this server. */
export type PictureAddress = (file: string) => string;

export function allProducts(picture: PictureAddress): ProductRecord[] {
  return [
    ...content.products.map((product) => productRecord(product, picture)),
    ...content.setMeals.map((meal) => setMealRecord(meal, picture)),
  ];
}

export function productsOf(categoryId: string, menu: ProductRecord[]): ProductRecord[] {
  const guests = content.categories.find(({ id }) => id === categoryId)?.guests ?? [];
  return menu.filter(({ id, category_id }) => category_id === categoryId || guests.includes(id));
}

function productRecord(product: ProductContent, picture: PictureAddress): ProductRecord {
  const image = product.picture && picture(product.picture);
  const modifiers = modifiersOf(product);
  const badge = content.badges.find(({ id }) => id === product.badge);
  const { energy, soldByWeight } = product;
  return {
    id: product.id,
    external_id: `sd-${product.id}`,
    category_id: product.category,
    type: GOODS_TYPE,
    name: product.name,
    short_description: soldByWeight ? '' : portionText(product),
    description: [
      product.description,
      ...(energy.kcal
        ? [
            `В порции: ${energy.kcal} ккал, белки ${energy.proteins}, жиры ${energy.fats}, углеводы ${energy.carbohydrates}`,
          ]
        : []),
      ...(product.allergens.length ? [`Аллергены: ${product.allergens.join(', ')}`] : []),
    ].join('<br><br>'),
    price: soldByWeight ? soldByWeight.pricePer100g : product.price,
    ...(product.oldPrice ? { old_price: product.oldPrice } : {}),
    price_factor: soldByWeight ? 100 : 1,
    price_unit: soldByWeight ? 'г' : '',
    unit: soldByWeight ? 'кг' : 'шт',
    quantity_increment: soldByWeight ? soldByWeight.step / 100 : 1,
    quantity_min: soldByWeight ? soldByWeight.min / 100 : 1,
    active: product.available,
    hidden: false,
    available_today: !product.notToday,
    error_message: product.unavailableText ?? '',
    image_url: image,
    full_image_url: image,
    images_url: image ? [image, ...(product.morePictures ?? []).map(picture)] : [],
    features: featuresOf(product),
    ...(modifiers ? { modifiers: withPrices(modifiers, {}) } : {}),
    modifiers_info: modifiersInfo(modifiers),
    ...(badge ? { badge_name: badge.name, badge_image: picture(badge.picture) } : {}),
    badge_is_active: !!badge,
    allowed_physical_sale_points: (product.onlyAt ?? []).map((id) => ({ id })),
    product_showcase_id: SHOWCASE_ID,
    ...product.asSent,
  };
}

function portionText({ unit, portion }: Pick<ProductContent, 'unit' | 'portion'>): string {
  return unit === 'piece' && portion === 1 ? '' : `${portion} ${UNITS[unit]}`;
}

function featuresOf({ variants, price }: ProductContent): Record<string, FeatureRecord> {
  return Object.fromEntries(
    variants.map((variant) => [
      variant.id,
      {
        feature_id: variant.id,
        name: variant.name,
        is_default: variants.length === 1 || variant.price === price,
        price_diff: variant.price - price,
      },
    ]),
  );
}

function modifiersOf(product: ProductContent): ModifiersRecord | undefined {
  const groups = product.modifierGroups.map(
    (id) => content.modifierGroups.find((group) => group.id === id) as ModifierGroupContent,
  );
  const records = groups.map((group) => groupRecord(group, product.modifierPrices));
  const sizes = sizeGroup(product);
  if (sizes) records.unshift(sizes);
  if (!records.length) return undefined;
  return {
    groups: records.filter(({ id }) => id !== EXTRAS_GROUP),
    single: records.filter(({ id }) => id === EXTRAS_GROUP).flatMap(({ modifiers }) => modifiers),
  };
}

/** The app always orders a product's default variant, so a guest chooses a bigger one as a modifier. */
function sizeGroup(product: ProductContent): ModifierGroupRecord | undefined {
  const sizes = product.variants.filter(({ price }) => price >= product.price);
  if (sizes.length < 2) return undefined;
  return groupRecord({
    id: `${product.id}-size`,
    name: 'Размер',
    min: 1,
    max: 1,
    maxOfOne: 1,
    options: sizes.map((size) => ({
      id: size.id,
      name: `${size.name}, ${portionText({ ...product, portion: size.portion })}`,
      price: size.price - product.price,
      default: size.price === product.price,
    })),
  });
}

function groupRecord(
  group: ModifierGroupContent,
  prices: ProductContent['modifierPrices'] = {},
): ModifierGroupRecord {
  return {
    id: group.id,
    name: group.name,
    minAmount: group.min,
    maxAmount: group.max,
    childRestrictions: group.maxOfOne < group.max,
    modifiers: group.options.map((option) => ({
      id: `${group.id}-${option.id}`,
      name: option.name,
      price: prices[`${group.id}-${option.id}`] ?? option.price,
      minAmount: 0,
      maxAmount: group.maxOfOne,
      defaultAmount: option.default ? 1 : 0,
    })),
  };
}

function modifiersInfo(modifiers?: ModifiersRecord): ProductRecord['modifiers_info'] {
  return Object.fromEntries(
    everyModifier(modifiers).map(({ id, name, price = 0 }) => [id, { name, price }] as const),
  );
}

/** The modifiers of a product, each with its price. */
export function pricedModifiers({ modifiers, modifiers_info }: ProductRecord): ModifiersRecord | undefined {
  return modifiers && withPrices(modifiers, modifiers_info);
}

/** Each modifier has the price that `info` names, or none. */
function withPrices(
  { groups, single }: ModifiersRecord,
  info: ProductRecord['modifiers_info'],
): ModifiersRecord {
  const priced = (modifier: ModifierRecord) => ({ ...modifier, price: info[modifier.id]?.price });
  return {
    groups: groups.map((group) => ({ ...group, modifiers: group.modifiers.map(priced) })),
    single: single.map(priced),
  };
}

export function everyModifier(modifiers?: ModifiersRecord): ModifierRecord[] {
  return modifiers ? [...modifiers.groups.flatMap((group) => group.modifiers), ...modifiers.single] : [];
}

function setMealRecord(meal: SetMeal, picture: PictureAddress): ProductRecord {
  const image = picture(meal.picture);
  return {
    id: meal.id,
    external_id: `sd-${meal.id}`,
    category_id: meal.category,
    type: GOODS_TYPE,
    name: meal.name,
    short_description: 'Набор',
    description: meal.description,
    price: meal.price,
    price_factor: 1,
    price_unit: '',
    unit: 'шт',
    quantity_increment: 1,
    quantity_min: 1,
    active: true,
    hidden: false,
    available_today: true,
    error_message: '',
    image_url: image,
    full_image_url: image,
    images_url: [image],
    features: {},
    modifiers_info: {},
    kit: {
      groups: meal.groups.map((group) => ({
        id: `${meal.id}-${group.id}`,
        name: group.name,
        required: group.min > 0,
        items: group.choices.map((choice) => kitItem(choice, picture)),
      })),
    },
    badge_is_active: false,
    allowed_physical_sale_points: [],
    product_showcase_id: SHOWCASE_ID,
  };
}

function kitItem(
  { product: id, surcharge }: { product: string; surcharge: number },
  picture: PictureAddress,
): KitItemRecord {
  const product = content.products.find((candidate) => candidate.id === id) as ProductContent;
  const { name, short_description, image_url } = productRecord(product, picture);
  const modifiers = modifiersOf(product);
  const withSurcharge = surcharge ? addSurcharge(surcharge, modifiers) : modifiers;
  return {
    id,
    name,
    short_description,
    description: product.description,
    image_url,
    ...(withSurcharge ? { modifiers: withSurcharge } : {}),
  };
}

/** An item of a set has no price of its own, so what it costs more comes as an extra that can't be left out. */
function addSurcharge(price: number, modifiers?: ModifiersRecord): ModifiersRecord {
  const surcharge = { id: `surcharge-${price}`, name: 'Доплата к набору', price };
  return {
    groups: modifiers?.groups ?? [],
    single: [{ ...surcharge, minAmount: 1, maxAmount: 1, defaultAmount: 1 }, ...(modifiers?.single ?? [])],
  };
}
