import type { CartKit, CartModifiers, CartProduct } from '../../core/order-records';
import type { CartRequestItem, CartRequestKit, CartRequestModifiers } from '../../core/server';
import { type CartItem, cartKeyOf, type CartProducts, withFields } from './cart';

type Counts = Record<string, number>;

/** The request items of the whole cart. */
export function requestItems(products: CartProducts): CartRequestItem[] {
  return Object.values(products).flatMap((line) =>
    Object.values(line.features).map(({ count, feature }) => ({
      id: line.product.id,
      count,
      feature_id: feature.feature_id,
      is_promotional: line.product.is_promotional,
      ...(line.modifiers && { modifiers: prepareModifiers(line.modifiers) }),
      ...kitOf(line),
      where_added: line.product.where_added,
      recommend_slider_id: line.product.recommend_slider_id,
    })),
  );
}

/** The request items for the rows that the cart page shows. */
export function requestItemsOfRows(rows: CartItem[]): CartRequestItem[] {
  return rows.map(({ product, count, feature, is_promotional, modifiers, kit }) => ({
    id: product.id,
    count,
    feature_id: feature.feature_id,
    is_promotional,
    ...(modifiers && { modifiers: prepareModifiers(modifiers) }),
    ...(kit && { kit }),
  }));
}

const knownRows = new WeakMap<CartProduct, CartItem[]>();

/** The rows of the cart page. A line that has not changed keeps its rows, so that a tap redraws only its own. */
export function cartRows(products: CartProducts): CartItem[] {
  return Object.values(products).flatMap((line) => {
    const rows = knownRows.get(line) ?? rowsOf(line);
    knownRows.set(line, rows);
    return rows;
  });
}

/** Every variant has a row of its own. */
function rowsOf(line: CartProduct): CartItem[] {
  const { product, modifiers, modifiers_description } = line;
  const promo_id = product.is_promotional ? cartKeyOf(product) : '';
  return Object.values(line.features).map(({ feature, count, sum, amount }) => ({
    product: withFields(product, { promo_id, amount }),
    feature,
    count,
    sum,
    showCount: count > 0,
    is_promotional: product.is_promotional,
    ...(modifiers && { modifiers }),
    ...(modifiers_description !== undefined && { modifiers_description }),
    ...kitOf(line),
  }));
}

/**
 * The items of a set meal for a request: the guest's choice if it is newer than the last calculation, else those of the
 * calculation.
 */
function kitOf({ kit, product }: CartProduct): { kit?: CartRequestKit } {
  if (product.kit_info) return { kit: product.kit_info };
  // For a plain product the server may send an empty kit.
  return kit?.groups ? { kit: prepareKitModifiersGroups(kit) } : {};
}

/** Only what is chosen, over all modifier groups. */
function prepareModifiers({ single, groups }: CartModifiers): CartRequestModifiers {
  const chosen = (counts: Counts) =>
    Object.fromEntries(Object.entries(counts).filter(([, count]) => count > 0));
  return {
    ...(single && { single: chosen(single) }),
    ...(groups && { groups: chosen(mergeGroups(groups)) }),
  };
}

function prepareKitModifiersGroups({ groups }: CartKit): CartRequestKit {
  const flat = Object.entries(groups).map(([groupId, group]) => {
    const { modifiers } = group;
    if (!modifiers || Array.isArray(modifiers) || !modifiers.groups) return [groupId, group];
    return [groupId, { ...group, modifiers: { ...modifiers, groups: mergeGroups(modifiers.groups) } }];
  });
  return { groups: Object.fromEntries(flat) };
}

/** Joins the quantities of all groups into one map. A modifier that several groups offer is chosen if it is in one. */
function mergeGroups(groups: Record<string, Counts | number>): Counts {
  const merged: Counts = {};
  for (const [id, group] of Object.entries(groups))
    for (const [modifier, count] of Object.entries(typeof group === 'number' ? { [id]: group } : group))
      merged[modifier] = Math.max(merged[modifier] ?? 0, count);
  return merged;
}
