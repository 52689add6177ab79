import { product } from '../../../testing/start-order-engine';
import type { CartProductRecord } from '../../core/order-records';
import type { CartItem } from '../../order/cart';
import type { Present } from '../../order/presents';
import { withoutPresents, withoutPriceOfPresents } from './cart-rows';
import { modifiersText } from './modifiers-text';

const row = (record: Partial<CartProductRecord>, more: Partial<CartItem>) =>
  ({ product: product('tea', record), ...more }) as CartItem;

it.each([
  ['one of three units', [3], 1, [[2, 200]]],
  ['the only unit', [1], 1, []],
  ['no unit', [2], 0, [[2, 200]]],
  ['one of 1.3 units', [1.3], 1, [[0.3, 30]]],
  ['one unit of two variants', [1, 2], 1, [[2, 200]]],
])('a present for %s leaves the units that are paid for', (_, counts, presents, expected) => {
  const rows = counts.map((count) => row({ external_id: 'till-tea' }, { count, sum: count * 100 }));
  const inCart = ['till-cake', ...Array<string>(presents).fill('till-tea')].map(
    (external_id) => ({ external_id }) as Present,
  );
  expect(withoutPresents(rows, inCart).map(({ count, sum }) => [count, sum])).toEqual(expected);
});

it('a present takes the price of one unit off, once, and leaves its extras to pay', () => {
  const rows = [1, 2].map((count) => row({ external_id: 'till-tea' }, { count, sum: count * 150 })); // with extras
  const inCart = [{ external_id: 'till-tea' } as Present];
  expect(withoutPriceOfPresents(rows, inCart).map(({ count, sum }) => [count, sum])).toEqual([
    [1, 50],
    [2, 300],
  ]);
});

describe('the modifiers of a line', () => {
  const modifiers = {
    single: [{ id: 'sugar', name: 'Сахар' }, { id: 'ice' }],
    groups: [
      {
        id: 'milk',
        modifiers: [
          { id: 'oat', name: 'Овсяное' },
          { id: 'soy', name: 'Соевое' },
        ],
      },
    ],
  };

  it.each([
    [{ single: { sugar: 3 }, groups: { oat: 1 } }, 'Овсяное, Сахар x3'],
    [{ groups: { soy: 0 } }, 'Соевое'],
    [{ single: { ice: 1 } }, ''],
    [undefined, ''],
  ])('%j read "%s"', (modifiers_info, text) => {
    expect(modifiersText(row({ modifiers, modifiers_info }, { modifiers: { single: {} } }))).toBe(text);
  });

  it('are not named while the line has none of its own', () => {
    expect(modifiersText(row({ modifiers, modifiers_info: { single: { sugar: 1 } } }, {}))).toBe('');
  });
});
