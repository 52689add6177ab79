import { setStyles } from './node';

const SMALLEST = 0.3;

/**
 * A text may be larger than in the editor: the visitor wants it so, their name stands in it, or its font is not there.
 * What the box would cut off shrinks until it fits.
 */
export function shrinkToFit(box: HTMLElement): void {
  const content = box.firstElementChild as HTMLElement;
  const { fontSize, lineHeight } = getComputedStyle(content);
  const air = (Number.parseFloat(lineHeight) - Number.parseFloat(fontSize)) / 2; // below the letters of the last line
  let scale = Number(content.style.scale || 1);
  const isCut = () =>
    content.scrollWidth > content.clientWidth + 1 ||
    content.offsetTop + (content.scrollHeight - air) * scale > box.clientHeight + 1;
  while (scale > SMALLEST && isCut()) {
    scale -= 0.05;
    const size = `${100 / scale}%`;
    setStyles(content, { width: size, height: size, scale, transformOrigin: '0 0' });
  }
}

/** Also when the page is shown later. */
export function keepWhole(box: HTMLElement): void {
  new ResizeObserver(() => shrinkToFit(box)).observe(box);
}
