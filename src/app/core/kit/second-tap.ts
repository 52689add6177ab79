/** Two taps on one place within this time are one wish. */
export const DOUBLE_TAP_MS = 400;
const SAME_PLACE_PX = 20;

/**
 * The kit lets taps through an alert or a popover as soon as it leaves: the second of two on its button would open or
 * order what lies under it.
 */
export function keepSecondTapFromPage(overlay: HTMLElement): void {
  overlay.addEventListener('click', (first) => {
    const onNextClick = (next: MouseEvent) => {
      if (!next.detail) return; // it comes from a key or from the app itself
      const isAnswer = (next.target as Element).closest('ion-alert, ion-popover');
      const distance = Math.hypot(next.clientX - first.clientX, next.clientY - first.clientY);
      if (isAnswer || distance > SAME_PLACE_PX) return stop(); // nothing after this tap can double the first
      next.preventDefault();
      next.stopImmediatePropagation();
    };
    const stop = () => removeEventListener('click', onNextClick, { capture: true });
    addEventListener('click', onNextClick, { capture: true });
    setTimeout(stop, DOUBLE_TAP_MS);
  });
}
