import type { Area } from '../core/areas';
import { guardedBy } from '../shell';

const canActivate = [guardedBy(() => import('./catalogue/shop-guard').then((m) => m.shopGuard))];
const productSheet = () =>
  import('./product-view/shop-product-view-modal').then((m) => m.ShopProductViewModal);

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
    ShopProductViewModal: productSheet,
    RelatedProductModal: productSheet, // over the first product, whose name is taken by then
  },
  pages: [
    {
      path: 'shop/category-list',
      loadComponent: () =>
        import('./category-list/shop-category-list-component').then((m) => m.ShopCategoryListComponent),
      canActivate,
      runGuardsAndResolvers: 'always', // a menu item may choose another brand while the page is open
    },
    {
      path: 'shop/product-list/:categoryId',
      loadComponent: () =>
        import('./product-list/shop-product-list-component').then((m) => m.ShopProductListComponent),
      canActivate,
    },
    {
      path: 'brands/list',
      loadComponent: () => import('./brands/brands-list-component').then((m) => m.BrandsListComponent),
    },
  ],
};
