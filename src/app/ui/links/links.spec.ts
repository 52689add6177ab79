import { Component, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { renderPage } from '../../../testing';
import { LinkyTextExtPipe, SafePipe } from './index';

@Component({
  selector: 'app-texts',
  imports: [LinkyTextExtPipe, SafeHtmlPipe, SafePipe],
  template: `
    <p [innerHTML]="message() | linkyTextExt"></p>
    <div [innerHTML]="html() | safeHtml"></div>
    <iframe title="Страница" [src]="frame() | safe"></iframe>
  `,
})
class Texts {
  readonly message = input('');
  readonly html = input('');
  readonly frame = input('');
}

function show(inputs: { message?: string; html?: string; frame?: string }) {
  const page: HTMLElement = renderPage(Texts, { inputs }).nativeElement;
  return {
    page,
    links: Array.from(page.querySelectorAll('a')),
    message: page.querySelector('p')!,
    frame: page.querySelector('iframe')!,
  };
}

it('shows the tags of a message and links its address without the full stop', () => {
  const { message, links } = show({ message: '<b>x</b> see www.a.ru.\r\nДо встречи' });
  expect(message.innerHTML).toContain('<br>До встречи');
  expect(message.textContent).toBe('<b>x</b> see www.a.ru.До встречи');
  expect(links.map((a) => [a.textContent, a.getAttribute('href')])).toEqual([
    ['www.a.ru', 'http://www.a.ru'],
  ]);
});

it.each([
  ['(https://a.ru/x?a=1&b=2)', 'https://a.ru/x?a=1&b=2', 'https://a.ru/x?a=1&b=2'],
  ['Почта: mailto:a@b.ru, и всё', 'a@b.ru', 'mailto:a@b.ru'],
  ['a.b@c.ru;', 'a.b@c.ru', 'mailto:a.b@c.ru'],
  ['HTTP://A.RU/"onclick="alert(1)', 'HTTP://A.RU/"onclick="alert(1', 'HTTP://A.RU/"onclick="alert(1'],
])('finds the link in %s', (message, caption, address) => {
  const [link, ...more] = show({ message }).links;
  expect([link.textContent, link.getAttribute('href'), more.length]).toEqual([caption, address, 0]);
  expect(link.hasAttribute('onclick')).toBe(false);
});

it('runs nothing of a hostile text', () => {
  const html = `
    <img src="x" onerror="hacked()"><script>hacked()</script><a href="java&#10;script:hacked()">a</a>
    <iframe srcdoc="<script>parent.hacked()</script>"></iframe><b title="<a onmouseover=hacked() x">b</b>
    <svg><a xlink:href="javascript:hacked()"><text>c</text></a></svg>`;
  const { page, frame } = show({ html, frame: 'javascript:hacked()' });
  const attributes = Array.from(page.querySelectorAll('div *')).flatMap((el) => Array.from(el.attributes));
  expect(
    attributes.filter(
      ({ name, value }) => (name !== 'title' && /^on|srcdoc/.test(name)) || /script:/.test(value),
    ),
  ).toEqual([]);
  expect(page.querySelector('div script')).toBeNull();
  expect(frame.getAttribute('src')).toBe('about:blank');
});
