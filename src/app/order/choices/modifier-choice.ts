import type { CartKitGroup, CartModifiers } from '../../core/order-records';
import {
  checkRangeValue,
  type OfferedGroup,
  type OfferedModifier,
  type OfferedModifiers,
  offeredModifiers,
} from './offered-modifiers';

/** By modifier id, 0 for one that is not chosen. */
type Quantities = Record<string, number>;

export interface ModifierChoice {
  single: Quantities;
  /** By group id. */
  groups: Record<string, Quantities>;
}

/**
 * A choice as the cart keeps it. An item of a set may have one map for all groups, and an empty list stands for no
 * choice.
 */
export type StoredChoice = CartKitGroup['modifiers'] | null;

/** A modifier with what the guest can do about it now. */
export interface ModifierControl extends OfferedModifier {
  quantity: number;
  canAdd: boolean;
  canRemove: boolean;
}

/** The stored choice, else the defaults. A default that the guest has taken off does not come back. */
export function startChoice(offered: OfferedModifiers, stored?: StoredChoice): ModifierChoice {
  const { single, groups } = !stored || Array.isArray(stored) ? {} : stored;
  const storedFor = ({ id }: OfferedGroup) => {
    const own = groups?.[id];
    if (typeof own === 'object') return own;
    const isMerged = Object.values(groups ?? {}).every((value) => typeof value === 'number');
    return isMerged ? (groups as Quantities | undefined) : undefined;
  };
  return {
    single: startQuantities(offered.single, single),
    groups: Object.fromEntries(
      offered.groups.map((group) => [group.id, startGroup(group, storedFor(group))]),
    ),
  };
}

/** The modifiers of a product that is added without opening its sheet; nothing when it has none. */
export function startModifiers(
  product: Parameters<typeof offeredModifiers>[0],
  stored?: StoredChoice,
): ModifierChoice | undefined {
  const offered = offeredModifiers(product);
  return offered.single.length || offered.groups.length ? startChoice(offered, stored) : undefined;
}

/** The quantities of a radio group in which this member is chosen, or none. */
export function onlyChosen({ modifiers }: OfferedGroup, chosenId?: string): Quantities {
  return Object.fromEntries(modifiers.map(({ id }) => [id, id === chosenId ? 1 : 0]));
}

export function singleControls(modifiers: OfferedModifier[], quantities: Quantities): ModifierControl[] {
  return modifiers.map((modifier) => {
    const quantity = quantities[modifier.id];
    return {
      ...modifier,
      quantity,
      canAdd: quantity < modifier.maxAmount,
      canRemove: quantity > modifier.minAmount,
    };
  });
}

/**
 * What the guest can do about each modifier of a group: in a full group none can be added, at the least amount none
 * taken out. But where just so many are asked for, one has to go before another comes, and what was tapped by mistake
 * can always go again. A radio button replaces the one that was chosen.
 */
export function groupControls(group: OfferedGroup, quantities: Quantities): ModifierControl[] {
  const total = totalOf(quantities);
  const isRadio = group.type === 'radio';
  const hasRoom = group.maxAmount > (isRadio ? 0 : total);
  const isExact = !isRadio && group.minAmount === group.maxAmount;
  return singleControls(group.modifiers, quantities).map((control) => ({
    ...control,
    canAdd: control.canAdd && hasRoom,
    canRemove: control.canRemove && (isExact || total !== group.minAmount),
  }));
}

/** The first group that still lacks something, and how much. No more can be asked for than the group lets in. */
export function missingChoice(
  { groups }: OfferedModifiers,
  chosen: CartModifiers,
): { name: string; count: number } | undefined {
  const missing = groups.map(({ id, name, minAmount, maxAmount, modifiers }) => {
    const most = modifiers.reduce((total, modifier) => total + modifier.maxAmount, 0);
    return { name, count: Math.min(minAmount, maxAmount, most) - totalOf(chosen.groups?.[id] ?? {}) };
  });
  return missing.find(({ count }) => count > 0);
}

function startGroup(group: OfferedGroup, stored?: Quantities): Quantities {
  const restored = startQuantities(group.modifiers, stored);
  // If nothing is chosen in a required group, the product was added without this sheet, and the group starts with its
  // defaults.
  const quantities = !totalOf(restored) && group.minAmount ? startQuantities(group.modifiers) : restored;
  if (group.type !== 'radio') return quantities;
  const chosen = group.modifiers.find(({ id }) => quantities[id] > 0);
  return onlyChosen(group, (chosen ?? (group.minAmount === 1 ? group.modifiers.at(0) : undefined))?.id);
}

function startQuantities(modifiers: OfferedModifier[], stored?: Quantities): Quantities {
  return Object.fromEntries(
    modifiers.map((modifier) => [
      modifier.id,
      stored ? checkRangeValue(stored[modifier.id], modifier) : modifier.defaultAmount,
    ]),
  );
}

function totalOf(quantities: Quantities): number {
  return Object.values(quantities).reduce((total, quantity) => total + quantity, 0);
}
