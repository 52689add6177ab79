import type { Sheet } from '../core/modals';

declare module '../core/modals' {
  interface Sheets {
    /** Answers whether the card has been saved. */
    AcquiringCardAddModal: Sheet<{ acquiringId: string | null }, boolean>;
  }
}
