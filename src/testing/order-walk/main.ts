// The app as it ships, with one more page: an order from the first product to its number, until the catalogue and the
// order page can be walked through. Its script also hands out the server client, for calls that no screen makes yet.
// It never ships: `ng build --configuration order-walk`.
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../../app/core/identity';
import { ApiService } from '../../app/core/server';
import { CHECKOUT_AREA } from '../../app/checkout/area';
import { PLACES_AREA } from '../../app/places/area';

(CHECKOUT_AREA.pages ??= []).push(
  {
    path: 'order-walk',
    loadComponent: () => import('./order-walk-page').then((m) => m.OrderWalkPage),
  },
  {
    path: 'with-services',
    canActivate: [
      () => {
        Object.assign(window, { services: { api: inject(ApiService), auth: inject(AuthService) } });
        return inject(Router).parseUrl('/main');
      },
    ],
    children: [],
  },
);
PLACES_AREA.sheets = {
  OrderSalePointListModal: () => import('./fake-choosers').then((m) => m.FakeSalePointChooser),
  DeliveryAddressListModal: () => import('./fake-choosers').then((m) => m.FakeAddressChooser as never),
};

import('../../main').catch((error: unknown) => console.error(error));
