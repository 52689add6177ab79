import { inject } from '@angular/core';
import type { Area } from '../core/areas';
import { AlertController, ModalController, PopoverController } from '../core/kit';
import { guardedBy } from '../shell';

const buyersOnly = guardedBy(() => import('../auth/buyers-only').then((m) => m.buyersOnly));

/**
 * Also fetches the sheet for the bank's page and whatever shows the order's number: the line may break while the order is
 * on its way.
 */
async function loadOrderPage() {
  const overlays = [inject(ModalController), inject(AlertController), inject(PopoverController)];
  const [page] = await Promise.all([
    import('./order/shop-order-component'),
    import('../order/result-sheet'),
    import('./payment/shop-payment-modal'),
    ...overlays.map((overlay) => overlay.load()),
  ]);
  return page.ShopOrderComponent;
}

export const CHECKOUT_AREA: Area = {
  pages: [
    {
      path: 'shop/cart',
      loadComponent: () => import('./cart/shop-cart-component').then((m) => m.ShopCartComponent),
      canActivate: [buyersOnly],
    },
    {
      path: 'shop/order',
      loadComponent: loadOrderPage,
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
