import { beforeEach, describe, expect, it, vi } from 'vitest';
import { pageOf } from '../testing/page-of';
import { ArbitraryTextVariable, drawVariables } from './text-variables';
import { playerAddress } from './video-address';

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-05T12:00:00') }));

describe('a countdown', () => {
  const shown = ({ box }: ReturnType<typeof pageOf>) =>
    [...box('1').querySelectorAll('li')].map(({ textContent }) => textContent).join(' ');

  it('counts in words and ends once', () => {
    const day = 86_400_000;
    const value = Date.now() + 111 * day + 3 * 3_600_000 + 21 * 60_000 + 2000;
    const actionOnEnd = { type: 'cancel' };
    const page = pageOf([{ elementType: 'timer', timestamp: { type: 'inTime', value }, actionOnEnd }]);
    expect(shown(page)).toBe('0дней 0часов 0минут 0секунд');
    vi.advanceTimersByTime(1000);
    expect(shown(page)).toBe('111дней 3часа 21минута 1секунда');
    vi.setSystemTime(value);
    vi.advanceTimersByTime(5000);
    expect(page.events.map(([type]) => type).filter((type) => type !== 'pageReady')).toEqual([
      'extraDataChange',
      'timerEnd',
    ]);
  });

  it('over a period begins when its page is first shown, by the time that the host gives', () => {
    const period = (time: string) => ({ type: 'forAWhile', value: `2026-01-01T${time}` });
    const custom = [{ id: '1', timestamp: period('00:01:30') }];
    const page = pageOf([{ elementType: 'timer', timestamp: period('05:00:00') }], custom);
    vi.advanceTimersByTime(60_000);
    expect(shown(page)).toBe('0дней 0часов 0минут 0секунд');
    page.page.startTimer();
    vi.advanceTimersByTime(10_000);
    page.page.startTimer();
    vi.advanceTimersByTime(10_000);
    expect(shown(page)).toBe('0дней 0часов 1минута 10секунд');
    vi.setSystemTime(Date.now() + 20); // something else on the page has held up the next tick
    vi.advanceTimersByTime(1000);
    expect(shown(page)).toBe('0дней 0часов 1минута 9секунд');
  });
});

it.each([
  ['https://www.youtube.com/watch?v=abc&t=10', 'https://www.youtube.com/embed/abc'],
  ['youtu.be/abc?si=1', 'https://www.youtube.com/embed/abc'],
  ['https://vimeo.com/123#t=1', 'https://player.vimeo.com/video/123'],
  ['https://player.vimeo.com/video/123', 'https://player.vimeo.com/video/123'],
  ['http://youtube.com/watch?v=abc', 'https://www.youtube.com/embed/'],
  ['https://example.com/abc', undefined],
])('the video %s plays at %s', (link, address) => {
  expect(playerAddress(link)).toBe(address);
});

it('a text draws its variables: a word, a number, a product and its price', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  const product = { productName: 'Раф $&', priceFrom: 100, priceTo: 200 };
  const text = drawVariables('[w] и [w]: [n] шт., [p] за [c]', [
    { type: ArbitraryTextVariable.OTHER, label: '[w]', variables: [{ value: 'чай' }, { value: 'кофе' }] },
    { type: ArbitraryTextVariable.INTEGER, label: '[n]', variables: [{ value: [5, 10] }] },
    { type: ArbitraryTextVariable.PRODUCT, label: '[p] [c]', variables: [{ value: product }] },
  ]);
  expect(text).toBe('кофе и кофе: 9 шт., Раф $& за 199');
});

it('a button looks as its state says, and only a submitting one waits for the page', () => {
  const look = (name: string) => ({ text: name, background: name, border: name });
  const colors = { normal: look('green'), hover: look('blue'), active: look('red') };
  const { box, events } = pageOf([
    { elementType: 'button', colors, label: 'Дальше', type: 'submit', buttonAction: { type: 'next' } },
    { elementType: 'button', colors, buttonAction: { type: 'submit' } },
  ]);
  const point = (event: string) => {
    box('1').dispatchEvent(new Event(event));
    return box('1').style.backgroundColor;
  };
  box('1').style.animation = 'fade-disappearance 300ms';
  expect(['mouseenter', 'mousedown', 'mouseup'].map(point)).toEqual(['blue', 'red', 'green']);
  expect(box('1').style.animation).toBe('fade-disappearance 300ms');
  expect(box('2').style.backgroundColor).toBe('transparent');
  box('1').click();
  box('2').click();
  const data = { id: 'wexor_1', type: 'button', value: 'Дальше' };
  expect(events).toEqual([
    ['extraDataChange', data],
    ['buttonClick', { type: 'next' }],
    ['buttonClickLog', data],
  ]);
});

it('videos wait together for one player script, fall silent with their page, and go on when they may not stop', async () => {
  const playVideo = vi.fn();
  const players: { frame: HTMLElement; change: (event: object) => void }[] = [];
  class Player {
    constructor(frame: HTMLElement, { events }: { events: { onStateChange: (event: object) => void } }) {
      players.push({ frame, change: events.onStateChange });
    }
  }
  const video = (props: object) => ({
    elementType: 'video',
    video: { link: 'https://youtu.be/abc', ...props },
  });
  const { page, box } = pageOf([video({ repeat: true }), video({ playerDisabled: true })]);
  const frames = () => ['1', '2'].map((id) => box(id).querySelector('iframe'));
  const toggle = (visible: boolean) =>
    page.widget.dispatchEvent(new CustomEvent('togglePage', { detail: { pageId: 'page', visible } }));

  toggle(true);
  expect(document.querySelectorAll('script[src*="youtube"]')).toHaveLength(1);
  vi.stubGlobal('YT', { Player });
  (window as unknown as { onYouTubeIframeAPIReady: () => void }).onYouTubeIframeAPIReady();
  await vi.advanceTimersByTimeAsync(0);
  expect(players.map(({ frame }) => frame)).toEqual(frames());
  for (const { change } of players) for (const data of [0, 2]) change({ data, target: { playVideo } });
  expect(playVideo).toHaveBeenCalledTimes(2);
  expect(frames()[0]?.src).toContain('/embed/abc?enablejsapi=1&autoplay=0&controls=1&loop=1');
  toggle(false);
  expect(frames()).toEqual([null, null]);
});
