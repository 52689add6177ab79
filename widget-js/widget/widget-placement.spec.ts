import { beforeEach, expect, it, vi } from 'vitest';
import { ListenersService } from '../dom/listeners-service';
import type { PageStyleProps } from '../records/widget-props';
import { calcAnimationDistance } from './animation-distance';
import { WidgetPlacement } from './widget-placement';

const SIZE = { width: 400, height: 300, scale: 0.5 };
const MARGINS = { top: 10, right: 30, bottom: 10, left: 10 };
let root: HTMLElement;

/** tells that the place of a widget has another width */
let resize: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  class PlaceObserver {
    constructor(callback: () => void) {
      resize = callback;
    }
    observe = vi.fn();
  }
  vi.stubGlobal('ResizeObserver', PlaceObserver);
  document.body.innerHTML = '<div></div>';
  root = document.body.firstElementChild as HTMLElement;
});

function place(style: object, staticBox?: HTMLElement, onOverlayClick = () => undefined): WidgetPlacement {
  const placement = new WidgetPlacement(root, staticBox, new ListenersService(), onOverlayClick);
  const usual = {
    margins: MARGINS,
    position: { vertical: 'center', horizontal: 'center' },
    overlay: { use: false },
  };
  placement.setContainerStyles({ ...usual, ...style } as PageStyleProps, SIZE);
  return placement;
}

// The window is 1024 × 768; the page, scaled, 200 × 150.
it.each([
  ['top', 'left', 'top:-75px left:-100px', 'scale(0.5)', [150, 1024, 768, 200]],
  ['bottom', 'right', 'bottom:-75px right:-100px', 'scale(0.5)', [768, 200, 150, 1024]],
  [
    'center',
    'left',
    'top:calc(50% - 10px) left:-100px',
    'translateY(-50%) scale(0.5)',
    [459, 1024, 459, 200],
  ],
  [
    'center',
    'center',
    'top:calc(50% - 10px) left:calc(50% - 20px)',
    'translateX(-50%) translateY(-50%) scale(0.5)',
    [459, 612, 459, 612],
  ],
] as const)(
  'a popup at %s, %s stands there and leaves by the nearest way',
  (vertical, horizontal, sides, transform, ways) => {
    place({ position: { vertical, horizontal } });
    for (const side of sides.split(/ (?=\w+:)/)) {
      const [name, value] = side.split(':');
      expect(root.style.getPropertyValue(name)).toBe(value);
    }
    expect(root.style.transform).toBe(transform);
    const { top, right, bottom, left } = calcAnimationDistance({ vertical, horizontal }, SIZE);
    expect([top, right, bottom, left]).toEqual(ways);
  },
);

it('a widget in the page is as wide as its place, also when that comes to light later', () => {
  const box = document.createElement('div');
  const clientWidth = vi.spyOn(box, 'clientWidth', 'get').mockReturnValue(0);
  place({}, box);
  clientWidth.mockReturnValue(220);
  resize();
  vi.runAllTimers();
  expect(root.style.transform).toBe('scale(0.5)'); // 220 / (400 + 10 + 30)
  expect(box.style.height).toBe('160px');
});

it('the overlay closes the widget once, but first an open list; then the page scrolls again', () => {
  const close = vi.fn();
  const overlay = { use: true, clickable: true };
  const placement = place({ overlay }, undefined, close);
  placement.setContainerStyles({ margins: MARGINS, position: {}, overlay } as PageStyleProps, SIZE);
  const node = document.querySelector<HTMLElement>('.d2lkz2v0-widget-overlay');
  root.innerHTML = '<div class="d2lkz2v0-select_open"></div>';
  node?.click();
  expect(close).not.toHaveBeenCalled();
  root.innerHTML = '';
  node?.click();
  expect(close).toHaveBeenCalledOnce();
  expect(document.body.className).toContain('no-scroll');
  placement.release();
  expect([document.body.className, node?.isConnected]).toEqual(['', false]);
});
