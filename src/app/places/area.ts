import type { Area } from '../core/areas';

const fullInfo = () =>
  import('./sale-point-info/sale-point-full-info-modal').then((m) => m.SalePointFullInfoModal);

export const PLACES_AREA: Area = {
  pages: [
    {
      path: 'sale_point/list',
      loadComponent: () =>
        import('./sale-point-list-page/sale-point-list-component').then((m) => m.SalePointListComponent),
    },
    {
      path: 'sale_point/show/:id/:mode',
      loadComponent: () =>
        import('./sale-point-page/sale-point-show-component').then((m) => m.SalePointShowComponent),
    },
  ],
  sheets: {
    DeliveryAddressListModal: () =>
      import('./address-list/delivery-address-list-modal').then((m) => m.DeliveryAddressListModal),
    OrderSalePointListModal: () =>
      import('./take-away/order-sale-point-list-modal').then((m) => m.OrderSalePointListModal),
    SalePointAllInfoModal: fullInfo,
    SalePointFullInfoModal: fullInfo,
    SalePointListModal: () =>
      import('./sale-point-choice/sale-point-list-modal').then((m) => m.SalePointListModal),
    SalePointShortInfoModal: () =>
      import('./sale-point-info/sale-point-short-info-modal').then((m) => m.SalePointShortInfoModal),
    ShopDeliveryAddressAddModalComponent: () =>
      import('./manual-address/shop-delivery-address-add-modal-component').then(
        (m) => m.ShopDeliveryAddressAddModalComponent,
      ),
    ShopDeliveryAddressMapAddModalComponent: () =>
      import('./map-address/shop-delivery-address-map-add-modal-component').then(
        (m) => m.ShopDeliveryAddressMapAddModalComponent,
      ),
  },
};
