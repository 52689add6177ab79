import type {
  CartKit,
  CartKitGroup,
  CartModifiers,
  CartProduct,
  CartProductRecord,
} from '../../core/order-records';
import {
  type CalcedCart,
  type CalcedProduct,
  type CartRequestKit,
  type CartRequestModifiers,
  type ProductFeature,
  type ProductModifier,
  type ProductModifiers,
} from '../../core/server';
import { everyModifier } from '../choices';
import { type AddCartItem, type CartProducts, withFields } from './cart';
import { isPrice, type ModifierPrices } from './line-cost';

/**
 * Turns the server's lines into units for the cart. The earlier cart tells which items belong to which group of a set
 * meal.
 */
export function itemsOfReply(items: NonNullable<CalcedCart['items']>, previous: CartProducts): AddCartItem[] {
  return items.flatMap(({ product, amount, count }) => {
    if (!product) return [];
    const before = previous[product.id]?.product;
    return {
      // The reply may lack the contents of a set, and the prices of modifiers.
      product: withFields(product, {
        amount,
        kit: product.kit ?? before?.kit,
        modifiers_info: before ? withMissingPrices(product, before) : product.modifiers_info,
      }),
      feature: variantOf(product, previous),
      count,
      modifiers: prepareModifiersAfterRemote(product.modifiers, product.modifiers_info),
      modifiersDescription: product.modifiers,
      kit: prepareKitAfterRemote(product.kit_info, previous[product.id]),
      fromCart: true,
    };
  });
}

/**
 * The only variant that the guest has of a product stays, whichever the server marks as the default one. Of several it
 * marks the one that it has priced.
 */
function variantOf(product: CalcedProduct, previous: CartProducts): ProductFeature | undefined {
  const own = product.is_promotional ? [] : Object.keys(previous[product.id]?.features ?? {});
  return own.length === 1 ? product.features?.[own[0]] : undefined;
}

/** Every modifier on offer with its quantity, 0 for those not chosen. */
export function prepareModifiersAfterRemote(
  offered?: ProductModifiers | null,
  chosen?: CartRequestModifiers,
): CartModifiers {
  if (!offered || !chosen) return {};
  const countsOf = (modifiers: ProductModifier[], counts?: Record<string, number> | null) =>
    Object.fromEntries(modifiers.map(({ id }) => [id, Math.max(counts?.[id] ?? 0, 0)]));
  const groups = (offered.groups ?? []).map((group) => [group.id, countsOf(group.modifiers, chosen.groups)]);
  return {
    ...(offered.single?.length && { single: countsOf(offered.single, chosen.single) }),
    ...(groups.length && { groups: Object.fromEntries(groups) }),
  };
}

/**
 * The server puts all modifier groups of an item of a set into one. If the menu still has the product, they are parted
 * again.
 */
export function prepareKitAfterRemote(kitInfo?: CartRequestKit, previous?: CartProduct): CartKit | undefined {
  const offered = previous?.product.kit?.groups;
  const isKnown = offered && Object.keys(previous.kit ?? {}).length > 0;
  if (!kitInfo?.groups || !isKnown) return kitInfo as CartKit | undefined;

  const groups: Record<string, CartKitGroup> = {};
  for (const [groupId, { id, modifiers }] of Object.entries(kitInfo.groups)) {
    const group = offered.find((candidate) => candidate.id === groupId);
    const item = group?.items?.find((candidate) => candidate.id === id);
    if (!item) continue;
    const { single, groups: merged = {} } = !modifiers || Array.isArray(modifiers) ? {} : modifiers;
    const chosen = Object.keys(merged);
    const owner = item.modifiers?.groups?.find((candidate) => {
      const members = candidate.modifiers.map((modifier) => modifier.id);
      return members.length === chosen.length && chosen.every((modifier) => members.includes(modifier));
    });
    groups[groupId] = {
      id,
      modifiers: owner ? { single, groups: { [owner.id]: merged } } : { single, groups: merged },
    };
  }
  return { groups };
}

/** Adds the prices that only the earlier record of the same product has. Another product may have other prices. */
function withMissingPrices(
  product: CalcedProduct,
  before: CartProductRecord,
): CartProductRecord['modifiers_info'] {
  const missing = everyModifier(product).filter(({ price }) => !isPrice(price));
  if (!missing.length) return product.modifiers_info;
  const known = modifierPricesOf(before);
  const prices = missing.flatMap(({ id }) => (known[id] ? [[id, known[id]]] : []));
  return { ...Object.fromEntries(prices), ...product.modifiers_info };
}

/** The prices of the modifiers in a product's record, which comes from the catalogue or from a calculation. */
export function modifierPricesOf(product: CartProductRecord): ModifierPrices {
  const inline = everyModifier(product).map((modifier) => [modifier.id, modifier] as const);
  const all = [...inline, ...Object.entries((product.modifiers_info ?? {}) as ModifierPrices)];
  return Object.fromEntries(all.filter(([, info]) => isPrice(info?.price)));
}
