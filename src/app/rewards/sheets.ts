import type { Sheet } from '../core/modals';
import type { Present } from '../order/presents';

declare module '../core/modals' {
  interface Sheets {
    /** Answers when the guest goes on to the cart or to the sale points, or has to choose a brand first. */
    ProfilePresentItemModal: Sheet<{ present: Present }, true | 'isActionAndCloseModals'>;
    PurchaseShowModal: Sheet<{ purchaseId: string }>;
  }
}
