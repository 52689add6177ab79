// The app as it ships, with one more page: an order from the first product to its number, until the catalogue and the
// order page can be walked through. Its script also hands out the server client, for calls that no screen makes yet.
// It never ships: `ng build --configuration order-walk`.
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../../app/core/identity';
import { MODALS } from '../../app/core/modals/modal-table';
import { ApiService } from '../../app/core/server';
import { RouteTable } from '../../app/shell/routes/route-table';

RouteTable.unshift(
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
MODALS['OrderSalePointListModal'] = () => import('./fake-choosers').then((m) => m.FakeSalePointChooser);
MODALS['DeliveryAddressListModal'] = () => import('./fake-choosers').then((m) => m.FakeAddressChooser);

import('../../main').catch((error: unknown) => console.error(error));
