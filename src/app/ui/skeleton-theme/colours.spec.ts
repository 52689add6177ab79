import { isDark, mainColour } from './colours';

it.each([
  ['#000', true],
  ['#333333', true],
  ['#fff', false],
  ['rgb(255, 255,255)', false],
  ['rgb(128,128,128)', false], // a brightness of exactly 128
  ['rgb(127,127,127)', true],
  ['white', true], // a form that nobody reads counts as black
  ['rgba(255,255,255,1)', true],
  ['#ffffffff', true],
])('%s is dark: %s', (colour, dark) => expect(isDark(colour)).toBe(dark));

it('finds the colour of most pixels, of two the first to get there', () => {
  const [red, blue, clear] = [
    [255, 0, 0, 255],
    [0, 0, 255, 255],
    [0, 0, 255, 0],
  ];
  expect(mainColour(new Uint8ClampedArray([red, blue, clear, red].flat()))).toBe('rgb(0,0,255)');
});

it('takes a dark room for dark, whatever its lamps', () => {
  const wall = Array.from({ length: 40 }, (_, at) => [20 + at, 10 + at, 5, 255]);
  const lamp = Array.from({ length: 10 }, () => [255, 255, 255, 255]);
  expect(isDark(mainColour(new Uint8ClampedArray([...lamp, ...wall].flat())))).toBe(true);
});
