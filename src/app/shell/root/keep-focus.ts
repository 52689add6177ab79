import { OVER_THE_PAGE } from '../../core/kit';

const PAGES = 'ion-router-outlet > .ion-page:not(.ion-page-hidden)';
const OVERLAY_ENDS = ['ionDidClose', 'ionModalDidDismiss', 'ionPopoverDidDismiss', 'ionAlertDidDismiss'];
const OVERLAY_BEGINNINGS = ['ionModalDidPresent', 'ionPopoverDidPresent', 'ionAlertDidPresent'];
const LOOK_EVERY_MS = 100;

/**
 * For guests with a keyboard or a screen reader. The screen that comes on top gets the focus: where the guest had left
 * it, or else on the screen itself, which then says its title. The kit's own `focusManagerPriority` is not used, because
 * it takes the button to which it returns out of the order of Tab.
 */
export function keepFocusOnTopScreen(): void {
  const leftAt = new WeakMap<Element, HTMLElement>();
  let usesTab = false;
  const remember = () => {
    const focused = document.activeElement as HTMLElement;
    const screen = focused.closest(`${PAGES}, ${OVER_THE_PAGE}`);
    if (screen) leftAt.set(screen, focused);
  };
  const restore = () => {
    hideCovered();
    const screen = lastOf(OVER_THE_PAGE) ?? lastOf(PAGES);
    if (!screen || screen.contains(document.activeElement)) return;
    const last = leftAt.get(screen);
    // On a phone a field that gets its focus back would open the keyboard.
    if (usesTab || !last?.matches('input, textarea')) last?.focus({ preventScroll: true });
    if (!usesTab && last) withoutFrame(last);
    if (screen.contains(document.activeElement)) return;
    const title = screen.querySelector('h1, ion-modal h2')?.textContent?.trim();
    // The title of a category comes with its dishes.
    if (!title && screen.querySelector('[aria-busy="true"]')) return void setTimeout(restore, LOOK_EVERY_MS);
    screen.role = 'region';
    screen.ariaLabel = title || document.title;
    screen.tabIndex = -1;
    screen.style.outline = 'none';
    screen.focus({ preventScroll: true });
  };
  remember();
  addEventListener('focusin', remember);
  addEventListener('keydown', ({ key }) => (usesTab ||= key === 'Tab'), { capture: true });
  // By the next task the overlay is gone, and the kit has given the focus back where it can.
  const restoreSoon = () => setTimeout(restore);
  for (const end of OVERLAY_ENDS) addEventListener(end, restoreSoon, { capture: true });
  for (const beginning of OVERLAY_BEGINNINGS) addEventListener(beginning, hideCovered, { capture: true });
  // When the guest goes back, the old page keeps the focus until it is removed.
  const outlet = document.querySelector('ion-router-outlet')!;
  outlet.addEventListener('ionViewDidEnter', restoreSoon, { capture: true });
  new MutationObserver(
    (changes) => changes.some(({ removedNodes }) => removedNodes.length) && restoreSoon(),
  ).observe(outlet, { childList: true });
}

/** After typing the browser would draw a frame around it, as for a guest who goes by keyboard. */
function withoutFrame(element: HTMLElement): void {
  element.style.outline = 'none';
  element.addEventListener('blur', () => (element.style.outline = ''), { once: true });
}

/** The screen readers of Android would read a sheet that lies under another one. */
function hideCovered(): void {
  const top = lastOf(OVER_THE_PAGE);
  for (const overlay of document.querySelectorAll(OVER_THE_PAGE))
    overlay.ariaHidden = overlay === top ? null : 'true';
}

function lastOf(selector: string): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>(selector)].pop();
}
