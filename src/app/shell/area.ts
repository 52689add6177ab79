import { inject, Injector } from '@angular/core';
import { type Area, ORDER_IS_BACK } from '../core/areas';
import { BootstrapService } from './start/bootstrap-service';

export const SHELL_AREA: Area = {
  standsWithoutOrder: true,
  pages: [
    {
      path: 'offline',
      loadComponent: () => import('./offline/offline-page-component').then((m) => m.OfflinePageComponent),
    },
    {
      path: 'redirect_update_page',
      loadComponent: () =>
        import('./forced-update/redirect-update-page-component').then((m) => m.RedirectUpdatePageComponent),
    },
    {
      path: 'set_country_page',
      loadComponent: () =>
        import('./set-country/set-country-page-component').then((m) => m.SetCountryPageComponent),
    },
    {
      path: 'stub',
      loadComponent: () =>
        import('./stub/default-stub-page-component').then((m) => m.DefaultStubPageComponent),
    },
  ],
  hooks: { buyerKnown: () => import('./events/authorize-buyer').then((m) => m.authorizeBuyer) },
  providers: [
    {
      provide: ORDER_IS_BACK,
      useFactory: () => {
        const injector = inject(Injector); // the start itself opens sheets, which ask for this
        return () => injector.get(BootstrapService).orderIsBack();
      },
    },
  ],
};
