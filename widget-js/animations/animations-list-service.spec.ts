import { expect, it } from 'vitest';
import { AnimationsListService, type AnimationDirection } from './animations-list-service';

const DISTANCE = { top: 123.5, right: 200, bottom: 300, left: 400 };

/** "0% translateY(300px) 0 | …": the standard keyframes, shortly */
function stops(name: string, direction: AnimationDirection): string | undefined {
  const { styles } = new AnimationsListService().getProps(name, direction, DISTANCE) ?? {};
  const standard = styles?.split('@keyframes ')[1];
  return standard
    ?.match(/\d+%\{[^}]*\}/g)
    ?.map((stop) => {
      const transform = /;transform:([^;]*)/.exec(stop)?.[1] ?? '';
      return [/^\d+%/.exec(stop)?.[0], transform, /opacity:(\d)/.exec(stop)?.[1]].filter(Boolean).join(' ');
    })
    .join(' | ');
}

it.each<[string, AnimationDirection, string]>([
  [
    'bounceUp',
    'show',
    '0% translateY(300px) 0 | 50% translateY(0px) 1 | 75% translateY(30px) 1 | 100% translateY(0px) 1',
  ],
  [
    'bounceDown',
    'close',
    '0% translateY(0px) 1 | 25% translateY(-12.35px) 1 | 50% translateY(0px) 1 | 100% translateY(-123.5px) 0',
  ],
  ['bounce', 'close', '0% scale(1) 1 | 25% scale(0.9) 1 | 50% scale(1) 1 | 100% scale(0) 0'],
  ['fade', 'show', '0% 0 | 100% 1'],
  ['fadeLeft', 'close', '0% translateX(0px) 1 | 100% translateX(-400px) 0'],
  ['flipX', 'show', '0% perspective(400px) rotateY(-120deg) 0 | 100% perspective(400px) rotateY(0deg) 1'],
  ['rotateUpLeft', 'show', '0% rotate(90deg) 0 | 100% rotate(0deg) 1'],
  ['rotateUpLeft', 'close', '0% rotate(0deg) 1 | 100% rotate(-90deg) 0'],
  ['zoom', 'close', '0% scale(1) 1 | 100% scale(0) 1'],
])('%s on %s goes %s', (name, direction, expected) => {
  expect(stops(name, direction)).toBe(expected);
});
