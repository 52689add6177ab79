import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { HistoryEntryComponent, type HistoryLook } from './history-entry-component';
import type { HistoryList } from './history-list';

/** The rows of a list, and a button that loads more. An empty list shows what stands between the tags. */
@Component({
  selector: 'app-history-list',
  imports: [HistoryEntryComponent],
  template: `
    @if (list().rows(); as rows) {
      @for (row of rows; track row.id) {
        <app-history-entry [row]="row" [look]="look()" (opened)="opened.emit(row.purchaseId)" />
      } @empty {
        <ng-content />
      }
      @if (list().hasMore()) {
        <button type="button" class="button" [attr.aria-busy]="list().isLoading()" (click)="loadMore()">
          {{ look().more }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--s3);
    }
    [aria-busy='true'] {
      color: var(--ink-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HistoryListComponent {
  readonly list = input.required<Pick<HistoryList<object>, 'rows' | 'hasMore' | 'isLoading' | 'loadMore'>>();
  readonly look = input.required<HistoryLook>();
  /** The purchase of the row that was tapped, where the look allows that. */
  readonly opened = output<string | undefined>();

  private readonly alerts = inject(AlertService);

  protected async loadMore(): Promise<void> {
    try {
      await this.list().loadMore();
    } catch (failure) {
      void this.alerts.error(failure);
    }
  }
}
