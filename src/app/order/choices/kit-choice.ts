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

/** The kit of a line of the cart, as far as the groups still offer its items. */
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

/** An item that stays keeps its modifiers unless others are given; a new one never takes over those of the old. */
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

/** What the guest has not chosen for it starts as on its own sheet: some modifiers cannot be left out. */
function chosenItem(item: ProductKitItem, stored?: StoredChoice): ChosenItem {
  return { item, modifiers: startModifiers(item, stored) ?? stored ?? [] };
}

export function toCartKit(choice: KitChoice): CartKit {
  const groups = Object.entries(choice).flatMap(([groupId, chosen]) =>
    chosen ? [[groupId, { id: chosen.item.id, modifiers: chosen.modifiers }] as const] : [],
  );
  return { groups: Object.fromEntries(groups) };
}

/** A set as it goes into the cart without a look at its sheet. Nothing for a product that is none. */
export function startKit(product: { kit?: ProductKit | null }): CartKit | undefined {
  const groups = kitGroupsOf(product);
  return groups.length ? toCartKit(withRequiredItems(groups)) : undefined;
}
