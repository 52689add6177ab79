import { ChangeDetectionStrategy, Component, input, ViewEncapsulation } from '@angular/core';
import type { ContentItem } from '../../core/server';
import { LinkyHtmlExtPipe } from '../../ui/links';

/** The title and the text of a content item. */
@Component({
  selector: 'app-content-text',
  imports: [LinkyHtmlExtPipe],
  template: `
    @if (item().show_title && item().title) {
      <h2 class="content-title">{{ item().title }}</h2>
    }
    <div class="content-text long-text" [innerHTML]="item().text ?? '' | linkyHtmlExt"></div>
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
      overflow-x: auto; /* a wide table moves by itself, not the screen */
      line-height: 1.5;
    }
    :where(.content-text) a {
      color: var(--accent-text);
      text-decoration: underline;
    }
    :where(.content-text) iframe {
      max-width: 100%;
    }
  `,
  encapsulation: ViewEncapsulation.None, // the text's elements come from the server
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentTextComponent {
  readonly item = input.required<ContentItem>();
}
