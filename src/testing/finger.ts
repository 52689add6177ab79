import type {} from '@vitest/browser-playwright'; // the types of `cdp`
import { cdp } from 'vitest/browser';

/** The runner shrinks the page to its window: a pixel of the page is this wide on the screen. */
export function screenScale(): number {
  return window.frameElement!.getBoundingClientRect().width / innerWidth;
}

/** A real touch at a point of the page, for `*.browser.spec.ts`. */
export async function touch(
  type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel',
  x = 0,
  y = 0,
): Promise<void> {
  const frame = window.frameElement!.getBoundingClientRect();
  const scale = screenScale();
  const touchPoints =
    type === 'touchEnd' || type === 'touchCancel' ? [] : [{ x: frame.x + x * scale, y: frame.y + y * scale }];
  await cdp().send('Input.dispatchTouchEvent', { type, touchPoints });
}
