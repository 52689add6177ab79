import { listOf, type ProductModifier } from '../../core/server';
import { roundTo2 } from '../../order/cart';
import type { ChosenItem, KitChoice } from '../kits/kit-choice';

/** A preview: the server prices the combo in the cart. Items add only their modifiers, in whole roubles each. */
export function calcKitTotal(price: number | string, choice: KitChoice): number {
  const extras = Object.values(choice).reduce(
    (sum, chosen) => sum + (chosen ? modifiersTotal(chosen) : 0),
    0,
  );
  return roundTo2((Number(price) || 0) + extras);
}

function modifiersTotal({ item, modifiers }: ChosenItem): number {
  if (Array.isArray(modifiers)) return 0;
  // After a calculation the groups may be merged into one map of quantities.
  const inGroups = Object.entries<number | Record<string, number>>(modifiers.groups ?? {}).flatMap(
    ([id, value]): [string, number][] =>
      typeof value === 'number' ? [[id, value]] : Object.entries(value ?? {}),
  );
  const members = listOf(item.modifiers?.groups).flatMap((group) => listOf(group.modifiers));
  return (
    sumOf(members, Object.fromEntries(inGroups)) + sumOf(listOf(item.modifiers?.single), modifiers.single)
  );
}

function sumOf(offered: ProductModifier[], quantities?: Record<string, number>): number {
  const costOf = ({ id, price }: ProductModifier) =>
    Math.max(quantities?.[id] ?? 0, 0) * (Number.parseInt(String(price), 10) || 0);
  return offered.reduce((sum, modifier) => sum + costOf(modifier), 0);
}
