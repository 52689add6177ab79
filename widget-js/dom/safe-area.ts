import type { Sides } from '../records/widget-props';
import { createNode } from './node';

/** How much of the window lies under a phone's status bar, notch or home bar, in pixels. */
export function safeArea(): Sides {
  const probe = createNode('div');
  const sides = ['top', 'right', 'bottom', 'left'] as const;
  probe.style.padding = sides.map((side) => `env(safe-area-inset-${side}, 0px)`).join(' ');
  document.body.append(probe);
  const style = getComputedStyle(probe);
  const [top, right, bottom, left] = sides.map(
    (side) => Number.parseFloat(style.getPropertyValue(`padding-${side}`)) || 0,
  );
  probe.remove();
  return { top, right, bottom, left };
}
