import type { ProductModifier, ProductModifierGroup } from '../../core/server';
import {
  groupControls,
  missingChoice,
  type ModifierControl,
  singleControls,
  startChoice,
  type StoredChoice,
} from './modifier-choice';
import { offeredModifiers } from './offered-modifiers';

/** "checkbox 1 -" is ticked and can only be unticked. */
const told = ({ type, quantity, canRemove, canAdd }: ModifierControl) =>
  `${type} ${quantity} ${canRemove ? '-' : ''}${canAdd ? '+' : ''}`.trim();

const member = (id: string, more: Partial<ProductModifier> = {}) => ({ id, maxAmount: 1, ...more });
const ABC = ['a', 'b', 'c'].map((id) => member(id));

function group(more: Partial<ProductModifierGroup>, stored: StoredChoice = null): string[] {
  const offered = offeredModifiers({ modifiers: { groups: [{ id: 'g', modifiers: ABC, ...more }] } });
  return groupControls(offered.groups[0], startChoice(offered, stored).groups['g']).map(told);
}

it.each<[Omit<ProductModifier, 'id'>, StoredChoice, string]>([
  [{ minAmount: 0, maxAmount: 1 }, null, 'checkbox 0 +'],
  [{ minAmount: 1 }, null, 'checkbox 1'],
  [{}, null, 'checkbox 0'],
  [{ minAmount: null, maxAmount: '3', defaultAmount: 5 }, null, 'incrementer 3 -'],
  [{ minAmount: 1, maxAmount: 3, defaultAmount: -1 }, null, 'incrementer 1 +'],
  [{ maxAmount: 3, defaultAmount: 1 }, { single: { m: 2 } }, 'incrementer 2 -+'],
  [{ maxAmount: 1, defaultAmount: 1 }, [], 'checkbox 1 -'],
  [{ maxAmount: 1, defaultAmount: 1 }, { single: { m: 0 } }, 'checkbox 0 +'],
  [{ maxAmount: 1, defaultAmount: 1 }, { single: {} }, 'checkbox 0 +'],
  [{ minAmount: 1, maxAmount: 1 }, { single: { m: 0 } }, 'checkbox 1'],
])('a single modifier %j with the stored choice %j is "%s"', (amounts, stored, expected) => {
  const offered = offeredModifiers({ modifiers: { single: [{ id: 'm', ...amounts }] } });
  expect(singleControls(offered.single, startChoice(offered, stored).single).map(told)).toEqual([expected]);
});

describe('a radio group', () => {
  const withDefault = [member('a'), member('b', { maxAmount: 2, defaultAmount: 2 })];

  it.each<[string, Partial<ProductModifierGroup>, StoredChoice, string[]]>([
    [
      'starts with its first member when one is asked for',
      { minAmount: 1 },
      null,
      ['radio 1', 'radio 0 +', 'radio 0 +'],
    ],
    ['takes a default once, and lets it go', { modifiers: withDefault }, null, ['radio 0 +', 'radio 1 -']],
    [
      'stays empty as the guest has left it',
      { modifiers: withDefault },
      { groups: { g: { a: 0, b: 0 } } },
      ['radio 0 +', 'radio 0 +'],
    ],
    [
      'has its default where nothing was chosen yet',
      { minAmount: 1, modifiers: withDefault },
      { groups: { g: { a: 0, b: 0 } } },
      ['radio 0 +', 'radio 1'],
    ],
    [
      'keeps one of several, also from merged groups',
      {},
      { groups: { b: 2, c: 1 } },
      ['radio 0 +', 'radio 1 -', 'radio 0 +'],
    ],
    ['offers nothing at a maximum of null', { maxAmount: null, modifiers: [member('a')] }, null, ['radio 0']],
    ['may have no members', { minAmount: 1, modifiers: [] }, null, []],
  ])('%s', (_case, more, stored, expected) => {
    expect(group({ maxAmount: 1, ...more }, stored)).toEqual(expected);
  });
});

describe('a group of several', () => {
  const two = { groups: { g: { a: 1, b: 1, c: 0 } } };

  it.each<[string, Partial<ProductModifierGroup>, string[]]>([
    [
      'takes no more at its maximum',
      { maxAmount: 2, childRestrictions: true },
      ['checkbox 1 -', 'checkbox 1 -', 'checkbox 0'],
    ],
    [
      'gives none back at its minimum',
      { minAmount: 2, maxAmount: 3, childRestrictions: true },
      ['checkbox 1', 'checkbox 1', 'checkbox 0 +'],
    ],
    [
      'gives one back for another where just so many are asked for',
      { minAmount: 2, maxAmount: 2, childRestrictions: true },
      ['checkbox 1 -', 'checkbox 1 -', 'checkbox 0'],
    ],
    [
      'gives back what was a slip before its minimum is reached',
      { minAmount: 3, maxAmount: 4, childRestrictions: true },
      ['checkbox 1 -', 'checkbox 1 -', 'checkbox 0 +'],
    ],
    [
      'alone limits members without restrictions',
      { maxAmount: 3 },
      ['incrementer 1 -+', 'incrementer 1 -+', 'incrementer 0 +'],
    ],
  ])('%s', (_case, more, expected) => expect(group(more, two)).toEqual(expected));

  it.each([
    [undefined, 'incrementer 1 -+'],
    [false, 'incrementer 3 -+'],
    [null, 'incrementer 3 -+'],
    [true, 'checkbox 1 -'],
  ])(
    'with childRestrictions %s makes "%s" of a default above the own range',
    (childRestrictions, expected) => {
      const modifiers = [member('a', { defaultAmount: 3 })];
      expect(group({ maxAmount: 5, childRestrictions, modifiers })).toEqual([expected]);
    },
  );
});

it.each<[string, Partial<ProductModifierGroup>, number | undefined]>([
  ['two of two to three', { minAmount: 2, maxAmount: 3 }, 2],
  ['nothing where nothing has to be', { maxAmount: 3 }, undefined],
  ['no more than there are', { minAmount: 5, maxAmount: 9, childRestrictions: true }, 3],
  ['no more than the group takes', { minAmount: 3, maxAmount: 2 }, 2],
  ['nothing of a group without members', { minAmount: 2, maxAmount: 2, modifiers: [] }, undefined],
])('a dish without a choice lacks %s', (_case, more, count) => {
  const offered = offeredModifiers({ modifiers: { groups: [{ id: 'g', modifiers: ABC, ...more }] } });
  expect(missingChoice(offered, {})?.count).toBe(count);
});
