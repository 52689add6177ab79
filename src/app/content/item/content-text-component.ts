import { ChangeDetectionStrategy, Component, input, ViewEncapsulation } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import type { ContentItem } from '../../core/server';

/** The title and the text of a content item. */
@Component({
  selector: 'app-content-text',
  imports: [SafeHtmlPipe],
  template: `
    @if (item().show_title && item().title) {
      <h2 class="content-title">{{ item().title }}</h2>
    }
    <div class="content-text long-text" [innerHTML]="item().text | safeHtml: item().custom_css"></div>
  `,
  // by single classes at most, so that the item's own CSS wins
  styles: `
    app-content-text {
      display: block;
      overflow-wrap: break-word;
    }
    .content-title {
      margin-bottom: var(--s3);
      font-size: var(--t4);
      line-height: var(--l4);
      letter-spacing: -0.025em;
      text-wrap: balance;
    }
    .content-text {
      line-height: 1.5;
    }
  `,
  encapsulation: ViewEncapsulation.None, // the text's elements come from the server
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentTextComponent {
  readonly item = input.required<ContentItem>();
}
