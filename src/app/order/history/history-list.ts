import { signal } from '@angular/core';
import type { PageReply, PageRequest } from '../../core/server';
import type { HistoryRow } from './history-row';

/** The orders or purchases that are loaded so far: `new HistoryList((page) => api.orderList(page), orderRow)`. */
export class HistoryList<Entry extends object> {
  private readonly shown = signal<readonly HistoryRow[] | undefined>(undefined);
  private readonly more = signal(false);
  private readonly loading = signal(false);

  /** Absent until the first page has come. */
  readonly rows = this.shown.asReadonly();
  readonly hasMore = this.more.asReadonly();
  readonly isLoading = this.loading.asReadonly();

  constructor(
    readonly fetchPage: (request: PageRequest) => Promise<PageReply<Entry>>,
    private readonly toRow: (entry: Entry) => HistoryRow,
  ) {}

  /** Starts the list again with this page. */
  start(page: PageReply<Entry>): void {
    this.append([], page);
  }

  /** Brings the first page up to date. Whoever has gone on to further pages keeps them. */
  refresh(page: PageReply<Entry>): void {
    const first = page.list.map(this.toRow);
    const before = this.shown() ?? [];
    const last = before.findIndex(({ id }) => id === first[first.length - 1]?.id);
    if (last < 0) this.start(page);
    else this.shown.set([...first, ...before.slice(last + 1)]);
  }

  /** When the load fails, this fails, and the list stays as it was. */
  async loadMore(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    try {
      const offset = this.shown()?.length ?? 0;
      const page = await this.fetchPage({ offset });
      const before = this.shown() ?? [];
      if (before.length >= offset) this.append(before, page); // else it has started again meanwhile
    } finally {
      this.loading.set(false);
    }
  }

  private append(before: readonly HistoryRow[], { list, limit }: PageReply<Entry>): void {
    const rows = list.map(this.toRow);
    const known = new Set(before.map(({ id }) => id)); // a new order moves the others on to the next page
    this.shown.set([...before, ...rows.filter(({ id }) => !known.has(id))]);
    this.more.set(limit > 0 && rows.length >= limit);
  }
}
