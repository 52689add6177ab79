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

it.each([
  ['<p style="font-size: 12pt; color: black">Меню</p>', '<p style="font-size: 12pt;">Меню</p>'],
  ['<i style="color: #333333 !important;">а</i>', '<i style="">а</i>'],
  ['<i style="color: rgba(0, 0, 0, 0.87)">а</i>', '<i style="">а</i>'],
  [
    '<i style="color: #000; background-color: transparent">а</i>',
    '<i style="background-color: transparent;">а</i>',
  ],
  [
    '<p style="color: red;">Акция <b style="color: black">до мая</b></p>',
    '<p style="color: red;">Акция <b style="color: var(--ink);">до мая</b></p>',
  ],
  ['<font color="#000000" size="3">а</font>', '<font size="3">а</font>'],
  ['<i style="border-color: black; color: #a00;">а</i>'],
  ['<i style="font-size: 12pt;">Body color: black; size 42</i>'],
  ['<div style="background:#fff"><i style="color:#000">а</i></div>'],
  ['<table bgcolor="white"><tbody><tr><td style="color:#000">а</td></tr></tbody></table>'],
  ['<i style="color:#000">а</i>', undefined, '.element { background: white }'],
])('lets %s be read on a dark page', (text, html = text, css = '') => {
  const shown = TestBed.runInInjectionContext(() => new SafeHtmlPipe()).transform(text, css);
  expect(TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, shown)).toBe(html);
});
