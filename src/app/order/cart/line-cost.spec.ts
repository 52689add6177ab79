import { lineCost, type Units } from './line-cost';

const prices = { syrup: { price: 70 }, milk: { price: 60 } };
const variants = {
  small: { feature_id: 'small', is_default: false, price_diff: 0 },
  large: { feature_id: 'large', is_default: true, price_diff: 40 },
};
const modifiers = {
  single: [{ id: 'syrup', price: '49.90' }],
  groups: [{ id: 'milks', modifiers: [{ id: 'milk', price: null }] }],
} as unknown as Units['product']['modifiers'];
const latte = { price: '200', modifiers };
const lunch = {
  price: 400,
  kit: { groups: [{ id: 'drink', items: [{ id: 'latte', name: 'Латте', ...latte }] }] },
} as Units['product'];
const withDrink = (chosen: NonNullable<Units['kit']>['groups'][string]['modifiers']) => ({
  groups: { drink: { id: 'latte', modifiers: chosen } },
});

it.each<[string, Units, number]>([
  ['one unit', { product: latte }, 200],
  ['the default variant', { product: { price: 200, features: variants }, count: 2 }, 480],
  ['another variant', { product: { price: 200, features: variants }, feature: variants.small }, 200],
  [
    'modifiers at their own price, to the kopeck',
    { product: latte, modifiers: { single: { syrup: 2 } } },
    299.8,
  ],
  [
    'a modifier priced apart from its record, which says null',
    {
      product: { ...latte, modifiers_info: { milk: { price: 55 } } },
      modifiers: { groups: { milks: { milk: 1 } } },
    },
    255,
  ],
  [
    'a modifier that only other products price',
    { product: latte, modifiers: { groups: { milks: { milk: 1 } } } },
    260,
  ],
  ['a set', { product: lunch, kit: withDrink([]), count: 2 }, 800],
  [
    'a set with what its items add',
    { product: lunch, kit: withDrink({ single: { syrup: 1 } }), count: 2 },
    899.8,
  ],
  [
    'a set whose modifier groups were merged',
    { product: lunch, kit: withDrink({ groups: { milk: 1 } }) },
    460,
  ],
  ['what the server says', { product: latte, count: 2, amount: '350.50' }, 350.5],
  ['nothing, when the server gives it away', { product: latte, amount: 0 }, 0],
  ['its own price, when the server names none', { product: latte, amount: '' }, 200],
  ['nothing without a price', { product: { price: null as unknown as number } }, 0],
])('costs %s', (_case, units, cost) => {
  expect(lineCost(units, prices)).toBe(cost);
});
