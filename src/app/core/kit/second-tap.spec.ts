import { keepSecondTapsFromNextScreen } from './second-tap';

interface Second extends MouseEventInit {
  /** milliseconds after the first */
  after?: number;
  /** another tap comes between the two, at this height */
  between?: number;
  by?: 'mouse' | 'touch';
}

let now = 0;

beforeAll(keepSecondTapsFromNextScreen);

it.each<[string, string, Second, number]>([
  ['is kept from the page that an alert has uncovered', 'button', {}, 0],
  ['is kept from the next question', 'ion-popover', {}, 0],
  ['counts where the alert is still there', 'ion-alert', {}, 1],
  ['reaches what stands elsewhere', 'button', { clientY: 460 }, 1],
  ['reaches the page later', 'button', { after: 500 }, 1],
  ['reaches it after a tap elsewhere', 'button', { between: 200 }, 1],
  ['is kept from it as the third of three', 'button', { between: 420, after: 500 }, 0],
  ['reaches it from a key', 'button', { detail: 0 }, 1],
  ['is kept from it by a slow mouse, too', 'button', { by: 'mouse', after: 450, detail: 2 }, 0],
  ['reaches it as a click of its own', 'button', { by: 'mouse' }, 1],
])('the second of two taps %s', (_what, on, { after = 120, between, by = 'touch', ...second }, heard) => {
  now += 10_000;
  const tap = (element: Element, at: number, place: MouseEventInit = {}) => {
    element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, pointerType: by }));
    const click = new PointerEvent('click', {
      bubbles: true,
      detail: 1,
      clientX: 195,
      clientY: 420,
      pointerType: 'mouse', // some iPhones say so of a finger
      ...place,
    });
    Object.defineProperty(click, 'timeStamp', { value: now + at });
    element.dispatchEvent(click);
  };
  const alert = document.createElement('ion-alert');
  const next = on === 'ion-alert' ? alert : document.createElement(on);
  document.body.replaceChildren(alert, next);
  tap(alert, 0);
  const onTap = vi.fn();
  next.addEventListener('click', onTap);
  if (between) tap(document.body, after / 2, { clientY: between });
  tap(next, after, second);
  expect(onTap).toHaveBeenCalledTimes(heard);
});
