import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { OrgService } from '../../core/organisation';
import { NavigationActionCode as Code } from '../../core/platform';
import { cutText, VarTextPipe } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { MetricaIdDirective } from '../../shell/analytics';
import { SliderComponent } from '../../ui/slider';
import { StyledBlock } from '../block-frame';
import { BlockTapService, INTO_A_GROUP, SHOW_WIDGET } from '../block-taps';
import type { Slide, SliderBlock } from '../data';
import { sliderSettings } from './slider-settings';

const SLIDE_ID_SEPARATOR = '-_-_-';
const DEFAULT_FACTOR = 2;
/** What the content sheet closes with when its action leads away. */
const CLOSES_ALL = 'isActionAndCloseModals';

export interface DrawnSlide extends Slide {
  /** The record as the server sent it. */
  data: Slide;
}

/** Pictures in a row, or products to add to the order: on the main page, in the cart and beside a product. */
@Component({
  selector: 'main-page-block-image-slider',
  imports: [MetricaIdDirective, SliderComponent, VarTextPipe],
  templateUrl: './main-page-block-image-slider-component.html',
  styleUrl: './main-page-block-image-slider-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockImageSliderComponent extends StyledBlock<SliderBlock> {
  readonly isFromCart = input(false);
  readonly isFromItemPage = input(false);
  readonly isFromMainRecommendation = input(false);
  /** Else the prices beside a product are plain text. */
  readonly isForSale = input(true);

  readonly putInCart = output<{ productId?: string; sliderId?: string }>();
  /** A tap on a product beside another one, or in the cart: its own action would lead the guest away. */
  readonly showProduct = output<string>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- "slide" alone reads as a record
  readonly onSlide = output<DrawnSlide | Record<string, never>>();
  readonly closeSliderModal = output<void>();

  private readonly taps = inject(BlockTapService);
  private readonly actions = inject(NavigationActionService);
  private readonly org = inject(OrgService);

  protected readonly settings = computed(() =>
    sliderSettings(this.block(), {
      isFromCart: this.isFromCart(),
      isFromItemPage: this.isFromItemPage(),
      isFromMainRecommendation: this.isFromMainRecommendation(),
    }),
  );
  protected readonly isPlain = computed(() => {
    const { loop, autoplay, hasDots } = this.settings();
    return !loop && !autoplay && !hasDots;
  });
  protected readonly size = computed(() => {
    const { slidesPerView, spaceBetween } = this.settings();
    const { width: ratioWidth = 0, height: ratioHeight = 0 } = this.block().image_param ?? {};
    const width = Math.round(this.innerWidth() / slidesPerView - spaceBetween);
    const factor = ratioHeight ? ratioWidth / ratioHeight : DEFAULT_FACTOR;
    return { width, height: Math.round(width / factor) };
  });
  protected readonly slides = computed(() =>
    (this.block().slider_content ?? []).map((data): DrawnSlide => ({
      ...data,
      data,
      file: this.images.resizeCover({ ...this.size(), url: data.file, coefficient: 2 }),
    })),
  );
  protected readonly hasNames = computed(
    () => this.isFromCart() || this.isFromItemPage() || this.isFromMainRecommendation(),
  );
  protected readonly pictureClass = computed(() => {
    if (this.isFromCart()) return 'from-cart--img';
    if (this.isFromItemPage()) return 'from-item--img';
    if (this.isFromMainRecommendation()) return 'from-main-recommend--img';
    const isNamed = this.block().slider_options?.show_slide_name ?? true;
    return `from-point-list-${isNamed ? 'with' : 'without'}-name`;
  });

  protected isButton({ action_code }: Slide): boolean {
    return !!action_code || this.isFromItemPage();
  }

  protected getImageIdFromSlideData({ action_code, action_params = '' }: Slide): string | null {
    return action_code ? action_code + SLIDE_ID_SEPARATOR + action_params : null;
  }

  protected formatProductName({ name }: Slide): string {
    return cutText(name, this.isFromMainRecommendation() ? 20 : 17);
  }

  /** One listener for the whole row: its pictures lead somewhere at once, and a slide may enter the shop. */
  protected onTap({ target }: Event): void {
    const tapped = target as HTMLElement;
    const slide = this.slides()[Number(tapped.closest<HTMLElement>('.slide-item')?.dataset['index'])];
    if (!slide || !this.isButton(slide)) return;
    if (this.isFromItemPage() || this.isFromCart()) return this.showProduct.emit(slide.action_params ?? '');
    if (tapped.closest('.slider-image-wrapper')) void this.onRootSlideClick(slide);
    this.onSlideClick(slide);
  }

  protected onButtonClick(event: Event, slide: Slide): void {
    event.stopPropagation(); // else it would be a tap on the slide, too
    this.putInCart.emit({ productId: slide.action_params, sliderId: slide.parent_slider_id });
  }

  protected reactOnChange(index: number): void {
    this.onSlide.emit(this.slides()[index] ?? {});
  }

  protected override blockCss(): string {
    const { marginHorizontal: margin = 0, borderWidthHorizontal } = this.style();
    // without borders the next slide comes in from the edge of the screen
    const edge = borderWidthHorizontal ? 0 : margin;
    return `.element .slides-list { ${this.borders()} --edge: ${edge}px; }`;
  }

  /** A product is opened by `onSlideClick` alone. */
  private async onRootSlideClick(slide: Slide): Promise<void> {
    const {
      action_code: action = '',
      action_params: param,
      upper_block_product_showcase_id: showCaseId,
    } = slide;
    if (action === Code.CONTENT_ITEM) {
      if ((await this.taps.openContent(param, { closeAll: true })) === CLOSES_ALL)
        this.closeSliderModal.emit();
    } else if (action === SHOW_WIDGET) {
      await this.taps.follow({ action, param });
    } else if (action !== Code.SHOP_PRODUCT) {
      const { title } = this.block();
      this.actions.doAction({ action, action_param: param || undefined, title, showCaseId });
    }
  }

  private onSlideClick(slide: Slide): void {
    const { action_code: action = '', action_params: param, title } = slide;
    // Dantry's showcases decide the order type, and a recommended product only knows its own.
    const ownShowCaseId = this.org.isDantry ? slide.showcase_id : undefined;
    const showCaseId = slide.upper_block_product_showcase_id ?? ownShowCaseId;
    if (action === Code.SHOP) void this.taps.askShop(action, showCaseId);
    else if (INTO_A_GROUP.includes(action))
      void this.taps.follow({ action, param, title, showCaseId, remembered: INTO_A_GROUP });
  }
}
