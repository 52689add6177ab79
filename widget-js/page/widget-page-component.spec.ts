import { beforeEach, expect, it, vi } from 'vitest';
import { pageOf } from '../testing/page-of';
import { scaledSize } from './page-layout';

beforeEach(() => void vi.useFakeTimers());

const NO_MARGINS = { top: 0, right: 0, bottom: 0, left: 0 };
const at = (left: number, top: number, width: number, height: number) => ({
  position: { left, top },
  size: { width, height },
});

it('is as large as its elements, wherever the editor has put them', () => {
  const { page } = pageOf([
    { elementType: 'rectangle', ...at(100, 150, 50, 100) },
    { elementType: 'rectangle', ...at(300, 50, 100, 10) },
    { elementType: 'html-input', ...at(0, 0, 999, 999) },
  ]);
  const { width, height } = page.wrapper.style;
  const { left, top } = (page.wrapper.firstElementChild as HTMLElement).style;
  expect([width, height, left, top]).toEqual(['300px', '200px', '-100px', '-50px']);
});

it.each([
  [500, 500, 1],
  [1024, 500, 1],
  [2048, 500, 0.5],
  [2048, 7680, 0.1],
])('a page of %i × %i in a window of 1024 × 768 is scaled by %d', (width, height, scale) => {
  expect(scaledSize({ left: 0, top: 0, width, height }, NO_MARGINS)).toEqual({ width, height, scale });
});

it('takes null for what is not set', () => {
  const { box } = pageOf([
    { elementType: 'arbitraryText', textContent: 'Чай', variables: null, defaultValue: null, fontSize: null },
    { elementType: 'rectangle', opacity: null },
  ]);
  expect(box('1').textContent).toBe('Чай');
  expect(box('2').style.opacity).toBe('');
});

it('tells its first values when it is ready, then that it is', () => {
  const { events } = pageOf([
    { elementType: 'textInput', defaultValue: 'Алсу' },
    { elementType: 'hidden-input', hiddenInput: 'cafe' },
  ]);
  vi.advanceTimersByTime(999);
  expect(events).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(events.map(([type]) => type)).toEqual(['dataChange', 'dataChange', 'pageReady']);
});

it('does not undo with a first value what a quick visitor has answered', () => {
  const { type, values } = pageOf([
    { elementType: 'textInput' },
    { elementType: 'textArea', defaultValue: 'Всё' },
  ]);
  type('1', 'Я');
  vi.advanceTimersByTime(1000);
  expect(values()).toEqual(['Я', 'Всё']);
});

it('takes over values from other elements, but not over what the visitor has entered', () => {
  const { page, control, box, type } = pageOf([
    { elementType: 'textInput', sourceElementId: ' 71 ' },
    { elementType: 'textInput', sourceElementId: '71' },
    { elementType: 'phoneInput', sourceElementId: '72' },
    { elementType: 'arbitraryText', textContent: 'Привет, {{ 71 }}{{73}}! {{74}}' },
    { elementType: 'arbitraryText', textContent: '{{73}}' },
  ]);
  vi.advanceTimersByTime(1000);
  type('2', 'Марат');
  page.updateElementsValuesFromSources([
    { id: 'wexor_71', value: 'Алсу' },
    { id: 'wexor_72', value: '79001234567', meta: { code: '+7', phone: '79001234567' } },
    { id: 'wexor_74', value: ['a', 'b'] },
    { id: 'wexor_1', value: '' },
    { id: 'wexor_2', value: 'Марат' },
    { id: 'wexor_3', value: '' },
  ]);
  expect(['1', '2', '3'].map((id) => control(id).value)).toEqual(['Алсу', 'Марат', '+7 (900) 123 - 45 - 67']);
  expect(box('4').textContent).toBe('Привет, Алсу! a,b');
  expect(box('5').textContent).toBe('');
});

it('shows a tooltip beside its anchor, and keeps it while the pointer comes back', async () => {
  const tooltip = { useAsTooltip: true, elementId: '1', position: 'top' };
  const { page, box } = pageOf([
    { elementType: 'rectangle', ...at(20, 100, 100, 50) },
    { elementType: 'arbitraryText', ...at(0, 0, 80, 40), tooltip },
  ]);
  page.updateElementsValuesFromSources([]); // texts are built anew
  expect([box('2').style.left, box('2').style.top]).toEqual(['20px', '50px']);
  const hover = (event: string) => box('1').dispatchEvent(new Event(event));
  hover('mouseenter');
  expect(box('2').style.display).toBe('block');
  hover('mouseleave');
  await vi.advanceTimersByTimeAsync(100);
  hover('mouseenter');
  await vi.advanceTimersByTimeAsync(300);
  expect(box('2').style.display).toBe('block');
  hover('mouseleave');
  await vi.advanceTimersByTimeAsync(200);
  expect(box('2').style.display).toBe('none');
});

it.each([[['a', 'b']], [5], [false]])(
  'sends %o from its source along unchanged in a hidden input',
  (value) => {
    const { page, values } = pageOf([
      { elementType: 'hidden-input', sourceElementId: '71', hiddenInput: 'x' },
    ]);
    vi.advanceTimersByTime(1000);
    page.updateElementsValuesFromSources([
      { id: 'wexor_71', value },
      { id: 'wexor_1', value: 'x' },
    ]);
    expect(values()).toEqual(['x', value]);
  },
);
