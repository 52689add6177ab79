import type { CartKit, CartKitGroup } from '../../core/order-records';
import { listOf, type KitGroup, type ProductKit, type ProductKitItem } from '../../core/server';
import { startModifiers, type StoredChoice } from './modifier-choice';

export interface ChosenItem {
  item: ProductKitItem;
  /** An empty list for none, as the server takes it. */
  modifiers: NonNullable<CartKitGroup['modifiers']>;
}

/** By kit group id; nothing for a group without a choice. */
export type KitChoice = Record<string, ChosenItem | undefined>;

/** In the server's order; none for a product that is no kit. */
export function kitGroupsOf({ kit }: { kit?: ProductKit | null }): KitGroup[] {
  return listOf(kit?.groups).map((group) => ({ ...group, items: listOf(group.items) }));
}

/** Takes the choice over from a line of the cart, as far as the groups still have its items. */
export function restoreChoice(groups: KitGroup[], stored?: CartKit): KitChoice {
  return Object.fromEntries(
    groups.map(({ id, items }) => {
      const kept = stored?.groups?.[id];
      const item = items.find((candidate) => candidate.id === kept?.id);
      return [id, item && chosenItem(item, kept?.modifiers)];
    }),
  );
}

/** A required group without a choice gets its first item. */
export function withRequiredItems(groups: KitGroup[], choice: KitChoice = {}): KitChoice {
  const firstOf = ({ required, items: [item] }: KitGroup) =>
    required && item ? chosenItem(item) : undefined;
  return Object.fromEntries(groups.map((group) => [group.id, choice[group.id] ?? firstOf(group)]));
}

/**
 * Puts an item into a group. If it is there already, it keeps its modifiers unless others are given. A new item never
 * gets those of the old one.
 */
export function withItem(
  choice: KitChoice,
  groupId: string,
  item: ProductKitItem | null,
  modifiers?: ChosenItem['modifiers'],
): KitChoice {
  if (!item) return { ...choice, [groupId]: undefined };
  const before = choice[groupId];
  const chosen = modifiers ?? (before?.item.id === item.id ? before.modifiers : undefined);
  return { ...choice, [groupId]: chosen ? { item, modifiers: chosen } : chosenItem(item) };
}

/** An item starts with the same modifiers as on its own sheet, because some of them cannot be left out. */
function chosenItem(item: ProductKitItem, stored?: StoredChoice): ChosenItem {
  return { item, modifiers: startModifiers(item, stored) ?? stored ?? [] };
}

export function toCartKit(choice: KitChoice): CartKit {
  const groups = Object.entries(choice).flatMap(([groupId, chosen]) =>
    chosen ? [[groupId, { id: chosen.item.id, modifiers: chosen.modifiers }] as const] : [],
  );
  return { groups: Object.fromEntries(groups) };
}

/** The set meal as it is when the guest adds it without opening its sheet; nothing for a product that is none. */
export function startKit(product: { kit?: ProductKit | null }): CartKit | undefined {
  const groups = kitGroupsOf(product);
  return groups.length ? toCartKit(withRequiredItems(groups)) : undefined;
}
