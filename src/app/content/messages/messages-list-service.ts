import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { MessagesService } from '../../core/messages';
import { lookAgain } from '../../core/look-again';
import { ApiService, type PushMessage } from '../../core/server';
import { Latest } from '../../core/start';
import { getLastMonthMessages, prepareMessages } from './message-list';

const SHOWN_FIRST = 3;
const SKELETON_MS = 1000;

/** The messages of one open sheet: the first three, and on request those of the last month. */
@Injectable()
export class MessagesListService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly unread = inject(MessagesService);

  private readonly latest = new Latest();
  private readonly all = signal<PushMessage[]>([]);
  private readonly lastMonthMessages = computed(() => getLastMonthMessages(this.all()));
  private readonly showsLastMonth = signal(false);

  readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly shown = computed(() =>
    this.showsLastMonth() ? this.lastMonthMessages() : this.all().slice(0, SHOWN_FIRST),
  );
  readonly hasPrevious = computed(
    () => !this.showsLastMonth() && this.lastMonthMessages().length > SHOWN_FIRST,
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this.latest.drop());
    lookAgain(() => this.status() === 'loaded' && this.lookForNew());
  }

  async loadData(): Promise<void> {
    const isLatest = this.latest.begin();
    this.status.set('loading');
    const skeleton = new Promise((resolve) => setTimeout(resolve, SKELETON_MS));
    try {
      const list = prepareMessages((await this.api.pushNotificationList()).list);
      this.markUnreadMessagesAsRead(list).catch(console.error);
      await skeleton;
      if (!isLatest()) return;
      this.all.set(list);
      this.showsLastMonth.set(false);
      this.status.set('loaded');
    } catch (error) {
      if (!isLatest()) return;
      this.status.set('failed');
      await this.alerts.error(error);
    }
  }

  private async lookForNew(): Promise<void> {
    const isLatest = this.latest.begin();
    const list = prepareMessages((await this.api.pushNotificationList()).list);
    this.markUnreadMessagesAsRead(list).catch(console.error);
    const isNew = (id: string) => this.all().some((message) => message.id === id && !message.read);
    if (isLatest())
      this.all.set(list.map((message) => ({ ...message, read: message.read && !isNew(message.id) })));
  }

  showLastMessages(): void {
    this.showsLastMonth.set(true);
  }

  /** On the server only: while the sheet is open, what is new stays bold. */
  private async markUnreadMessagesAsRead(list: PushMessage[]): Promise<void> {
    const ids = list.filter(({ id, read }) => id && !read).map(({ id }) => id);
    if (ids.length) await this.api.pushNotificationsRead(ids);
    this.unread.setUnreadToZero();
  }
}
