import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { SafeHtmlPipe } from './safe-html-pipe';

it.each([
  ['Скидки по будням\r\nс 9 до 11\n', 'Скидки по будням<br>с 9 до 11'],
  ['<b>Состав:</b> мука\n<b>Вес:</b> 200 г', '<b>Состав:</b> мука<br><b>Вес:</b> 200 г'],
  ['<p>Скидки</p>\n<p>с 9 до 11</p>', '<p>Скидки</p>\n<p>с 9 до 11</p>'],
  [null, ''],
])('shows %j with the lines that its writer meant', (text, html) => {
  const shown = TestBed.runInInjectionContext(() => new SafeHtmlPipe()).transform(text);
  expect(TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, shown)).toBe(html);
});
