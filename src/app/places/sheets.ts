import type { Nothing, Sheet } from '../core/modals';
import type { SalePoint } from '../core/server';

declare module '../core/modals' {
  interface Sheets {
    /** The same screen as `SalePointFullInfoModal`, over the short one. */
    SalePointAllInfoModal: Sheet<{ salePointInfo: SalePoint }>;
    SalePointFullInfoModal: Sheet<{ salePointInfo: SalePoint }>;
    SalePointListModal: Sheet<{ currentSalePointId?: string | null }, SalePoint>;
    /** Answers when the point was chosen for the order. */
    SalePointShortInfoModal: Sheet<{ currentPoint: SalePoint }, 'isClosed'>;
    /** Both are opened through `AddressFormService`, and answer when an address was saved. */
    ShopDeliveryAddressAddModalComponent: Sheet<Nothing, true>;
    ShopDeliveryAddressMapAddModalComponent: Sheet<Nothing, true>;
  }
}
