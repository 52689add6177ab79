import type { Type } from '@angular/core';
import { Subject } from 'rxjs';
import { BRANDS } from '../../../deployment/brands';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import { DeliveryOverrideService } from '../../order/override';
import { CartStateService, CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { OrderTypeStateService } from '../../order/type-and-place';
import { NavigationActionService } from '../../shell/actions';
import { MetricaService } from '../../shell/analytics';
import { WidgetService } from '../../shell/widgets';
import { renderPage } from '../../../testing';
import {
  type ImageWithButtonsBlock,
  type MainPageBlock,
  MainPageStateService,
  type PictureButton,
} from '../data';
import { MainPageBlockImageSliderComponent } from '../image-slider';
import { MainPageBlockImageWithButtonsComponent } from '../image-with-buttons';
import { MainPageBlockTextComponent } from '../text';
import { MainPageBlockWithButtonsComponent } from '../with-buttons';

/** What happened, in order: "sheet 5", "widget w", "remember shop_group s1", then an action as it was passed on. */
let happened: unknown[];
let mayGoOn: boolean;
const findDeliveryType = vi.fn(async (_showCaseId: string, _action: string) => mayGoOn);
let host: HTMLElement;
const pages = new Subject();

async function tap(component: Type<unknown>, block: MainPageBlock, selector: string): Promise<unknown[]> {
  const note = (name: string) => (value: unknown) => void happened.push(`${name} ${value}`);
  const remembered = { showCase: '' };
  const fixture = renderPage(component, {
    inputs: { block },
    providers: [
      { provide: PlatformService, useValue: { width: 400 } },
      { provide: MetricaService, useValue: { event: note('report') } },
      { provide: WidgetService, useValue: { show: note('widget') } },
      { provide: AuthService, useValue: { isLogged: () => true } },
      { provide: LibraryFunctionService, useValue: { getProductFromProductId: async () => undefined } },
      { provide: MainPageStateService, useValue: { data$: pages } },
      { provide: OrderService, useValue: {} },
      { provide: CartStore, useValue: {} },
      { provide: OrderTypeStateService, useValue: {} },
      { provide: DeliveryOverrideService, useValue: { findDeliveryType } },
      {
        provide: CartStateService,
        useValue: {
          setShowCaseIdFromBtn: (id: string) => (remembered.showCase = id),
          setActionFromBtn: (code: string) => happened.push(`remember ${code} ${remembered.showCase}`),
        },
      },
      {
        provide: NavService,
        useValue: {
          openModal: async (_: string, _options: object, { itemId }: { itemId: string }) =>
            note('sheet')(itemId),
        },
      },
      { provide: NavigationActionService, useValue: { doAction: (action: object) => happened.push(action) } },
    ],
  });
  host = fixture.nativeElement;
  (host.shadowRoot ?? host).querySelector<HTMLElement>(selector)!.click();
  await vi.dynamicImportSettled();
  await new Promise((resolve) => setTimeout(resolve));
  return happened.filter((what) => !String(what).startsWith('report'));
}

beforeEach(() => {
  happened = [];
  mayGoOn = true;
  findDeliveryType.mockClear();
});

describe('a tap on a picture with buttons', () => {
  const into = (action: string): PictureButton => ({
    action,
    action_param: '5',
    title: 'Т',
    product_showcase_id: 's1',
  });
  const picture = (action: string): ImageWithButtonsBlock => ({
    type: 'image_with_buttons',
    ...into(action),
  });
  const button = (action: string): ImageWithButtonsBlock => ({
    ...picture('catalog'),
    button3: into(action),
  });

  it.each<[string, MainPageBlock, string, unknown[]]>([
    ['content', picture('content_item'), '.picture', ['sheet 5']],
    ['a widget', picture('wexor_widget'), '.picture', ['widget 5']],
    [
      'the shop',
      picture('shop'),
      '.picture',
      ['remember shop s1', { action: 'shop', action_param: 's1', title: 'Т', showCaseId: 's1' }],
    ],
    [
      'a group',
      picture('shop_group'),
      '.picture',
      ['remember shop_group s1', { action: 'shop_group', action_param: '5', title: 'Т', showCaseId: 's1' }],
    ],
    [
      'a page',
      picture('promocode'),
      '.picture',
      [{ action: 'promocode', action_param: '5', title: 'Т', showCaseId: 's1' }],
    ],
    [
      'content, by a button',
      button('content_item'),
      '.button3',
      [{ action: 'content_item', action_param: '5', title: 'Т', showCaseId: 's1' }],
    ],
    ['a widget, by a button', button('wexor_widget'), '.button3', ['widget 5']],
    [
      'the shop, by a button',
      button('shop'),
      '.button3',
      ['remember shop s1', { action: 'shop', action_param: 's1', title: 'Т', showCaseId: 's1' }],
    ],
  ])('leads to %s', async (_, block, selector, expected) => {
    expect(await tap(MainPageBlockImageWithButtonsComponent, block, selector)).toEqual(expected);
  });

  it('takes the picture away after its widget has opened, until the page comes anew', async () => {
    await tap(MainPageBlockImageWithButtonsComponent, picture('wexor_widget'), '.picture');
    const open = (detail: string) => window.dispatchEvent(new CustomEvent('ecom-popup-opens', { detail }));
    open('another');
    await new Promise((resolve) => setTimeout(resolve, 800));
    expect(host.style.display).toBe('');
    open('5');
    await vi.waitFor(() => expect(host.style.display).toBe('none'));
    pages.next({});
    await vi.waitFor(() => expect(host.style.display).toBe(''));
    window.dispatchEvent(new Event('ecom-popup-closes')); // what listens to the window outlives its test
  });

  it('ends when the guest turns back at a question of the shop; an outside address needs none', async () => {
    mayGoOn = false;
    expect(await tap(MainPageBlockImageWithButtonsComponent, button('shop_group'), '.button3')).toEqual([]);
  });

  it('opens an outside address at once', async () => {
    mayGoOn = false;
    const opened = await tap(MainPageBlockImageWithButtonsComponent, button('url_external'), '.button3');
    expect(opened).toMatchObject([{ action: 'url_external', action_param: '5' }]);
  });
});

it.each<[string, unknown[]]>([
  ['content_item', ['sheet 5']],
  ['wexor_widget', ['widget 5']],
  ['shop_group', [{ action: 'shop_group', action_param: '5' }]],
])('a tap on a text follows its action "%s"', async (action_code, expected) => {
  const text_content = {
    text: '<b>Т</b>',
    action_code,
    action_params: '5',
    upper_block_product_showcase_id: 's1',
  };
  expect(await tap(MainPageBlockTextComponent, { type: 'text', text_content }, '.text')).toEqual(expected);
});

it.each<[string, unknown[]]>([
  ['content_item', ['sheet 5']],
  ['wexor_widget', ['widget 5']],
  ['shop', [{ action: 'shop', action_param: '5', title: 'Т', showCaseId: 's1' }]],
  [
    'shop_product',
    ['remember shop_product s1', { action: 'shop_product', action_param: '5', title: 'Т', showCaseId: 's1' }],
  ],
])('a tap on a picture button follows its action "%s"', async (action_code, expected) => {
  const block_content = [{ action_code, action_params: '5', upper_block_product_showcase_id: 's1' }];
  const block: MainPageBlock = { type: 'block_with_buttons', title: 'Т', block_content };
  expect(await tap(MainPageBlockWithButtonsComponent, block, 'button')).toEqual(expected);
});

describe('a tap on a slide', () => {
  const slider = (action_code: string): MainPageBlock => ({
    type: 'slider',
    title: 'Блок',
    slider_content: [
      { action_code, action_params: '5', title: 'Слайд', upper_block_product_showcase_id: 's1' },
    ],
  });
  const byBlock = (action: string) => ({ action, action_param: '5', title: 'Блок', showCaseId: 's1' });
  const bySlide = (action: string) => ({ action, action_param: '5', title: 'Слайд', showCaseId: 's1' });

  it.each<[string, string, unknown[]]>([
    ['url_external', '.slider-image-wrapper', [byBlock('url_external')]],
    ['url_external', '.slide-item', []],
    ['content_item', '.slider-image-wrapper', ['sheet 5']],
    ['wexor_widget', '.slider-image-wrapper', ['widget 5']],
    [
      'shop_group',
      '.slider-image-wrapper',
      [byBlock('shop_group'), 'remember shop_group s1', bySlide('shop_group')],
    ],
    ['shop_product', '.slider-image-wrapper', ['remember shop_product s1', bySlide('shop_product')]],
    ['shop_product', '.slide-item', ['remember shop_product s1', bySlide('shop_product')]],
  ])('follows "%s" from %s', async (action, selector, expected) => {
    expect(await tap(MainPageBlockImageSliderComponent, slider(action), selector)).toEqual(expected);
  });

  it('lets the showcase decide the order type on the way into the whole shop, too', async () => {
    const done = await tap(MainPageBlockImageSliderComponent, slider('shop'), '.slider-image-wrapper');
    expect(done).toEqual([byBlock('shop')]);
    expect(findDeliveryType.mock.calls.map((call) => call.slice(0, 2))).toEqual([['s1', 'shop']]);
  });

  it.each([
    ['another brand', '', ''],
    ['dantry, where showcases decide the order type,', BRANDS.dantry, 's2'],
  ])(
    'asks the shop of %s about a recommended product by the right showcase',
    async (_, organisation, showCase) => {
      Object.assign(window, { ORGANIZATION_ID: organisation });
      const slider_content = [{ action_code: 'shop_product', action_params: '5', showcase_id: 's2' }];
      await tap(MainPageBlockImageSliderComponent, { type: 'slider', slider_content }, '.slide-item');
      Object.assign(window, { ORGANIZATION_ID: undefined });
      expect(findDeliveryType.mock.lastCall![0]).toBe(showCase);
    },
  );
});
