import { Injectable } from '@angular/core';
import { StateFacade } from '../state-facade';
import { UnreadMessagesActions, UnreadMessagesState } from './unread-messages-state';

@Injectable({ providedIn: 'root' })
export class UnreadMessagesStateService extends StateFacade<UnreadMessagesState> {
  readonly showUnreadMessages = this.get$('numOfUnreadMessages');
  /** 1 while there is nothing to read, else 0. */
  readonly noUnreadMessages = this.select(({ numOfUnreadMessages }) => (numOfUnreadMessages >= 1 ? 0 : 1));

  constructor() {
    super(UnreadMessagesState);
  }

  setNumOfUnreadMessages(count: number): void {
    void this.dispatch(new UnreadMessagesActions.SetNumOfUnreadMessages(count));
  }
}
