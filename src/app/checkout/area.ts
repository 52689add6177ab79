import type { Area } from '../core/areas';
import { guardedBy } from '../shell';

const buyersOnly = guardedBy(() => import('../auth/buyers-only').then((m) => m.buyersOnly));

export const CHECKOUT_AREA: Area = {
  pages: [
    {
      path: 'shop/cart',
      loadComponent: () => import('./cart/shop-cart-component').then((m) => m.ShopCartComponent),
      canActivate: [buyersOnly],
    },
    {
      path: 'shop/order',
      loadComponent: () => import('./order/shop-order-component').then((m) => m.ShopOrderComponent),
      canActivate: [buyersOnly],
    },
  ],
  sheets: {
    AcquiringCardAddModal: () =>
      import('./bank-cards/acquiring-card-add-modal').then((m) => m.AcquiringCardAddModal),
    AcquiringCardListModal: () =>
      import('./bank-cards/acquiring-card-list-modal').then((m) => m.AcquiringCardListModal),
    ShopPaymentModal: () => import('./payment/shop-payment-modal').then((m) => m.ShopPaymentModal),
  },
};
