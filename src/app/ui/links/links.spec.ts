import { Component, inject, input } from '@angular/core';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { renderPage } from '../../../testing';
import { LinkyHtmlExtPipe, LinkyTextExtPipe, SafePipe } from './index';

@Component({
  selector: 'app-texts',
  imports: [LinkyHtmlExtPipe, LinkyTextExtPipe, SafePipe],
  template: `
    <p [innerHTML]="message() | linkyTextExt"></p>
    <div [innerHTML]="html() | linkyHtmlExt"></div>
    <iframe title="Страница" [src]="frame() | safe"></iframe>
  `,
})
class Texts {
  readonly message = input('');
  readonly html = input('');
  readonly frame = input('');
  readonly platform = inject(PlatformService);
}

let opened: string[];

function show(inputs: { message?: string; html?: string; frame?: string }, isIos = false) {
  opened = [];
  const fixture = renderPage(Texts, {
    inputs,
    providers: [
      { provide: NavService, useValue: { externalUrl: (address: string) => opened.push(address) } },
      { provide: PlatformService, useValue: { isIos } },
    ],
  });
  const page: HTMLElement = fixture.nativeElement;
  document.body.append(page);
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

it('opens links outside the app, whatever the page does with the tap', () => {
  const { page, links } = show({
    message: 'www.a.ru',
    html: `<a class="menu x" href="https://b.ru"><i>Меню</i></a> <a href="#top">Выше</a> <a name="x">Место</a>`,
  });
  page.addEventListener('click', (event) => event.stopPropagation());
  const followed = [links[0], links[1].firstElementChild as HTMLElement, links[2], links[3]].filter(
    (target) => target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true })),
  );
  expect(opened).toEqual(['http://www.a.ru/', 'https://b.ru/']);
  expect(followed).toEqual([]); // the web view itself goes nowhere
});

it('leaves menu and delivery links to the page on iOS', () => {
  const html = ['menu', 'order-delivery', 'other']
    .map((c) => `<a class="${c}" href="https://${c}.ru">.</a>`)
    .join('');
  show({ html }, true).links.forEach((link) => link.click());
  expect(opened).toEqual(['https://other.ru/']);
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
