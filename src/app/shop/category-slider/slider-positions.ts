// Where the categories of the slider lie. `heights` are theirs in px, in their order; 0 for one without products.

export function topOfCategory(heights: readonly number[], index: number): number {
  return heights.slice(0, index).reduce((top, height) => top + height, 0);
}

/** The category at the top of the screen. The last ones never get there, so the end of the page stands for the last. */
export function categoryAt(
  heights: readonly number[],
  scrolledTop: number,
  isBottom: boolean,
): number | undefined {
  let end = 0;
  for (const [index, height] of heights.entries()) {
    if (!height) continue;
    if (isBottom) return heights.length - 1;
    end += height;
    if (scrolledTop < end) return index;
  }
  return undefined;
}
