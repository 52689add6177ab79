import { plainText } from './plain-text';

it.each([
  ['Суп <b>дня</b>', 'Суп дня'],
  ['<p>Говядина&nbsp;и лук.</p><p>Без&nbsp;соли<br>и перца</p>', 'Говядина и лук.\nБез соли\nи перца'],
  ['a &lt; b &amp; "c"', 'a < b & "c"'],
  ['<img src=x onerror=alert(1)>Чай', 'Чай'],
  ['Просто текст', 'Просто текст'],
  [undefined, ''],
])('%j reads %j', (html, text) => {
  expect(plainText(html)).toBe(text);
});
