import { inject, Injectable } from '@angular/core';
import { AuthService } from '../identity/auth-service';
import { ApiService } from '../server/api-service';
import { UnreadMessagesStateService } from '../store/app/unread-messages-state-service';

/** Keeps the count of unread messages that the menus and buttons show. */
@Injectable({ providedIn: 'root' })
export class MessagesService {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly unread = inject(UnreadMessagesStateService);
  private latest = 0;

  init(): Promise<void> {
    return this.setUnreadMessages();
  }

  /** Asks the server. A failure leaves the count as it was. */
  async setUnreadMessages(): Promise<void> {
    if (!this.auth.isLogged()) return;
    const request = ++this.latest;
    try {
      const { num_of_messages } = await this.api.unreadMessages();
      if (request === this.latest) this.unread.setNumOfUnreadMessages(num_of_messages);
    } catch (error) {
      console.error(error);
    }
  }

  setUnreadToZero(): void {
    this.latest++; // a count asked for before the messages were read is out of date
    this.unread.setNumOfUnreadMessages(0);
  }
}
