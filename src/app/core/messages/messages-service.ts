import { inject, Injectable } from '@angular/core';
import { AuthService } from '../identity/auth-service';
import { lookAgain } from '../look-again/look-again';
import { ApiService } from '../server/api-service';
import { UnreadMessagesStateService } from '../store/app/unread-messages-state-service';
import { Latest } from '../start/latest';

/** Keeps the count of unread messages that the menus and buttons show. */
@Injectable({ providedIn: 'root' })
export class MessagesService {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly unread = inject(UnreadMessagesStateService);
  private readonly latest = new Latest();

  constructor() {
    lookAgain(() => void this.setUnreadMessages());
  }

  init(): Promise<void> {
    return this.setUnreadMessages();
  }

  /** Asks the server. A failure leaves the count as it was. */
  async setUnreadMessages(): Promise<void> {
    if (!this.auth.isLogged()) return;
    const isLatest = this.latest.begin();
    try {
      const { num_of_messages } = await this.api.unreadMessages();
      if (isLatest()) this.unread.setNumOfUnreadMessages(num_of_messages);
    } catch (error) {
      console.error(error);
    }
  }

  setUnreadToZero(): void {
    this.latest.drop(); // a count that was asked for before the guest read the messages is wrong by now
    this.unread.setNumOfUnreadMessages(0);
  }
}
