import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import type Swiper from 'swiper';
import type { SwiperOptions } from 'swiper/types';

/**
 * Slides that a finger moves: put elements of class "swiper-slide" between the tags. What moves them is fetched once
 * they show. It moves the elements themselves, so a changed list needs a new slider.
 */
@Component({
  selector: 'app-slider',
  template: `
    <div class="swiper-wrapper slides"><ng-content /></div>
    @if (!plain()) {
      <div class="swiper-pagination" [hidden]="!dots() || count() < 2"></div>
    }
  `,
  styleUrl: './slider-component.css',
  host: {
    class: 'swiper',
    '[class.plain]': 'plain()',
    '[class.free]': '!!options().freeMode',
    '[style.--slide-width]': 'slideWidth()',
    '[style.--slide-gap.px]': 'gap()',
  },
  encapsulation: ViewEncapsulation.None, // the slides come from outside
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SliderComponent {
  readonly count = input.required<number>();
  /** Read once, when the slider starts. */
  readonly options = input<SwiperOptions>({});
  readonly dots = input(true);
  /** The browser itself scrolls the slides: for a row without dots that neither loops nor moves by itself. */
  readonly plain = input(false, { transform: booleanAttribute });
  /** The slide that has come into its place, counted from 0. */
  readonly active = output<number>();

  /** Nothing until the slider has started, or in a plain row. */
  swiper?: Swiper;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private lastActive = 0;
  protected readonly gap = computed(() => Number(this.options().spaceBetween ?? 0));
  /** As the slides will stand, so that nothing jumps when they can be moved. */
  protected readonly slideWidth = computed(() => {
    const { slidesPerView = 1 } = this.options();
    return slidesPerView === 'auto'
      ? 'auto'
      : `calc((100% + ${this.gap()}px) / ${slidesPerView} - ${this.gap()}px)`;
  });

  constructor() {
    afterNextRender(() => (this.plain() ? this.followScrolling() : void this.start()));
  }

  /** No listener of the template: each step of a scroll would check the screen for changes. */
  private followScrolling(): void {
    const follow = () => {
      const slide = this.host.querySelector('.swiper-slide')!;
      const active = Math.round(this.host.scrollLeft / (slide.clientWidth + this.gap()));
      if (active !== this.lastActive) this.active.emit((this.lastActive = active));
    };
    this.host.addEventListener('scroll', follow, { passive: true });
    // By itself the browser leaves a focused slide where it is, as long as an edge of it shows.
    this.host.addEventListener('keyup', ({ key, target }) => {
      const slide = key === 'Tab' ? (target as Element).closest('.swiper-slide') : null;
      slide?.scrollIntoView({ block: 'nearest', inline: 'start' });
    });
    if (matchMedia('(any-pointer: fine)').matches)
      import('./drag-by-mouse').then((m) => m.dragByMouse(this.host), console.warn);
  }

  private async start(): Promise<void> {
    const { startSwiper } = await import('./start-swiper');
    if (this.destroyRef.destroyed) return;
    const swiper = startSwiper(this.host, this.count(), this.options());
    swiper.on('slideChange', ({ realIndex }) => this.active.emit(realIndex));
    this.destroyRef.onDestroy(() => swiper.destroy());
    this.swiper = swiper;
  }
}
