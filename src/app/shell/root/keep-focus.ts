import { OVER_THE_PAGE } from '../../core/kit';

const PAGES = 'ion-router-outlet > .ion-page:not(.ion-page-hidden)';
const OVERLAY_ENDS = ['ionDidClose', 'ionModalDidDismiss', 'ionPopoverDidDismiss', 'ionAlertDidDismiss'];

/**
 * For guests with a keyboard. The screen that comes on top gets the focus: where the guest had left it, or else on the
 * screen itself. The kit's own `focusManagerPriority` is not used, because it takes the button to which it returns out
 * of the order of Tab.
 */
export function keepFocusOnTopScreen(): void {
  const leftAt = new WeakMap<Element, HTMLElement>();
  const remember = () => {
    const focused = document.activeElement as HTMLElement;
    const screen = focused.closest(`${PAGES}, ${OVER_THE_PAGE}`);
    if (screen) leftAt.set(screen, focused);
  };
  const restore = () => {
    const screen = last(OVER_THE_PAGE) ?? last(PAGES);
    if (!screen || screen.contains(document.activeElement)) return;
    leftAt.get(screen)?.focus({ preventScroll: true });
    if (screen.contains(document.activeElement)) return;
    screen.tabIndex = -1;
    screen.style.outline = 'none';
    screen.focus({ preventScroll: true });
  };
  remember();
  addEventListener('focusin', remember);
  // By the next task the overlay is gone, and the kit has given the focus back where it can.
  const restoreSoon = () => setTimeout(restore);
  for (const end of OVERLAY_ENDS) addEventListener(end, restoreSoon, { capture: true });
  // When the guest goes back, the old page keeps the focus until it is removed.
  const outlet = document.querySelector('ion-router-outlet')!;
  outlet.addEventListener('ionViewDidEnter', restoreSoon, { capture: true });
  new MutationObserver(
    (changes) => changes.some(({ removedNodes }) => removedNodes.length) && restoreSoon(),
  ).observe(outlet, { childList: true });
}

function last(selector: string): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>(selector)].pop();
}
