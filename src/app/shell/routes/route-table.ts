import { inject, InjectionToken, type Type } from '@angular/core';
import { loadAllTexts } from '../../core/texts';
import { Router, type Route, type Routes } from '@angular/router';

/** The one page whose code comes with the first script: `main.ts` hands it over. */
export const MAIN_PAGE = new InjectionToken<Type<unknown>>('the main page');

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

/** Only the main page's texts are there from the start. */
const withTexts = (route: Route): Route => {
  const { path, loadComponent } = route;
  if (!loadComponent || path === 'main') return route;
  return {
    ...route,
    loadComponent: async () =>
      (await Promise.all([loadComponent() as Promise<Type<unknown>>, loadAllTexts()]))[0],
  };
};

/** Every page of the app; what else appears on screen is a modal. A page's code is loaded when it first opens. */
const pages: Routes = [
  { path: '', redirectTo: 'main', pathMatch: 'full' },
  {
    path: 'offline',
    loadComponent: () => import('../offline/offline-page-component').then((m) => m.OfflinePageComponent),
  },
  { path: 'main', loadComponent: () => inject(MAIN_PAGE) },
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
  {
    path: 'redirect_update_page',
    loadComponent: () =>
      import('../forced-update/redirect-update-page-component').then((m) => m.RedirectUpdatePageComponent),
  },
  {
    path: 'set_country_page',
    loadComponent: () =>
      import('../set-country/set-country-page-component').then((m) => m.SetCountryPageComponent),
  },
  {
    path: 'stub',
    loadComponent: () =>
      import('../stub/default-stub-page-component').then((m) => m.DefaultStubPageComponent),
  },
];

export const RouteTable: Routes = pages.map(withTexts);
