import type { CartKitGroup } from '../../core/order-records';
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

/** A choice as the cart keeps it: the groups of a kit item may be merged into one map, and none is an empty list. */
export type StoredChoice = CartKitGroup['modifiers'] | null;

/** A modifier with what the guest can do about it now. */
export interface ModifierControl extends OfferedModifier {
  quantity: number;
  canAdd: boolean;
  canRemove: boolean;
}

/** The stored choice, else the defaults. What the guest has taken off stays off. */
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

/** The same for a product that nobody has opened. Nothing where it has no modifiers. */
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

/** A group at its limit holds its members there; a radio button takes the place of the one before. */
export function groupControls(group: OfferedGroup, quantities: Quantities): ModifierControl[] {
  const total = totalOf(quantities);
  const hasRoom = group.maxAmount > (group.type === 'radio' ? 0 : total);
  return singleControls(group.modifiers, quantities).map((control) => ({
    ...control,
    canAdd: control.canAdd && hasRoom,
    canRemove: control.canRemove && total > group.minAmount,
  }));
}

function startGroup(group: OfferedGroup, stored?: Quantities): Quantities {
  const restored = startQuantities(group.modifiers, stored);
  // A required group with nothing chosen was filled without this screen, so it starts from its defaults.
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
