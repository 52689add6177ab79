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

  init(): Promise<void> {
    return this.setUnreadMessages();
  }

  /** Asks the server. A failure leaves the count as it was. */
  async setUnreadMessages(): Promise<void> {
    if (!this.auth.isLogged()) return;
    try {
      const { num_of_messages } = await this.api.unreadMessages();
      this.unread.setNumOfUnreadMessages(num_of_messages);
    } catch (error) {
      console.error(error);
    }
  }

  setUnreadToZero(): void {
    this.unread.setNumOfUnreadMessages(0);
  }
}
