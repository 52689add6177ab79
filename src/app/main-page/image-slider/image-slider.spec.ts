import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import { DeliveryOverrideService } from '../../order/override';
import { holdClock, renderPage } from '../../../testing';
import type { ServerSliderOptions, SliderBlock } from '../data';
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MainPageBlockImageSliderComponent } from './main-page-block-image-slider-component';
import { ProductSlideTap } from './product-slide-tap';
import { sliderSettings } from './slider-settings';

const onMainPage = { isFromCart: false, isFromItemPage: false, isFromMainRecommendation: false };
const slider = (slider_options: ServerSliderOptions | undefined, slides = 2): SliderBlock => ({
  type: 'slider',
  slider_options,
  slider_content: Array.from({ length: slides }, (_, at) => ({
    name: `Слайд номер ${at}, с длинным именем`,
    file: 'a.png',
  })),
});

it.each<[string, SliderBlock, Partial<typeof onMainPage>, object]>([
  [
    'two and a half slides',
    slider({ slides_per_view: '2', slides_offset: '50' }),
    {},
    { slidesPerView: 2.5 },
  ],
  ['one slide without options', slider(undefined), {}, { slidesPerView: 1, spaceBetween: 0, hasDots: false }],
  ['a moving ring', slider({ autoplay: true, loop: true }), {}, { loop: true, autoplay: { delay: 4000 } }],
  [
    'a lone slide that stands still',
    slider({ autoplay: true, loop: true }, 1),
    {},
    { loop: false, autoplay: false },
  ],
  [
    'a lone slide in the cart, as wide as it',
    slider({ slides_per_view: 3 }, 1),
    { isFromCart: true },
    { slidesPerView: 1 },
  ],
  ['dots', slider({ pager: true }), {}, { hasDots: true }],
  [
    'no dots under recommended products',
    slider({ pager: true }),
    { isFromMainRecommendation: true },
    { hasDots: false },
  ],
])('the server asks for %s', (_, block, place, expected) => {
  expect(sliderSettings(block, { ...onMainPage, ...place })).toMatchObject(expected);
});

it('asks for pictures at the size of their slide, half as high as wide without proportions', () => {
  const providers = [{ provide: PlatformService, useValue: { width: 400 } }];
  const block = {
    ...slider({ slides_per_view: '2', slides_offset: '50', space_between: '10' }),
    style: { marginHorizontal: 10, borderWidthHorizontal: 5 },
  };
  const { nativeElement } = renderPage(MainPageBlockImageSliderComponent, { inputs: { block }, providers });
  const picture: HTMLImageElement = nativeElement.querySelector('img');
  expect([picture.width, picture.height]).toEqual([138, 69]); // 370 / 2.5 - 10
  expect(picture.src).toContain('/276x138/');
});

it('puts a product into the cart by its button, which is no tap on the slide', () => {
  const inCart: unknown[] = [];
  const block = slider({});
  block.slider_content = [
    { name: 'Очень длинное имя товара', action_params: '7', parent_slider_id: 'b', price: 190 },
  ];
  const { nativeElement } = renderPage(MainPageBlockImageSliderComponent, {
    inputs: { block, isFromItemPage: true },
    listen: { putInCart: (product: never) => inCart.push(product) },
    providers: [{ provide: PlatformService, useValue: { width: 400 } }],
  });
  expect(nativeElement.querySelector('.slide-label').textContent).toBe('Очень длинное ...');
  const slideTap = vi.fn();
  nativeElement.addEventListener('click', slideTap);
  nativeElement.querySelector('.add-button').click();
  expect(inCart).toEqual([{ productId: '7', sliderId: 'b' }]);
  expect(slideTap).not.toHaveBeenCalled();
});

describe('the picture of a product', () => {
  const opened: string[] = [];
  let isOpen: boolean;

  async function tap({ isLogged = true, isNeedOverride = false }) {
    const clock = holdClock('2025-12-26T12:00');
    opened.length = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthService, useValue: { isLogged: () => isLogged } },
        { provide: DeliveryOverrideService, useValue: { isNeedOverride } },
        { provide: LibraryFunctionService, useValue: { getProductFromProductId: async () => ({ id: '7' }) } },
        {
          provide: ModalCtrlService,
          useValue: {
            getIsOpenStatus: () => isOpen,
            openModal: async (name: string) => void opened.push(name),
          },
        },
      ],
    });
    void TestBed.inject(ProductSlideTap).open('7', false, TestBed.inject(DestroyRef));
    await clock.pass(100);
    return opened;
  }

  it.each([
    ['opens it where nothing else has', {}, false, ['ShopProductViewModal']],
    ['leaves it to what is open already', {}, true, []],
    ['leaves it to the brand whose showcases decide', { isNeedOverride: true }, false, []],
    ['leaves it, for a guest, to the way that asks for a login later', { isLogged: false }, false, []],
  ])('%s', async (_, guest, isAnyOpen, expected) => {
    isOpen = isAnyOpen;
    expect(await tap(guest)).toEqual(expected);
  });
});
