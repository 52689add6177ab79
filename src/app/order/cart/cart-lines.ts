import type { CartFeature, CartProduct, CartProductRecord } from '../../core/order-records';
import { getDefaultFeature } from '../../core/product';
import { startKit } from '../choices';
import {
  type AddCartItem,
  cartKeyOf,
  type CartProducts,
  type RemoveCartItem,
  SERVICE_ITEM,
  withFields,
} from './cart';
import { roundTo2, stepOf, toNumber } from './cart-numbers';
import { isPrice } from './line-cost';

const NEW_LINE = { features: {}, count: 0, sum: 0 };

/** Adds units to the lines. The cart is copied only once, however many items there are. */
export function addUnits(products: CartProducts, items: AddCartItem[]): CartProducts {
  let lines = { ...products };
  for (const item of items) {
    const key = cartKeyOf(item.product);
    if (!item.fromCart) lines = withoutOtherServices(lines, item.product);
    // A promotional product replaces its line; others are added to theirs.
    lines[key] = withUnits((!item.product.is_promotional && lines[key]) || NEW_LINE, item);
  }
  return lines;
}

function withUnits(line: Omit<CartProduct, 'product'>, item: AddCartItem): CartProduct {
  const product: CartProductRecord = withFields(item.product, {
    where_added: item.whereAdded ?? 'cart',
    recommend_slider_id: item.recommendSliderId ?? '',
    amount: undefined, // each variant has its own
  });
  const feature = item.feature ?? getDefaultFeature(product);
  const count = item.count || stepOf(product);
  // What the guest adds has no amount yet, and may change what the others cost.
  const features = item.fromCart ? line.features : withoutAmounts(line.features);
  const known: CartFeature | undefined = features[feature.feature_id];
  const units = known ? known.count + count : Math.max(count, toNumber(product.quantity_min));
  // If the server lists a variant twice, it costs both amounts.
  const amounts = item.fromCart ? [known?.amount, item.product.amount].filter(isPrice).map(toNumber) : [];
  const amount = amounts.length ? roundTo2(amounts.reduce((a, b) => a + b)) : undefined;

  const added: CartProduct = {
    ...line,
    product,
    features: { ...features, [feature.feature_id]: { feature, count: roundTo2(units), sum: 0, amount } },
  };
  if (item.modifiers) added.modifiers = item.modifiers;
  if (item.modifiersDescription) added.modifiers_description = item.modifiersDescription;
  if (item.kit) added.kit = item.kit;
  else if (!added.kit && !item.fromCart) added.kit = startKit(product);
  // The guest has chosen the set anew: what the last calculation says about it is old.
  if (item.kit && !item.fromCart) added.product = { ...product, kit_info: undefined };
  return added;
}

/** Takes units out. A line with fewer than the least quantity is removed. */
export function removeUnits(products: CartProducts, item: RemoveCartItem): CartProducts {
  const { product, feature = getDefaultFeature(product) } = item;
  const rest = withoutOtherServices(products, product);
  const line = rest[product.id];
  if (!line) return rest;

  const least = toNumber(product.quantity_min);
  const step = stepOf(product);
  const count = item.count || step;
  const features = withoutAmounts(line.features);
  if (features[feature.feature_id]) {
    features[feature.feature_id] = lessen(features[feature.feature_id], count, least);
  } else {
    takeInTurn(features, count, step, least);
  }
  return { ...rest, [product.id]: { ...line, features } };
}

/** Removes the server's amounts from a line whose units or choice have changed since. */
export function withoutAmounts(features: CartProduct['features']): CartProduct['features'] {
  return Object.fromEntries(
    Object.entries(features).map(([id, variant]) => [id, withFields(variant, { amount: undefined })]),
  );
}

/**
 * For a variant that is not in the cart: takes one step from each of the other variants in turn, until all units are
 * out.
 */
function takeInTurn(features: Record<string, CartFeature>, count: number, step: number, least: number): void {
  let open = count;
  // ends when a whole round has taken nothing: all are empty, or the step is smaller than the smallest part that is
  // counted
  for (let before = Infinity; open > 0 && open < before;) {
    before = open;
    for (const [id, item] of Object.entries(features)) {
      if (open <= 0) break;
      features[id] = lessen(item, step, least);
      open = roundTo2(open - (item.count - features[id].count));
    }
  }
}

function lessen(item: CartFeature, units: number, least: number): CartFeature {
  const left = roundTo2(item.count - units);
  return { ...item, count: left < least || left < 0 ? 0 : left };
}

/** A new charge replaces the others. Only the server may ask for several. */
function withoutOtherServices(products: CartProducts, { type }: CartProductRecord): CartProducts {
  if (type !== SERVICE_ITEM) return products;
  return Object.fromEntries(
    Object.entries(products).filter(([, line]) => line.product.type !== SERVICE_ITEM),
  );
}
