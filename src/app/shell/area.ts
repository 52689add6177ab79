import { Location } from '@angular/common';
import { inject, Injector } from '@angular/core';
import { type CanActivateFn, type CanDeactivateFn, Router } from '@angular/router';
import { type Area, ORDER_IS_BACK } from '../core/areas';
import { NetworkStateService } from '../core/network';
import { NetworkStatus } from '../core/platform';
import { BootstrapService } from './start/bootstrap-service';
import { VersionCheck } from './start/version-check';

/**
 * For a page that blocks the app. When the guest reloads it in a browser and the reason for it is gone, the main page
 * opens instead.
 */
const whileItBlocks =
  (hasReason: () => boolean): CanActivateFn =>
  (_route, { url }) => {
    const isOpenedAnew = inject(Location).path() === url;
    return !isOpenedAnew || hasReason() || inject(Router).parseUrl('/main');
  };

/** Keeps an app that is too old on its page, whatever asks for another one. Only the offline page may open. */
const whileOutdated: CanDeactivateFn<unknown> = (_page, _route, _state, { url }) =>
  url === '/offline' || !inject(VersionCheck).isOutdated();

export const SHELL_AREA: Area = {
  standsWithoutOrder: true,
  pages: [
    {
      path: 'offline',
      canActivate: [
        whileItBlocks(() => inject(NetworkStateService).getNetworkStatus() === NetworkStatus.Error),
      ],
      loadComponent: () => import('./offline/offline-page-component').then((m) => m.OfflinePageComponent),
    },
    {
      path: 'redirect_update_page',
      canActivate: [whileItBlocks(() => inject(VersionCheck).isOutdated())],
      canDeactivate: [whileOutdated],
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
        const injector = inject(Injector); // injected only when needed: the start itself opens sheets, and would need itself
        return () => injector.get(BootstrapService).orderIsBack();
      },
    },
  ],
};
