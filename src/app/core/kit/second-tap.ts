/** Two taps on one place within this time are one wish. */
export const DOUBLE_TAP_MS = 400;
const SAME_PLACE_PX = 20;
const SCREEN = 'ion-alert, ion-popover, ion-modal, ion-menu, .ion-page';

/** What has touched the screen last: "touch", "pen" or "mouse". Some iPhones say of a finger's click that a mouse gave it. */
let pointer = '';

/** Whether a tap is the second of two quick ones, with the time of the first. A key gives clicks, too, but never that. */
export function isSecondTap({ detail, timeStamp }: MouseEvent, firstAt: number): boolean {
  if (pointer === 'mouse') return detail > 1; // a mouse's clicks are counted by the system
  return !!detail && timeStamp - firstAt < DOUBLE_TAP_MS;
}

/**
 * The second of two taps never reaches a screen that the first has opened, or uncovered: for guests who want no motion
 * it is there at once, and the kit lets taps through an overlay as soon as it leaves.
 */
export function keepSecondTapsFromNextScreen(): void {
  let first = { x: 0, y: 0, at: -DOUBLE_TAP_MS, screen: null as Element | null };
  const onTap = (tap: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: at } = tap;
    const screen = (tap.target as Element).closest(SCREEN);
    const isNear = Math.hypot(x - first.x, y - first.y) <= SAME_PLACE_PX;
    if (screen !== first.screen && isNear && isSecondTap(tap, first.at)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
      first.at = at; // a third one is no better
    } else if (tap.detail) {
      first = { x, y, at, screen };
    }
  };
  addEventListener('pointerdown', ({ pointerType }) => (pointer = pointerType), { capture: true });
  addEventListener('click', onTap, { capture: true });
}
