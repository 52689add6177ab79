import { renderPage } from '../../../testing';
import { ButtonsToggleComponent } from './index';

const VIEWS = [
  { value: 'map', label: 'Карта' },
  { value: 'info', label: 'Список' },
];

function show(inputs: { options?: typeof VIEWS; value?: string; required?: boolean }) {
  const heard: unknown[] = [];
  const fixture = renderPage(ButtonsToggleComponent<string>, {
    inputs: { options: VIEWS, ...inputs },
    listen: { change: (value) => heard.push(value) },
  });
  const tap = (i: number) => fixture.nativeElement.querySelectorAll('button')[i].click();
  return { heard, tap };
}

it.each([
  ['a valid choice', { value: 'info' }, 'info'],
  ['the first instead of an unknown choice', { value: 'list' }, 'map'],
  ['no choice where none is required', { value: 'list', required: false }, undefined],
  ['no choice without options', { options: [] }, undefined],
])('tells %s at the start', (_, inputs, chosen) => {
  expect(show(inputs).heard).toEqual([chosen]);
});

it.each([
  [false, ['map', undefined, 'map']],
  [true, ['map', 'map', 'map']],
])('with a choice required: %s, taps on the chosen button tell %o', (required, told) => {
  const { heard, tap } = show({ value: 'map', required });
  tap(0);
  tap(0);
  expect(heard).toEqual(told);
});
