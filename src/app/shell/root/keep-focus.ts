const OVERLAYS = ':is(ion-menu.show-menu, ion-modal, ion-popover, ion-alert):not(.overlay-hidden)';
const PAGES = 'ion-router-outlet > .ion-page:not(.ion-page-hidden)';
const OVERLAY_ENDS = ['ionDidClose', 'ionModalDidDismiss', 'ionPopoverDidDismiss', 'ionAlertDidDismiss'];

/**
 * For a guest with a keyboard: the screen that comes on top takes the focus, where they had left it or else as a whole.
 * The kit's own `focusManagerPriority` takes the button that it returns to out of the order of Tab.
 */
export function keepFocusOnTopScreen(): void {
  const leftAt = new WeakMap<Element, HTMLElement>();
  const remember = () => {
    const focused = document.activeElement as HTMLElement;
    const screen = focused.closest(`${PAGES}, ${OVERLAYS}`);
    if (screen) leftAt.set(screen, focused);
  };
  const restore = () => {
    const screen = last(OVERLAYS) ?? last(PAGES);
    if (!screen || screen.contains(document.activeElement)) return;
    leftAt.get(screen)?.focus({ preventScroll: true });
    if (screen.contains(document.activeElement)) return;
    screen.tabIndex = -1;
    screen.style.outline = 'none';
    screen.focus({ preventScroll: true });
  };
  remember();
  addEventListener('focusin', remember);
  // A turn later the overlay has gone, and the kit has given the focus back where it can.
  const restoreSoon = () => setTimeout(restore);
  for (const end of OVERLAY_ENDS) addEventListener(end, restoreSoon, { capture: true });
  // The page that the guest goes back from holds the focus until it is removed.
  const outlet = document.querySelector('ion-router-outlet')!;
  outlet.addEventListener('ionViewDidEnter', restoreSoon, { capture: true });
  new MutationObserver(
    (changes) => changes.some(({ removedNodes }) => removedNodes.length) && restoreSoon(),
  ).observe(outlet, { childList: true });
}

function last(selector: string): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>(selector)].pop();
}
