import { isFound } from './typed-search';

it.each([
  ['Пушкина', true],
  ['Пушкина ', true],
  [' пушк', true],
  ['ПУШКИНА\u00a0', true],
  ['Сдобрина на Пушкина, ', false],
  ['на  Пушкина', false],
  ['на Пушкина', true],
  ['Баумана ', false],
  [' ', true],
  ['', true],
])('"%s" finds "Сдобрина на Пушкина": %s', (typed, found) => {
  expect(isFound('Сдобрина на Пушкина', typed)).toBe(found);
  expect(isFound(undefined, typed)).toBe(!typed.trim());
});
