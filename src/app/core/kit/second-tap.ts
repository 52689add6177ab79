/** Two taps on one place within this time are one wish. */
export const DOUBLE_TAP_MS = 400;
const SAME_PLACE_PX = 20;

/** Whether a tap is the second of two quick ones, with the time of the first. A key gives clicks, too, but never that. */
export function isSecondTap(tap: MouseEvent, firstAt: number): boolean {
  const { detail, pointerType, timeStamp } = tap as PointerEvent;
  if (pointerType === 'mouse') return detail > 1; // a mouse's clicks are counted by the system
  return !!detail && timeStamp - firstAt < DOUBLE_TAP_MS;
}

/**
 * The kit lets taps through an overlay as soon as it leaves: the second of two on its button would open or order what
 * lies under it.
 */
export function keepSecondTapFromPage(overlay: HTMLElement & { overlayIndex: number }): void {
  overlay.addEventListener('click', ({ clientX, clientY, timeStamp }) => {
    const onNextClick = (next: MouseEvent) => {
      const reached = (next.target as Element).closest<typeof overlay>('ion-alert, ion-popover, ion-modal');
      const isUnder = !reached || reached.overlayIndex < overlay.overlayIndex;
      const distance = Math.hypot(next.clientX - clientX, next.clientY - clientY);
      if (isUnder && distance <= SAME_PLACE_PX && isSecondTap(next, timeStamp)) {
        next.preventDefault();
        next.stopImmediatePropagation();
      } else if (next.detail) {
        removeEventListener('click', onNextClick, { capture: true }); // nothing after this tap can double the first
      }
    };
    addEventListener('click', onNextClick, { capture: true });
  });
}
