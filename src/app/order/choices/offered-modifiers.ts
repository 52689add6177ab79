import type { CartProductRecord } from '../../core/order-records';
import type { ModifierInfo } from '../../core/product';
import {
  listOf,
  type ModifierAmounts,
  type ProductModifier,
  type ProductModifierGroup,
} from '../../core/server';

interface Range {
  minAmount: number;
  maxAmount: number;
}

export interface OfferedModifier extends Range {
  id: string;
  type: 'radio' | 'checkbox' | 'incrementer';
  defaultAmount: number;
}

/** The range is for the sum of all members. */
export interface OfferedGroup extends Range {
  id: string;
  name: string;
  type: 'radio' | 'default';
  modifiers: OfferedModifier[];
}

/** What a guest may add to a product, with the control and the limits of each. */
export interface OfferedModifiers {
  single: OfferedModifier[];
  groups: OfferedGroup[];
}

type WithModifiers = Pick<CartProductRecord, 'modifiers' | 'modifiers_info'>;

const ANY_AMOUNT: Range = { minAmount: 0, maxAmount: 99 };
const ONE_OR_NONE: Range = { minAmount: 0, maxAmount: 1 };

export function offeredModifiers({ modifiers }: WithModifiers): OfferedModifiers {
  return {
    single: listOf(modifiers?.single).map((modifier) => prepareSingleModifier(modifier)),
    groups: listOf(modifiers?.groups).map(prepareModifiersGroup),
  };
}

/** All modifiers of a product, in groups or not. */
export function everyModifier({ modifiers }: Partial<WithModifiers>): ProductModifier[] {
  const grouped = listOf(modifiers?.groups).flatMap((group) => listOf(group.modifiers));
  return [...listOf(modifiers?.single), ...grouped];
}

/**
 * The names and prices of the modifiers, by their ids. With `prefersInline` they are taken from the modifiers
 * themselves, where a line of the cart has them.
 */
export function modifiersInfoOf(
  product: WithModifiers,
  prefersInline: boolean,
): Record<string, ModifierInfo> {
  const listed = (product.modifiers_info ?? {}) as Record<string, Partial<ModifierInfo> | undefined>;
  return Object.fromEntries(
    everyModifier(product).map((inline) => {
      const [first, second] = prefersInline ? [inline, listed[inline.id]] : [listed[inline.id], inline];
      return [
        inline.id,
        { name: first?.name || second?.name || '', price: first?.price ?? second?.price ?? '' },
      ];
    }),
  );
}

/** Puts an amount into its range. What is no amount becomes the least one. */
export function checkRangeValue(value: unknown, { minAmount, maxAmount }: Range): number {
  const amount = readAmount(value);
  return amount === undefined || amount < minAmount ? minAmount : Math.min(amount, maxAmount);
}

function prepareSingleModifier(modifier: ProductModifier, range = checkRange(modifier)): OfferedModifier {
  return {
    id: modifier.id,
    type: range.maxAmount < 2 ? 'checkbox' : 'incrementer',
    ...range,
    defaultAmount: checkRangeValue(modifier.defaultAmount, range),
  };
}

function prepareModifiersGroup(group: ProductModifierGroup): OfferedGroup {
  const { id, name, childRestrictions } = group;
  const type = Number(group.maxAmount) < 2 ? 'radio' : 'default';
  // Without `childRestrictions` a member's own range limits its default quantity, but not its buttons.
  const hasOwnRanges = childRestrictions === undefined || !!childRestrictions;
  const modifiers = listOf(group.modifiers).map((record): OfferedModifier => {
    const modifier = prepareSingleModifier(record, hasOwnRanges ? checkRange(record) : ANY_AMOUNT);
    if (type === 'radio') return { ...modifier, ...ONE_OR_NONE, type: 'radio' };
    return childRestrictions ? modifier : { ...modifier, ...ANY_AMOUNT, type: 'incrementer' };
  });
  return { id, name: name ?? '', type, ...checkRange(group), modifiers };
}

function checkRange(amounts: ModifierAmounts): Range {
  const minAmount = readAmount(amounts.minAmount) ?? 0;
  return { minAmount, maxAmount: readAmount(amounts.maxAmount) ?? minAmount };
}

/** Null and an empty text are 0; what is absent, negative or no number is no amount. */
function readAmount(value: unknown): number | undefined {
  const amount = Number(value);
  return Number.isFinite(amount) && amount >= 0 ? amount : undefined;
}
