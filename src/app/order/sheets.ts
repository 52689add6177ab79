import type { Nothing, Sheet } from '../core/modals';
import type { OrderType } from '../core/platform';
import type { PrepaymentBill, SalePoint } from '../core/server';
import type { PlacedOrder } from './result-sheet/placed-order';

declare module '../core/modals' {
  interface Sheets {
    AcquiringCardListModal: Sheet<
      { selectMode?: boolean; onlyRecurrent?: boolean; fromOrderPage?: boolean },
      boolean
    >;
    CutleryModal: Sheet<Nothing, true>;
    DeliveryAddressListModal: Sheet<
      { selectMode?: boolean; isFromOrder?: boolean; changeAddress?: boolean },
      true
    >;
    OrderParamsModal: Sheet<
      { isSmall?: boolean; orderType?: OrderType | null; currentPoint?: SalePoint },
      true
    >;
    OrderSalePointListModal: Sheet<Nothing, true>;
    OrderTimeModal: Sheet<{ isSmall?: boolean }>;
    PrepaymentListModalComponent: Sheet<{ order: PrepaymentBill }>;
    RegistrationDeskModalComponent: Sheet;
    ShopCustomerInfoModal: Sheet<Nothing, true>;
    ShopOrderResultModal: Sheet<{
      orderType: OrderType | null;
      result: PlacedOrder;
      table?: string;
      earlierDay?: string;
      isNextOpen?: boolean;
      movesOn?: boolean;
    }>;
    /** Answers with what the bank's page has said, true for a success. */
    ShopPaymentModal: Sheet<{ url?: string; paymentId?: string }, boolean>;
    /** Answers when a card has been chosen. */
    ShopPaymentTypeModal: Sheet<Nothing, true>;

    // One order parameter each. No screen opens them.
    ShopCustomerNameModalComponent: Sheet<Nothing, true>;
    ShopChangeFromModalComponent: Sheet<Nothing, true>;
    ShopPersonsModalComponent: Sheet<Nothing, true>;
    OrderTypeListModalComponent: Sheet<Nothing, true>;
  }
}
