import type { Nothing, Sheet } from '../core/modals';

declare module '../core/modals' {
  interface Sheets {
    /** Answers whether the card has been saved. */
    AcquiringCardAddModal: Sheet<{ acquiringId: string | null }, boolean>;
    /** Answers when a present has been taken. */
    ProfilePresentModal: Sheet<Nothing, true>;
  }
}
