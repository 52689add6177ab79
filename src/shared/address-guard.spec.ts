import { withScheme } from './address-guard';

it.each([
  ['vk.com/cafe', 'https://vk.com/cafe'],
  [' www.cafe.ru ', 'https://www.cafe.ru'],
  ['кафе.рф:8080?from=app', 'https://кафе.рф:8080?from=app'],
  ['hello@cafe.ru', 'mailto:hello@cafe.ru'],
  ['+7 (900) 000-00-00', 'tel:+79000000000'],
  ...[
    'https://cafe.ru',
    'tel:+79000000000',
    'geo:55.7,49.1',
    'mailto:a@b.ru',
    'tg://resolve?domain=cafe.ru',
  ].map((whole) => [whole, whole]),
  ...[
    '',
    '#menu',
    '#/promocode',
    '/film.mp4',
    '//cafe.ru',
    'javascript:alert(1.5)',
    'java\nscript:a.b()',
  ].map((other) => [other, other]),
])('%j leads to %j', (written, meant) => expect(withScheme(written)).toBe(meant));
