import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  linkedSignal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { delay, first } from 'rxjs';
import { INTO_THE_SHOP, NavigationActionCode as Code } from '../../core/platform';
import { WidgetPopups } from '../../core/widget-popups';
import { MetricaIdDirective } from '../../shell/analytics';
import { StyledBlock } from '../block-frame';
import { BlockTapService, SHOW_WIDGET } from '../block-taps';
import { type ImageWithButtonsBlock, MainPageStateService, type PictureButton } from '../data';

/** The widget has covered the page by then. */
const HIDE_AFTER_MS = 750;

/** A picture that does something when tapped, with up to five buttons over it. */
@Component({
  selector: 'main-page-block-image-with-buttons',
  imports: [MetricaIdDirective, NgTemplateOutlet],
  templateUrl: './main-page-block-image-with-buttons-component.html',
  styleUrl: './main-page-block-image-with-buttons-component.css',
  host: { '[style.display]': 'displayWidgetBlock()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockImageWithButtonsComponent extends StyledBlock<ImageWithButtonsBlock> {
  private readonly taps = inject(BlockTapService);
  private readonly popups = inject(WidgetPopups);
  private readonly destroyRef = inject(DestroyRef);

  /** "none" once the block has made room for its widget, until the page comes anew. */
  protected readonly displayWidgetBlock = linkedSignal<unknown, string | null>({
    source: toSignal(inject(MainPageStateService).data$),
    computation: () => null,
  });
  protected readonly buttons = computed(() =>
    Object.entries(this.block())
      .filter(([field, value]) => field.includes('button') && !!value?.title)
      .map(([className, button]) => ({ className, ...(button as PictureButton) })),
  );
  /** Follows from the picture's proportions, where the server sends them. */
  private readonly heightByPicture = computed(() => {
    const { width = 0, height = 0 } = this.block().image_param ?? {};
    return width > 0 && height > 0 ? Math.round((this.innerWidth() * height) / width) : undefined;
  });
  protected readonly height = computed(() => {
    const { height = 0, borderWidthVertical = 0 } = this.style();
    return this.heightByPicture() ?? height - 2 * borderWidthVertical;
  });
  protected readonly picture = computed(() => {
    const request = { width: this.innerWidth(), url: this.block().image, coefficient: 2 };
    return this.heightByPicture()
      ? this.images.resizeCoverW(request)
      : this.images.resizeCover({ ...request, height: this.height() });
  });

  protected async openPicture(): Promise<void> {
    const { action, action_param, title, product_showcase_id: showCaseId } = this.block();
    if (!action) return;
    const param = action === Code.SHOP ? showCaseId : action_param;
    const isOpen = await this.taps.follow({ action, param, title, showCaseId, remembered: INTO_THE_SHOP });
    if (!isOpen || action !== SHOW_WIDGET) return;
    this.popups.opened$
      .pipe(
        first((hash) => hash === param),
        delay(HIDE_AFTER_MS),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.displayWidgetBlock.set('none'));
  }

  protected openButton(button: PictureButton): void {
    const { action = '', action_param, title, product_showcase_id: showCaseId } = button;
    const param = action === Code.SHOP ? showCaseId : action_param;
    const tap = { action, param, title, showCaseId, remembered: INTO_THE_SHOP, isContentPage: true };
    void this.taps.follow(tap);
  }

  protected override blockCss(): string {
    const { buttonOuterSpacing: outer = 0, buttonInnerSpacing: inner = 0, buttonHeight = 0 } = this.style();
    const { buttonBackgroundColor, buttonTextColor, buttonOpacity = 1 } = this.style();
    const row = outer + buttonHeight + inner;
    const lower = this.block().button0 ? row : outer;
    const upper = this.block().button0 ? 2 * row : row;
    const left = `left: ${outer}px; right: 50%; margin-right: ${inner / 2}px;`;
    const right = `left: 50%; right: ${outer}px; margin-left: ${inner / 2}px;`;
    return `
      .element .block { ${this.borders(true)} }
      .element .over-picture {
        height: ${buttonHeight}px;
        opacity: ${buttonOpacity};
        ${buttonBackgroundColor ? `background: ${buttonBackgroundColor};` : ''}
        ${buttonTextColor ? `color: ${buttonTextColor};` : ''}
      }
      .element .button1 { ${left} bottom: ${upper}px; }
      .element .button2 { ${right} bottom: ${upper}px; }
      .element .button3 { ${left} bottom: ${lower}px; }
      .element .button4 { ${right} bottom: ${lower}px; }
      .element .button0 { left: ${outer}px; right: ${outer}px; bottom: ${outer}px; }`;
  }
}
