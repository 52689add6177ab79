import { TestBed } from '@angular/core/testing';
import { PlatformService } from '../platform/platform-service';
import { NavService } from './nav-service';
import { TextLinksService } from './text-links-service';

/** Taps the innermost element of each link. Gives what opened outside the app, and what the page followed itself. */
function tapLinks(html: string, isIos = false): [opened: string[], followed: string[]] {
  const opened: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      {
        provide: NavService,
        useValue: {
          externalUrl: (address: string) => opened.push(address),
          pageOfText: (path: string) => opened.push(`page ${path}`),
        },
      },
      { provide: PlatformService, useValue: { isIos } },
    ],
  });
  TestBed.inject(TextLinksService);
  const text = document.body.appendChild(document.createElement('div'));
  text.addEventListener('click', (event) => event.stopPropagation());
  const scope = text.attachShadow({ mode: 'open' });
  scope.innerHTML = html;
  const followed: string[] = [];
  scope.addEventListener('click', (event) => {
    if (!event.defaultPrevented) followed.push((event.target as Element).textContent ?? '');
    event.preventDefault();
  });
  for (const link of scope.querySelectorAll<HTMLElement>('a, area'))
    (link.firstElementChild ?? link).dispatchEvent(
      new MouseEvent('click', { bubbles: true, cancelable: true, composed: true }),
    );
  text.remove();
  return [opened, followed];
}

it('opens links outside the app, wherever they stand and whatever the page does with the tap', () => {
  const html = `<a class="menu x" href="https://b.ru"><i>Меню</i></a> <a href="#top">Выше</a> <a name="x">Место</a>
    <map><area href="https://c.ru"></map> <a href="#/promocode">Промокод</a>
    <svg><a href="https://d.ru"><path /></a></svg> <a href="vk.com/cafe">ВК</a>`;
  expect(tapLinks(html)).toEqual([
    ['https://b.ru/', 'https://c.ru/', 'page /promocode', 'https://d.ru', 'https://vk.com/cafe'],
    ['Место'],
  ]);
});

it('brings the place that a link names into sight', async () => {
  const shown: (string | null)[] = [];
  Element.prototype.scrollIntoView = function (this: Element) {
    shown.push(this.textContent);
  };
  tapLinks(
    '<a href="#a">1</a><a href="#б">2</a><a href="#">3</a><h2 id="a">Первое</h2><a name="б">Второе</a>',
  );
  await vi.waitFor(() => expect(shown).toEqual(['Первое', 'Второе']));
});

it('leaves menu and delivery links to the page on iOS', () => {
  const html = ['menu', 'order-delivery', 'other'].map((c) => `<a class="${c}" href="https://${c}.ru">.</a>`);
  expect(tapLinks(html.join(''), true)).toEqual([['https://other.ru/'], []]);
});
