import { signal } from '@angular/core';
import type { PageReply, PageRequest } from '../../core/server';
import type { HistoryRow } from './history-row';

/** The orders or purchases that are loaded so far: `new HistoryList((page) => api.orderList(page), orderRow)`. */
export class HistoryList<Entry extends object> {
  private readonly shown = signal<readonly HistoryRow[] | undefined>(undefined);
  private readonly more = signal(false);

  /** Absent until the first page has come. */
  readonly rows = this.shown.asReadonly();
  readonly hasMore = this.more.asReadonly();

  constructor(
    readonly fetchPage: (request: PageRequest) => Promise<PageReply<Entry>>,
    private readonly toRow: (entry: Entry) => HistoryRow,
  ) {}

  /** Starts the list again with this page. */
  start(page: PageReply<Entry>): void {
    this.append([], page);
  }

  /** When the load fails, this fails, and the list stays as it was. */
  async loadMore(): Promise<void> {
    const before = this.shown() ?? [];
    const page = await this.fetchPage({ offset: before.length });
    if (before === this.shown()) this.append(before, page); // the list may have been started again meanwhile
  }

  private append(before: readonly HistoryRow[], { list, limit }: PageReply<Entry>): void {
    const rows = list.map(this.toRow);
    this.shown.set([...before, ...rows]);
    this.more.set(limit > 0 && rows.length >= limit);
  }
}
