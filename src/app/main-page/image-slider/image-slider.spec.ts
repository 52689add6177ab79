import { PlatformService } from '../../core/platform';
import { renderPage } from '../../../testing';
import type { ServerSliderOptions, SliderBlock } from '../data';
import { MainPageBlockImageSliderComponent } from './main-page-block-image-slider-component';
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
