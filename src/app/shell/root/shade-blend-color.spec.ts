import { shadeBlendColor } from './shade-blend-color';

describe('shadeBlendColor', () => {
  it.each<[...Parameters<typeof shadeBlendColor>, string | null]>([
    [0, '#abc', '#fff', false, '#aabbcc'],
    [0.02, '#000', '#fff', false, '#242424'], // squares: the linear blend gives #050505
    [0.02, '#000', '#fff', true, '#050505'],
    [0, 'rgb(36, 64, 168)', '#fff', false, '#2440a8'],
    [0, 'rgba(36,64,168,0.5)', '#fff', false, '#2440a880'],
    [0.5, '#2440a800', '#2440a8ff', false, '#2440a880'],
    [0, '#2440a8', 'c', false, 'rgb(36,64,168)'],
    [-1, '#2440a8', undefined, false, '#000000'],
    [1.5, '#000', '#fff', false, null],
    [0, 'red', '#fff', false, null],
    [0, '#12345', '#fff', false, null],
    [0, '#2440a8', 'red', false, null],
  ])('blends by %d from %s to %s (linear %s): %s', (p, from, to, linear, result) => {
    expect(shadeBlendColor(p, from, to, linear)).toBe(result);
  });
});
