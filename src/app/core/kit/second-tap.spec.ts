import { keepSecondTapFromPage } from './second-tap';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

interface Second extends MouseEventInit {
  /** milliseconds after the first */
  after?: number;
  /** a tap elsewhere comes between the two */
  isThird?: boolean;
}

it.each<[string, string, Second, number]>([
  ['is kept from what lies under the alert', 'button', {}, 0],
  ['reaches what stands elsewhere', 'button', { clientY: 460 }, 1],
  ['reaches it later', 'button', { after: 500 }, 1],
  ['reaches it after a tap elsewhere', 'button', { isThird: true }, 1],
  ['reaches the next question', 'ion-alert', {}, 1],
  ['reaches it from a key', 'button', { detail: 0 }, 1],
])('the second of two taps %s', (_what, under, { after = 120, isThird, ...second }, heard) => {
  const tap = (element: Element, place = {}) =>
    element.dispatchEvent(
      new MouseEvent('click', { bubbles: true, detail: 1, clientX: 195, clientY: 420, ...place }),
    );
  const alert = document.createElement('ion-alert');
  const next = document.createElement(under);
  const onTap = vi.fn();
  next.addEventListener('click', onTap);
  document.body.replaceChildren(alert, next);
  keepSecondTapFromPage(alert);
  tap(alert);
  alert.remove();
  vi.advanceTimersByTime(after);
  if (isThird) tap(document.body, { clientY: 200 });
  tap(next, second);
  expect(onTap).toHaveBeenCalledTimes(heard);
  vi.advanceTimersByTime(500);
});
