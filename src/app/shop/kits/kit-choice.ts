import type { CartKit, CartKitGroup } from '../../core/order-records';
import { listOf, type KitGroup, type ProductKit, type ProductKitItem } from '../../core/server';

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
      return [id, item && { item, modifiers: kept?.modifiers ?? [] }];
    }),
  );
}

/** A required group without a choice gets its first item. */
export function withRequiredItems(groups: KitGroup[], choice: KitChoice = {}): KitChoice {
  const firstOf = ({ required, items: [item] }: KitGroup): ChosenItem | undefined =>
    required && item ? { item, modifiers: [] } : undefined;
  return Object.fromEntries(groups.map((group) => [group.id, choice[group.id] ?? firstOf(group)]));
}

/** An item that stays keeps its modifiers unless others are given; a new one never takes over those of the old. */
export function withItem(
  choice: KitChoice,
  groupId: string,
  item: ProductKitItem | null,
  modifiers?: ChosenItem['modifiers'],
): KitChoice {
  const before = choice[groupId];
  const kept: ChosenItem['modifiers'] = before && before.item.id === item?.id ? before.modifiers : [];
  return { ...choice, [groupId]: item ? { item, modifiers: modifiers ?? kept } : undefined };
}

export function toCartKit(choice: KitChoice): CartKit {
  const groups = Object.entries(choice).flatMap(([groupId, chosen]) =>
    chosen ? [[groupId, { id: chosen.item.id, modifiers: chosen.modifiers }] as const] : [],
  );
  return { groups: Object.fromEntries(groups) };
}
