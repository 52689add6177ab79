import { inject } from '@angular/core';
import { Router, type Route, type Routes } from '@angular/router';

/** A page that does not exist yet: the guest stays in the app, on the main page. */
const notBuilt = (path: string): Route => ({
  path,
  canActivate: [
    () => {
      console.warn(`The page "${path}" is not built yet`);
      return inject(Router).parseUrl('/main');
    },
  ],
  children: [],
});

export const RouteTable: Routes = [
  { path: '', redirectTo: 'main', pathMatch: 'full' },
  notBuilt('offline'),
  {
    path: 'main',
    loadComponent: () =>
      import('../main-placeholder/main-placeholder-component').then((m) => m.MainPlaceholderComponent),
  },
  notBuilt('content/list/:id'),
  notBuilt('content/show/:id'),
  notBuilt('profile/view'),
  notBuilt('purchase/list'),
  notBuilt('invite_friend/code'),
  notBuilt('sale_point/list'),
  notBuilt('recipes/list'),
  notBuilt('sale_point/show/:id/:mode'),
  notBuilt('shop/category-list'),
  notBuilt('shop/product-list/:categoryId'),
  notBuilt('shop/cart'),
  notBuilt('shop/order'),
  notBuilt('present_bonus'),
  notBuilt('promocode'),
  notBuilt('feedback/list'),
  notBuilt('sign_up'),
  notBuilt('social/list'),
  notBuilt('social/earn_bonus_list'),
  notBuilt('social/earn_bonus_item/:type/:id'),
  notBuilt('brands/list'),
  notBuilt('redirect_update_page'),
  notBuilt('set_country_page'),
  notBuilt('stub'),
];
