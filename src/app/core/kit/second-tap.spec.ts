import { keepSecondTapFromPage } from './second-tap';

interface Second extends PointerEventInit {
  /** milliseconds after the first */
  after?: number;
  /** a tap elsewhere comes between the two */
  isThird?: boolean;
}

it.each<[string, string, Second, number]>([
  ['is kept from what lies under the alert', 'button', {}, 0],
  ['is kept from a sheet under it', 'ion-modal', {}, 0],
  ['reaches what stands elsewhere', 'button', { clientY: 460 }, 1],
  ['reaches it later', 'button', { after: 500 }, 1],
  ['reaches it after a tap elsewhere', 'button', { isThird: true }, 1],
  ['reaches the next question', 'ion-alert', {}, 1],
  ['reaches it from a key', 'button', { detail: 0 }, 1],
  ['is kept from it by a slow mouse, too', 'button', { after: 450, pointerType: 'mouse', detail: 2 }, 0],
  ['reaches it as a click of its own', 'button', { pointerType: 'mouse' }, 1],
])('the second of two taps %s', (_what, under, { after = 120, isThird, ...second }, heard) => {
  const tap = (element: Element, at: number, place = {}) => {
    const click = new PointerEvent('click', {
      bubbles: true,
      detail: 1,
      clientX: 195,
      clientY: 420,
      ...place,
    });
    Object.defineProperty(click, 'timeStamp', { value: at });
    element.dispatchEvent(click);
  };
  const alert = Object.assign(document.createElement('ion-alert'), { overlayIndex: 2 });
  const next = Object.assign(document.createElement(under), { overlayIndex: under === 'ion-modal' ? 1 : 3 });
  const onTap = vi.fn();
  next.addEventListener('click', onTap);
  document.body.replaceChildren(alert, next);
  keepSecondTapFromPage(alert);
  tap(alert, 0);
  alert.remove();
  if (isThird) tap(document.body, 50, { clientY: 200 });
  tap(next, after, second);
  expect(onTap).toHaveBeenCalledTimes(heard);
});
