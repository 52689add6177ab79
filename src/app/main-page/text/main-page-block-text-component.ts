import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, type OnInit } from '@angular/core';
import fitting from '../../../styles/long-text.css' with { loader: 'text' };
import { SafeHtmlPipe } from '../../core/html';
import { hideLostPictures } from '../../core/images';
import { MetricaIdDirective } from '../../shell/analytics';
import { StyledBlock } from '../block-frame';
import { BlockTapService } from '../block-taps';
import type { TextBlock } from '../data';

/** What an editor leaves of a text that has been taken out. */
const EMPTY = /^(\s|&nbsp;|<\/?(p|br) ?\/?>)*$/i;

/** HTML of the server in a style scope of its own: neither the page's styles nor its own cross the edge. */
@Component({
  selector: 'main-page-block-text',
  imports: [MetricaIdDirective, SafeHtmlPipe],
  template: `
    @if (content(); as content) {
      <!-- the text is the server's: what its action is called stands in it -->
      <div
        class="text long-text {{ className }}"
        [attr.role]="content.action_code ? 'button' : null"
        [attr.tabindex]="content.action_code ? 0 : null"
        [appMetricaId]="content.element_code"
        [innerHTML]="content.text | safeHtml: style().customCss"
        (click)="onTap($event)"
        (keydown.enter)="onKey($event)"
        (keydown.space)="onKey($event)"
      ></div>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockTextComponent extends StyledBlock<TextBlock> implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly taps = inject(BlockTapService);

  /** An emptied text leaves no gap. */
  protected readonly content = computed(() => {
    const { text_content } = this.block();
    return EMPTY.test(text_content?.text ?? '') ? undefined : text_content;
  });

  /** A shadow root of our own: the framework never lets go of those that it makes, with a copy of all styles in each. */
  ngOnInit(): void {
    const root = this.host.attachShadow({ mode: 'open' });
    hideLostPictures(root);
    root.append(...this.host.childNodes);
  }

  /** A link in the text goes its own way. */
  protected onTap({ target }: Event): void {
    if (!(target as Element).closest('a[href]:not([href^="#"])')) this.open();
  }

  /** As on any button. A link or a field inside the text has its own use for the keys. */
  protected onKey(event: Event): void {
    if (event.target !== event.currentTarget) return;
    event.preventDefault(); // the page would scroll
    this.open();
  }

  protected open(): void {
    const {
      action_code: action,
      action_params: param,
      upper_block_product_showcase_id,
    } = this.content() ?? {};
    void this.taps.follow({
      action,
      param,
      showCaseId: upper_block_product_showcase_id,
      opensInShowCase: false,
    });
  }

  protected override blockCss(): string {
    return `${fitting} :host { display: ${this.content() ? 'block' : 'none'}; } :where(a) { color: inherit; } .text { position: relative; padding: 5px; ${this.borders(true)} }`;
  }
}
