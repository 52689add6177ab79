import type { AnimationDistance } from '../animations/animations-list-service';
import type { PageSize } from '../records/widget-events';
import type { WidgetPosition } from '../records/widget-props';

/** How far a page travels from its place until it has left the window on each side. */
export function calcAnimationDistance(
  { vertical, horizontal }: WidgetPosition,
  { width, height, scale }: PageSize,
): AnimationDistance {
  const [top, bottom] = ways(vertical, height * scale, window.innerHeight);
  const [left, right] = ways(horizontal, width * scale, window.innerWidth);
  return { top, right, bottom, left };
}

function ways(position: string, size: number, whole: number): [near: number, far: number] {
  if (position === 'top' || position === 'left') return [size, whole];
  if (position === 'bottom' || position === 'right') return [whole, size];
  const half = (whole - size) / 2 + size;
  return [half, half];
}
