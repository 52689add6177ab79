import type { Area } from '../core/areas';
import { SHOP } from '../shell';
import { ShopAtStart } from './at-start';

export const ORDER_AREA: Area = {
  sheets: {
    CitiesListPage: () => import('./cities/cities-list-page').then((m) => m.CitiesListPage),
    CutleryModal: () => import('./cutlery-sheet/cutlery-modal').then((m) => m.CutleryModal),
    OrderParamsModal: () => import('./params-sheet/order-params-modal').then((m) => m.OrderParamsModal),
    OrderTimeModal: () => import('./time-sheet/order-time-modal').then((m) => m.OrderTimeModal),
    PrepaymentListModalComponent: () =>
      import('./table-buttons/prepayment-list-modal-component').then((m) => m.PrepaymentListModalComponent),
    RegistrationDeskModalComponent: () =>
      import('./table-scan/registration-desk-modal-component').then((m) => m.RegistrationDeskModalComponent),
    ShopCustomerInfoModal: () =>
      import('./customer-sheet/shop-customer-info-modal').then((m) => m.ShopCustomerInfoModal),
    ShopOrderResultModal: () => import('./result-sheet').then((m) => m.ShopOrderResultModal),
    ShopPaymentTypeModal: () =>
      import('./payment-type-sheet/shop-payment-type-modal').then((m) => m.ShopPaymentTypeModal),
    ShopCustomerNameModalComponent: () =>
      import('./single-params/shop-customer-name-modal-component').then(
        (m) => m.ShopCustomerNameModalComponent,
      ),
    ShopChangeFromModalComponent: () =>
      import('./single-params/shop-change-from-modal-component').then((m) => m.ShopChangeFromModalComponent),
    ShopPersonsModalComponent: () =>
      import('./single-params/shop-persons-modal-component').then((m) => m.ShopPersonsModalComponent),
    OrderTypeListModalComponent: () =>
      import('./single-params/order-type-list-modal-component').then((m) => m.OrderTypeListModalComponent),
  },
  actions: {
    shop: () => import('./shop-entry/shop-entry').then((m) => m.enterShop),
    cart: () => import('./shop-entry/shop-entry').then((m) => m.openCart),
    register_desk: () => import('./shop-entry/shop-entry').then((m) => m.openTable),
    register_desk_from_deeplink: () =>
      import('./table/mobile-order-service').then((m) => m.registerDeskFromLink),
    call_waiter: () => import('./waiter/call-waiter').then((m) => m.callWaiter),
  },
  hooks: {
    leaveShowCase: () => import('./shop-entry/shop-entry').then((m) => m.leaveShowCase),
    cardForOfflineCode: () => import('./cards/card-for-offline-code').then((m) => m.cardForOfflineCode),
    orderRestored: () => import('./placing/order-payment').then((m) => m.tellOfLastOrder),
    settlePlace: () => import('./telling').then((m) => m.settlePlace),
    watchTable: () => import('./table/registered-desk-logout-service').then((m) => m.watchTable),
  },
  providers: [{ provide: SHOP, useExisting: ShopAtStart }],
};
