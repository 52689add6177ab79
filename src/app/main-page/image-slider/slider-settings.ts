import type { SwiperOptions } from 'swiper/types';
import type { ServerSliderOptions, SliderBlock } from '../data';

export interface SliderPlace {
  isFromCart: boolean;
  isFromItemPage: boolean;
  isFromMainRecommendation: boolean;
}

export interface SliderSettings extends SwiperOptions {
  slidesPerView: number;
  spaceBetween: number;
  hasDots: boolean;
}

const AUTOPLAY_DELAY_MS = 4000;

/** How the row behaves, from what the server says of it and where it stands. */
export function sliderSettings(block: SliderBlock, place: SliderPlace): SliderSettings {
  const defaults: SliderSettings = { speed: 400, slidesPerView: 1, spaceBetween: 0, hasDots: false };
  const server = block.slider_options;
  if (!server) return defaults;
  const isSingle = block.slider_content?.length === 1;
  const standsAlone = isSingle && (place.isFromCart || place.isFromItemPage);
  const perView = standsAlone ? 1 : whole(server.slides_per_view, 1);
  return {
    ...defaults,
    slidesPerView: perView + Number(server.slides_offset || 0) / 100,
    spaceBetween: whole(server.space_between, 0),
    freeMode: server.free_mode ? { enabled: true, momentumRatio: 0 } : false,
    loop: !!server.loop && !isSingle,
    autoplay: !!server.autoplay && !isSingle && { delay: AUTOPLAY_DELAY_MS, disableOnInteraction: true },
    pagination: server.pagination ?? undefined,
    hasDots: !!server.pagination || hasPager(server, place),
  };
}

function hasPager({ pager }: ServerSliderOptions, place: SliderPlace): boolean {
  return !!pager && !place.isFromCart && !place.isFromMainRecommendation;
}

function whole(value: number | string | undefined, missing: number): number {
  const number = parseInt(String(value), 10);
  return Number.isNaN(number) ? missing : number;
}
