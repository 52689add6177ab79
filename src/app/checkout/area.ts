import type { Area } from '../core/areas';

export const CHECKOUT_AREA: Area = {
  sheets: {
    AcquiringCardAddModal: () =>
      import('./bank-cards/acquiring-card-add-modal').then((m) => m.AcquiringCardAddModal),
    AcquiringCardListModal: () =>
      import('./bank-cards/acquiring-card-list-modal').then((m) => m.AcquiringCardListModal),
    ShopPaymentModal: () => import('./payment/shop-payment-modal').then((m) => m.ShopPaymentModal),
  },
};
