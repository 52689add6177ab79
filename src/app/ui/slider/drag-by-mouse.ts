/** From here on a moved mouse drags the row, and taps nothing. */
const IS_DRAG_PX = 6;

/** A finger scrolls a row by itself; without a wheel that tilts, a mouse has no way to. */
export function dragByMouse(row: HTMLElement): void {
  const { body } = row.ownerDocument;
  row.addEventListener('pointerdown', ({ pointerType, button, clientX: startX }) => {
    if (pointerType !== 'mouse' || button) return;
    const startedAt = row.scrollLeft;
    let isDrag = false;
    const ending = new AbortController();
    const { signal } = ending;

    const move = ({ clientX }: PointerEvent) => {
      isDrag ||= Math.abs(clientX - startX) > IS_DRAG_PX;
      if (!isDrag) return;
      row.style.scrollSnapType = 'none'; // or each step would jump to a slide
      row.scrollLeft = startedAt + startX - clientX;
    };
    const end = () => {
      row.style.scrollSnapType = ''; // the browser goes to the nearest slide
      setTimeout(() => ending.abort()); // the click of the same mouse comes first
    };
    const stopClick = (event: Event) => isDrag && event.stopPropagation();
    body.addEventListener('pointermove', move, { signal });
    body.addEventListener('pointerup', end, { signal });
    body.addEventListener('pointercancel', end, { signal });
    row.addEventListener('click', stopClick, { signal, capture: true });
    row.addEventListener('dragstart', (event) => event.preventDefault(), { signal }); // of the picture under the mouse
  });
}
