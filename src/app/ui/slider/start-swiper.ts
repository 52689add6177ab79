import Swiper from 'swiper';
import { A11y, Autoplay, FreeMode, Keyboard, Pagination } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';

export function startSwiper(element: HTMLElement, count: number, options: SwiperOptions): Swiper {
  const { loop, slidesPerView = 1, autoplay, pagination } = options;
  return new Swiper(element, {
    modules: [A11y, Autoplay, FreeMode, Keyboard, Pagination],
    keyboard: true,
    a11y: {
      paginationBulletMessage: 'Показать слайд {{index}}',
      slideLabelMessage: '{{index}} из {{slidesLength}}',
    },
    ...options,
    pagination: {
      el: element.querySelector<HTMLElement>('.swiper-pagination'),
      clickable: true,
      ...(typeof pagination === 'object' ? pagination : {}),
    },
    // with fewer slides it would run out of them on the way round
    loop: !!loop && count > Math.ceil(Number(slidesPerView)),
    autoplay: matchMedia('(prefers-reduced-motion: reduce)').matches ? false : autoplay,
  });
}
