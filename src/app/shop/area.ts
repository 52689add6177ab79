import type { Area } from '../core/areas';

export const SHOP_AREA: Area = {
  sheets: {
    ShopProductKitSelectModalComponent: () =>
      import('./kits/shop-product-kit-select-modal-component').then(
        (m) => m.ShopProductKitSelectModalComponent,
      ),
    ShopProductViewComboItemModal: () =>
      import('./combo/shop-product-view-combo-item-modal').then((m) => m.ShopProductViewComboItemModal),
    ShopProductViewComboModal: () =>
      import('./combo/shop-product-view-combo-modal').then((m) => m.ShopProductViewComboModal),
    ShopProductViewModal: () =>
      import('./product-view/shop-product-view-modal').then((m) => m.ShopProductViewModal),
  },
};
