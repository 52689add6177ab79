import { scrollsBack } from '../../core/kit';

export type PanEvent = TouchEvent & { deltaX: number; deltaY: number };

export interface TouchPan {
  element: HTMLElement;
  onpanmove?: (event: PanEvent) => void;
  onpanend?: (event: PanEvent) => void;
}

/** Follows one finger over an element, the one that came last, unless it scrolls something back. Returns what stops it. */
export function attachTouchPan({ element, onpanmove, onpanend }: TouchPan): () => void {
  let start: Touch | undefined;
  const listening = new AbortController();
  const options = { signal: listening.signal, passive: false }; // a move may hold the page's own scrolling back

  const follow = (handler: (event: PanEvent) => void) => (event: TouchEvent) => {
    const touch = Array.from(event.changedTouches).find(({ identifier }) => identifier === start?.identifier);
    if (!touch || !start) return;
    const { screenX, screenY } = start;
    handler(Object.assign(event, { deltaX: touch.screenX - screenX, deltaY: touch.screenY - screenY }));
  };
  const begin = (event: TouchEvent) => (start = scrollsBack(event) ? undefined : event.changedTouches[0]);
  element.addEventListener('touchstart', begin, { signal: listening.signal, passive: true });
  if (onpanmove) element.addEventListener('touchmove', follow(onpanmove), options);
  if (onpanend) {
    element.addEventListener('touchend', follow(onpanend), options);
    element.addEventListener('touchcancel', follow(onpanend), options); // a call comes in, or the phone's own gesture
  }
  return () => listening.abort();
}
