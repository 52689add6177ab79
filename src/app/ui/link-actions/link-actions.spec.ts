import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { GeolocationService } from '../../core/geolocation';
import { ModalCtrlService } from '../../core/modals';
import { NavService, TextLinksService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import type { ContentItem } from '../../core/server';
import { NavigationActionService } from '../../shell/actions';
import { CustomContentService, LinkActionsService, type OrderBrand } from './index';

const ITEM: ContentItem = {
  id: '1',
  physical_sale_point: { organization_brand_ids: '{B1}', address_coord: '[37.61,55.75]' },
};
const POINT = { latitude: 55.75, longitude: 37.61 };

/** What the taps have set off, in order. */
let done: string[];

function use(position: Promise<object> = Promise.resolve({ coords: { latitude: 1, longitude: 2 } })) {
  done = [];
  const note = (name: string) => (first?: unknown, second?: unknown) =>
    void done.push([name, first, second].filter((part) => typeof part === 'string').join(' '));
  TestBed.configureTestingModule({
    providers: [
      {
        provide: NavigationActionService,
        useValue: {
          doAction: (a: { action: string; action_param?: string }) => note(a.action)(a.action_param),
        },
      },
      { provide: ModalCtrlService, useValue: { closeModal: note('close'), openModal: note('open') } },
      {
        provide: NavService,
        useValue: { main: note('main'), externalUrl: note('link') },
      },
      { provide: AlertService, useValue: { alert: note('alert') } },
      { provide: GeolocationService, useValue: { requestPosition: () => position } },
      { provide: PlatformService, useValue: { isAndroid: true, width: 375 } },
    ],
  });
  const order = (brandId: string, isTaken = true): OrderBrand => ({
    brandId,
    take: async (id) => (note('brand')(id), isTaken),
  });
  return { links: TestBed.inject(LinkActionsService), order };
}

/** A tap on the innermost element of a text. */
function tap(html: string): Event {
  const text = document.createElement('div');
  text.innerHTML = html;
  let target: Element = text;
  while (target.firstElementChild) target = target.firstElementChild;
  const event = new Event('click');
  Object.defineProperty(event, 'target', { value: target });
  return event;
}

describe('a tap in a text of the brand', () => {
  it.each([
    ['<a class="order-delivery booking">', ['brand B1', 'shop']],
    ['<a class="order-delivery"><b class="big">', ['brand B1', 'shop']],
    ['<div class="menu /m"><a class="booking"><img>', ['signup ']],
    ['<a class="link menu https://a.ru">', ['url_internal https://a.ru']],
    ['<a class="booking menu /m">', ['signup ', 'url_internal /m']],
    ['<a class="route close-window">', ['link geo:55.75,37.61', 'main']],
    ['<a class="telephone" href="tel:+7">', ['link tel:+7']],
    ['<a class="other">', []],
  ])('%s on a content page does %o', async (html, expected) => {
    const { links, order } = use();
    await links.onContentPage(tap(html), ITEM, order('B2'));
    expect(done).toEqual(expected);
  });

  it.each([
    ['<a class="order-delivery"><b class="big">', 'B2', ['brand B1', 'close isActionAndCloseModals', 'shop']],
    ['<a class="booking"><b><img>', 'B2', ['signup ']],
    ['<a class="close-window">', 'B2', ['close']],
    ['<a class="telephone" href="tel:+7">', 'B2', []],
  ])('%s in a content modal, with an order of %s, does %o', async (html, brand, expected) => {
    const { links, order } = use();
    await links.onContentModal(tap(html), ITEM, order(brand));
    expect(done).toEqual(expected);
  });

  it.each([
    ['<a class="menu route /m"><b>', ['url_internal /m', 'link geo:55.75,37.61']],
    ['<a class="order-delivery"><b>', ['brand B1', 'close', 'shop']],
  ])('%s at a sale point does %o', async (html, expected) => {
    const { links, order } = use();
    await links.onSalePoint(tap(html), POINT, '{B1}', order('B2'));
    expect(done).toEqual(expected);
  });

  it.each([
    ['B2', ['brand B2']],
    ['B3', ['brand B1']],
  ])('takes one of several brands, for an order of %s: %o', async (brand, expected) => {
    const { links, order } = use();
    const item = { id: '1', physical_sale_point: { organization_brand_ids: '{B1,B2}' } };
    await links.onContentModal(tap('<a class="order-delivery">'), item, order(brand));
    expect(done.slice(0, -2)).toEqual(expected);
  });

  it('leaves the guest where they are when they keep their cart', async () => {
    const { links, order } = use();
    const link = () => tap('<a class="order-delivery">');
    await links.onContentPage(link(), ITEM, order('B2', false));
    await links.onContentModal(link(), ITEM, order('B2', false));
    await links.onSalePoint(link(), POINT, '{B1}', order('B2', false));
    expect(done).toEqual(['brand B1', 'brand B1', 'brand B1']);
  });

  it('calls once from a link, which its text opens by itself', async () => {
    const { links, order } = use();
    TestBed.inject(TextLinksService);
    document.body.innerHTML = '<a class="telephone" href="tel:+7">';
    const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
    document.querySelector('a')!.dispatchEvent(tap);
    await links.onContentPage(tap, ITEM, order(''));
    expect(done).toEqual(['link tel:+7']);
  });

  it('runs one action of the brand rellisk', async () => {
    await use().links.onRelliskContent(tap('<a class="earn-bonuses telephone">'));
    expect(done).toEqual(['social_earn_bonus']);
  });

  it('orders a taxi from the user to the place, or says which of them is not known', async () => {
    const taxi = '<a class="yandex-taxi">';
    const { links, order } = use();
    await Promise.all([1, 2].map(() => links.onContentPage(tap(taxi), ITEM, order('')))); // a double tap
    expect(done[0]).toMatch(
      /^url_external https:.*\/route\?start-lat=1&start-lon=2&end-lat=55\.75&end-lon=37\.61&level=50&/,
    );
    await links.onContentPage(
      tap(taxi),
      { id: '2', physical_sale_point: { address_coord: '[]' } },
      order(''),
    );
    expect(done[1]).toBe('alert Ошибка Не удалось получить координаты точки назначения');

    TestBed.resetTestingModule();
    const refused = use(Promise.reject(new Error('refused')));
    await refused.links.onSalePoint(tap(taxi), POINT, '', refused.order(''));
    expect(done).toEqual(['alert Ошибка Не удалось определить Ваше местоположение']);
  });
});

it('makes pictures and video as wide as the screen, square without a ratio', () => {
  use();
  const content = TestBed.inject(CustomContentService);
  const video_url = '<iframe width="560" height="315" data-x="1">';
  expect(content.getVideoUrl({ video_url, image_ratio: 2 })).toBe(
    '<iframe width="375" height="188" data-x="1">',
  );
  expect(content.getVideoUrl({})).toBeNull();
  expect(content.getVideoUrl({ video_url: 'https://film.example/watch?v=1' })).toBeNull();
  expect(content.getImages({ images: ['https://a.ru/1.png'], image_ratio: 0 })[0]).toContain(
    '/750x750/https://a.ru/1.png',
  );
  expect(content.getImages({})).toEqual([]);
});
