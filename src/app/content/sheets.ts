import type { Sheet } from '../core/modals';
import type { Purchase } from '../core/server';

declare module '../core/modals' {
  interface Sheets {
    AcceptNotificationsModalComponent: Sheet;
    OrderListModal: Sheet<{ isDelivery: boolean }, Purchase>;
    /** Null chooses no service. */
    SignupServiceListModal: Sheet<{ signupServiceList: string[] }, string | null>;
  }
}
