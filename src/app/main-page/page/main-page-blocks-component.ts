import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { LateBlockComponent } from '../../core/areas';
import { FIRST_SCREEN } from '../../shell/start';
import { MainPageBlockCardComponent } from '../balance-card/main-page-block-card-component';
import type { MainPageData, SliderBlock } from '../data';
import { MainPageBlockFillProfileComponent } from '../fill-profile';
import { MainPageBlockImageSliderComponent } from '../image-slider';
import { MainPageBlockImageWithButtonsComponent } from '../image-with-buttons';
import { MainPageBlockShtampsComponent } from '../stamps';
import { MainPageBlockWidgetComponent } from '../widget';
import { MainPageBlockWithButtonsComponent } from '../with-buttons';

/** The balance card and two more fill most screens. */
const AT_FIRST = 3;
const BETWEEN_BLOCKS_MS = 50;

/** The page's blocks in the server's order, under the balance card. */
@Component({
  selector: 'main-page-blocks',
  imports: [
    LateBlockComponent,
    MainPageBlockCardComponent,
    MainPageBlockFillProfileComponent,
    MainPageBlockImageSliderComponent,
    MainPageBlockImageWithButtonsComponent,
    MainPageBlockShtampsComponent,
    MainPageBlockWidgetComponent,
    MainPageBlockWithButtonsComponent,
  ],
  templateUrl: './main-page-blocks-component.html',
  styles: `
    :host {
      display: grid; /* the margins of neighbours add up */
      grid-template-columns: minmax(0, 1fr);
      position: relative;
    }
    /* in sight as a whole where another block would show */
    .end {
      position: absolute;
      top: 100%;
      height: 32px; /* no more than the air below the page */
      width: 1px;
      visibility: hidden;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlocksComponent {
  readonly data = input.required<MainPageData>();
  /** What cleans its HTML is heavy, and most main pages have no such block. */
  protected readonly textBlock = () => import('../text').then((m) => m.MainPageBlockTextComponent);

  protected readonly balanceBlock = computed(() => this.data().blocks.find((b) => b.type === 'balance'));
  private readonly blocks = computed(() => this.data().blocks);
  protected readonly atFirst = AT_FIRST;
  private readonly drawnCount = signal(AT_FIRST);
  protected readonly drawnBlocks = computed(() => this.blocks().slice(0, this.drawnCount()));

  protected readonly asksForProfile = computed(() => {
    const { isLoggedIn, profile_filled, fill_profile_message } = this.data();
    return isLoggedIn && profile_filled === false && !!fill_profile_message;
  });
  protected readonly isShowShtampsOnMain = computed(() => {
    const promotions = this.blocks().flatMap((block) => (block.type === 'shtamps' ? block.data : []));
    return this.data().isLoggedIn && !promotions.some((promotion) => promotion.hide_block_on_main);
  });

  private readonly end = viewChild.required<ElementRef<HTMLElement>>('end');

  /** Further blocks follow one by one: at once where there is room, else when the first screen has come to rest. */
  constructor() {
    const isAtRest = signal(false);
    void inject(FIRST_SCREEN).then(() => isAtRest.set(true));
    const hasRoom = signal(false);
    const observer = new IntersectionObserver((changes) => hasRoom.set(!!changes.at(-1)?.isIntersecting), {
      threshold: 1,
    });
    afterNextRender(() => observer.observe(this.end().nativeElement));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    effect((onCleanup) => {
      if (!(isAtRest() || hasRoom())) return;
      if (this.drawnCount() >= this.blocks().length) {
        this.drawnCount.set(Infinity); // a block that comes later takes away none
        return;
      }
      const timer = setTimeout(() => this.drawnCount.update((count) => count + 1), BETWEEN_BLOCKS_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected checkSliderShowMode({ slider_options }: SliderBlock): boolean {
    return ['all', 'main'].includes(slider_options?.show_slider_mode ?? '');
  }
}
