import { expect, it } from 'vitest';
import { categoryAt, topOfCategory } from './slider-positions';

const heights = [750, 250, 0, 500, 0];

it('finds a category under all that come before it', () => {
  expect([0, 1, 2, 3].map((index) => topOfCategory(heights, index))).toEqual([0, 750, 1000, 1000]);
});

it.each([
  [749, false, 0],
  [750, false, 1],
  [999, false, 1],
  [1000, false, 3],
  [900, true, 4],
])('at %d px (the end of the page: %s) marks chip %d', (top, isBottom, chip) => {
  expect(categoryAt(heights, top, isBottom)).toBe(chip);
});
