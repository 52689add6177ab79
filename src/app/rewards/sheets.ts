import type { Sheet } from '../core/modals';
import type { Present } from '../order/presents';

declare module '../core/modals' {
  interface Sheets {
    /** Answers when the guest goes on to the cart or to the sale points. */
    ProfilePresentItemModal: Sheet<{ present: Present }, true>;
    PurchaseShowModal: Sheet<{ purchaseId: string }>;
  }
}
