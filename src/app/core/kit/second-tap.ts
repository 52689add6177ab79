/** Two taps on one place within this time are one wish. */
export const DOUBLE_TAP_MS = 400;
const SAME_PLACE_PX = 20;
/** What a guest aims at: a button, or the screen around it. */
const AIM = 'button, ion-alert, ion-popover, ion-modal, ion-menu, .ion-page';
/** Buttons that only lead back or close: whoever goes on tapping gets there. */
const WAY_BACK = '[aria-label="Назад"], [aria-label="Закрыть"]';
/** So long after the last tap that was obeyed, the next one on such a button is obeyed, too. */
const WAY_BACK_MS = 800;

/** What a tap answers or closes at once. */
const QUESTION = 'ion-alert, ion-backdrop';
/** So long after the tap that was obeyed, no other on its place answers a question that has come there, or sends it away. */
const QUESTION_MS = 1100;

/** Where and when the guest tapped last. What scrolls, or drags a sheet, is no tap. */
export const lastTap = { x: 0, y: 0, at: -Infinity };

/**
 * The second of two quick taps is meant for what the first one has hit. It is ignored when something else stands there by
 * then: another button, or another screen. So are all that follow without a rest. For guests who want no motion the next
 * screen is there at once, and the kit lets taps through an overlay as soon as it leaves.
 */
export function ignoreSecondTaps(): void {
  let pointer = ''; // of the last touch: some iPhones say of a finger's click that a mouse gave it
  let lastAt = -DOUBLE_TAP_MS;
  let obeyed = { x: 0, y: 0, at: 0, aim: null as Element | null, target: null as Element | null };

  const onTap = (tap: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: at, detail } = tap;
    if (!detail) return; // a key gives clicks, too
    const isQuick = pointer === 'mouse' ? detail > 1 : at - lastAt < DOUBLE_TAP_MS; // the system counts a mouse's clicks
    lastAt = at;

    const target = tap.composedPath()[0] as Element;
    const aim = aimOf(target);
    const isUnread = at - obeyed.at < QUESTION_MS && !!target.closest(QUESTION);
    const isSecond = (isQuick || isUnread) && Math.hypot(x - obeyed.x, y - obeyed.y) <= SAME_PLACE_PX;
    const leadsBack = aim?.matches(WAY_BACK) && at - obeyed.at >= WAY_BACK_MS;
    // Where the first button still stands, the second tap is for its neighbour.
    const hasChanged = () => aimOf(elementAt(obeyed.x, obeyed.y)) !== obeyed.aim;
    // While a widget's popup takes no tap, it is hit itself, and does nothing. So the next one in it is the first.
    const isFirst = obeyed.target?.role === 'dialog' && obeyed.target.contains(target);
    if (isSecond && aim !== obeyed.aim && !leadsBack && !isFirst && hasChanged()) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else {
      obeyed = { x, y, at, aim, target };
    }
  };
  let touched = { x: 0, y: 0 };
  const onTouch = ({ pointerType, clientX: x, clientY: y }: PointerEvent) => {
    pointer = pointerType;
    touched = { x, y };
  };
  const onTouchEnd = ({ clientX: x, clientY: y }: PointerEvent) => {
    const isTap = Math.hypot(x - touched.x, y - touched.y) <= SAME_PLACE_PX;
    if (isTap) Object.assign(lastTap, { x, y, at: performance.now() });
  };
  addEventListener('pointerdown', onTouch, { capture: true });
  addEventListener('pointerup', onTouchEnd, { capture: true });
  addEventListener('click', onTap, { capture: true });
}

/** Looks out of the trees in which widgets and controls draw their own buttons, too. */
function aimOf(element: Element | null): Element | null {
  if (!element) return null;
  return element.closest(AIM) ?? aimOf((element.getRootNode() as Partial<ShadowRoot>).host ?? null);
}

function elementAt(x: number, y: number, tree: DocumentOrShadowRoot = document): Element | null {
  const found = tree.elementFromPoint(x, y);
  return found?.shadowRoot && found.shadowRoot !== tree ? elementAt(x, y, found.shadowRoot) : found;
}
