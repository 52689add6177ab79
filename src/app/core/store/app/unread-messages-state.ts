import { action, defineState, on } from '../define-state';

export interface UnreadMessagesState {
  numOfUnreadMessages: number;
}

export const UnreadMessagesActions = {
  SetNumOfUnreadMessages: action('[UnreadMessages] Set NumOfUnreadMessages', (num: number) => ({ num })),
};

export const UnreadMessagesState = defineState<UnreadMessagesState>(
  'UnreadMessagesState',
  { numOfUnreadMessages: 0 },
  [on(UnreadMessagesActions.SetNumOfUnreadMessages, (_, { num }) => ({ numOfUnreadMessages: num }))],
);
