import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MetricaIdDirective } from '../../shell/analytics';
import { StyledBlock } from '../block-frame';
import { BlockTapService, INTO_A_GROUP } from '../block-taps';
import type { BlockButton, BlockWithButtons } from '../data';

/** A row of pictures, each of which does something when tapped. */
@Component({
  selector: 'main-page-block-with-buttons',
  imports: [MetricaIdDirective],
  template: `
    <div class="buttons">
      @for (button of buttons(); track $index) {
        <button
          type="button"
          data-location="mainpage"
          [attr.data-action]="button.data.action_code"
          [attr.aria-label]="'Кнопка ' + ($index + 1)"
          [appMetricaId]="button.data.element_code"
          (click)="onClickButton(button.data)"
        >
          @if (button.file; as address) {
            <img alt="" [src]="address" [width]="size().width" [height]="size().height" />
          }
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .buttons {
      display: flex;
      position: relative;
      overflow: hidden;
    }
    button {
      flex: none;
      width: calc(100% / var(--per-view));
      transition: transform var(--fast) var(--ease);
    }
    button:active {
      transform: scale(0.96);
    }
    img {
      width: 100%;
      height: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockWithButtonsComponent extends StyledBlock<BlockWithButtons> {
  private readonly taps = inject(BlockTapService);

  private readonly content = computed(() => this.block().block_content ?? []);
  /** Without options for a row, only the first button shows. */
  private readonly perView = computed(() => (this.block().block_options ? this.content().length : 1));
  protected readonly size = computed(() => {
    const { width: ratioWidth, height: ratioHeight } = this.block().image_param ?? { width: 2, height: 1 };
    const factor = ratioHeight ? ratioWidth / ratioHeight : 2;
    const width = Math.round(this.innerWidth() / this.perView());
    return { width, height: Math.round(width / factor) };
  });
  protected readonly buttons = computed(() =>
    this.content()
      .slice(0, this.perView())
      .map((data) => ({
        data,
        file: this.images.resizeCover({ ...this.size(), url: data.file, coefficient: 2 }),
      })),
  );

  protected onClickButton(button: BlockButton): void {
    const { action_code: action, action_params: param, upper_block_product_showcase_id: showCaseId } = button;
    const { title } = this.block();
    void this.taps.follow({ action, param, title, showCaseId, remembered: INTO_A_GROUP });
  }

  protected override blockCss(): string {
    const { borderWidthVertical = 0 } = this.style();
    return `.element .buttons {
      --per-view: ${this.perView()};
      padding: ${borderWidthVertical}px 0;
      ${this.borders()}
    }`;
  }
}
