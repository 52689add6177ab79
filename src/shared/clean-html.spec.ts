import { cleanHtml } from './clean-html';

it.each([
  ['tg://resolve?domain=cafe', true],
  ['whatsapp://send?phone=7', true],
  ['ftp://cafe.example/menu.pdf', true],
  ['tel:+7', true],
  ['/menu', true],
  ['javascript:alert(1)', false],
  [' Java&#10;Script:alert(1)', false],
  ['vbscript:x', false],
  ['data:text/html,x', false],
])('a link to %s keeps its address: %s', (address, isKept) => {
  expect(cleanHtml(`<a href="${address}">x</a>`)).toBe(isKept ? `<a href="${address}">x</a>` : '<a>x</a>');
});
