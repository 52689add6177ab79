import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { DatexPipe } from '../../ui/dates';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { injectPageData } from '../../shell/page-data';
import type { FeedbackListTarget } from './feedback-list-resolver';

/** The ratings that the buyer has sent. */
@Component({
  selector: 'app-feedback',
  imports: [DatexPipe, EmptyNoteComponent, PageComponent, VarTextPipe],
  template: `
    <app-page [title]="'rating.header.title' | var_text" menu="feedback">
      @for (entry of data.list(); track $index) {
        <article class="layers">
          <header class="rating-title ends-row">
            <div class="rating-title-left">
              <p><i class="app-icon-date" aria-hidden="true"></i>{{ entry.date | datex: 'dd.MM.yyyy' }}</p>
              @if (entry.sale_poin_name) {
                <p><i class="app-icon-placeholder" aria-hidden="true"></i>{{ entry.sale_poin_name }}</p>
              }
            </div>
            <b class="rating-title-right" role="img" [attr.aria-label]="entry.rating + ' из 5'">
              {{ entry.rating }}<i class="app-icon-star"></i>
            </b>
          </header>
          @if (entry.message) {
            <p class="message">{{ entry.message }}</p>
          }
        </article>
      } @empty {
        <app-empty-note icon="app-icon-star">Вы пока не оставляли отзывов</app-empty-note>
      }
    </app-page>
  `,
  styles: `
    article {
      margin-bottom: var(--s4);
      overflow-wrap: anywhere;
    }
    .rating-title {
      background: var(--accent);
      color: var(--on-accent);
      box-shadow: inset 0 0 0 1px var(--ui-accent-edge);
      font-weight: var(--w-strong);
    }
    .rating-title-left p {
      --size: 20px;
      display: flex;
      gap: var(--s2);
      padding: 2px 0;
    }
    .rating-title-right {
      display: flex;
      align-items: center;
      gap: var(--s1);
      font-size: var(--t4);
      font-weight: var(--w-loud);
    }
    .message {
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackListComponent {
  protected readonly data = injectPageData<FeedbackListTarget>();
}
