import { startCount, stepsBetween } from './product-count';

it.each([
  [{ quantity_min: 3 }, 5, 5],
  [{ quantity_min: '3' }, 0, 3],
  [{ quantity_min: 0 }, 0, 0],
  [{ quantity_increment: 0.5 }, 0, 1],
  [{ quantity_increment: 0.3 }, 0, 1.2],
])('%j with %s in the cart opens at %s', (product, inCart, expected) => {
  expect(startCount(product, inCart)).toBe(expected);
});

it.each([
  [{ quantity_min: 3 }, 0, 5, [3, 1, 1]],
  [{ quantity_min: 3 }, 0, 3, [3]],
  [{ quantity_min: 3 }, 3, 4, [1]],
  [{ quantity_increment: 0.5 }, 0, 1.5, [0.5, 0.5, 0.5]],
  [{ quantity_increment: '0.1' }, 0.1, 0.4, [0.1, 0.1, 0.1]],
  [{}, 5, 2, [1, 1, 1]],
  [{}, 2, 2, []],
])('%j goes from %s to %s by %j', (product, inCart, wanted, expected) => {
  expect(stepsBetween(product, inCart, wanted)).toEqual(expected);
});
