import { ignoreSecondTaps } from './second-tap';

interface Second extends MouseEventInit {
  /** milliseconds after the first */
  after?: number;
  /** the guest has tapped at these times already, too */
  earlier?: number[];
  /** another tap comes between the two, at this height */
  elsewhere?: number;
  /** what the first tap has hit is still there, beside the second */
  isNeighbour?: boolean;
  /** the name of both buttons */
  label?: string;
  by?: 'mouse' | 'touch';
  /** both buttons stand in a tree of their own, as a widget's do */
  inWidget?: boolean;
}

let now = 0;

beforeAll(ignoreSecondTaps);

it.each<[string, string, string, Second, number]>([
  ['is kept from the page that an alert has uncovered', 'ion-alert', 'button', {}, 0],
  ['is kept from the next question', 'ion-alert', 'ion-popover', {}, 0],
  ['is kept from the button that comes in place of the first', 'button', 'button', {}, 0],
  ['is kept from the next page of a widget', 'button', 'button', { inWidget: true }, 0],
  ['counts on a neighbour within a widget', 'button', 'button', { inWidget: true, isNeighbour: true }, 1],
  ['counts where the first button is still there', 'button', 'same', {}, 1],
  ['counts on a neighbour of the first button', 'button', 'button', { isNeighbour: true }, 1],
  ['reaches what stands elsewhere', 'ion-alert', 'button', { clientY: 460 }, 1],
  ['reaches the page later', 'ion-alert', 'button', { after: 500 }, 1],
  ['reaches it after a tap elsewhere', 'ion-alert', 'button', { elsewhere: 200 }, 1],
  ['is kept from it as the third of three', 'ion-alert', 'button', { earlier: [350], after: 700 }, 0],
  ['is kept from it however long they go on', 'button', 'button', { earlier: [350, 700], after: 1050 }, 0],
  [
    'leads on back after a while',
    'button',
    'button',
    { earlier: [350, 700], after: 1050, label: 'Назад' },
    1,
  ],
  ['is kept from a question that has come, also a late one', 'button', 'ion-alert', { after: 1000 }, 0],
  [
    'answers it after a look, however they went on',
    'button',
    'ion-alert',
    { earlier: [700], after: 1200 },
    1,
  ],
  ['counts in a popup that took none before', 'popup', 'button', {}, 1],
  ['reaches it from a key', 'ion-alert', 'button', { detail: 0 }, 1],
  ['is kept from it by a slow mouse, too', 'ion-alert', 'button', { by: 'mouse', after: 450, detail: 2 }, 0],
  ['reaches it as a click of its own', 'ion-alert', 'button', { by: 'mouse' }, 1],
])('the second of two taps %s', (_what, first, then, options, heard) => {
  const {
    after = 120,
    earlier = [],
    elsewhere,
    isNeighbour,
    label = '',
    by = 'touch',
    inWidget,
    ...second
  } = options;
  now += 10_000;
  const tap = (element: Element, at: number, place: MouseEventInit = {}) => {
    element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, pointerType: by }));
    const click = new PointerEvent('click', {
      bubbles: true,
      composed: true,
      detail: 1,
      clientX: 195,
      clientY: 420,
      pointerType: 'mouse', // some iPhones say so of a finger
      ...place,
    });
    Object.defineProperty(click, 'timeStamp', { value: now + at });
    element.dispatchEvent(click);
  };
  const tapped = document.createElement(first);
  const next = then === 'same' ? tapped : document.createElement(then);
  for (const button of [tapped, next]) button.ariaLabel = label;
  const screen = document.createElement('div');
  document.body.replaceChildren(screen);
  const tree = inWidget ? screen.attachShadow({ mode: 'open' }) : screen;
  tree.replaceChildren(tapped, next);
  if (first === 'popup') Object.assign(tapped, { role: 'dialog' }).append(next);
  const found = isNeighbour ? tapped : next;
  document.elementFromPoint = () => (inWidget ? screen : found);
  // The kit's own sheets draw into such a tree, too, once another test file has loaded them.
  ShadowRoot.prototype.elementFromPoint = () => found;
  tap(tapped, 0);
  earlier.forEach((at) => tap(next, at));
  const onTap = vi.fn();
  next.addEventListener('click', onTap);
  if (elsewhere) tap(document.body, after / 2, { clientY: elsewhere });
  tap(next, after, second);
  expect(onTap).toHaveBeenCalledTimes(heard);
});
