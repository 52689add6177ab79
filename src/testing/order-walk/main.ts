// The app as it ships, with one more page: an order from the first product to its number, until the catalogue and the
// order page can be walked through. It never ships: `ng build --configuration order-walk`.
import { MODALS } from '../../app/core/modals/modal-table';
import { RouteTable } from '../../app/shell/routes/route-table';

RouteTable.unshift({
  path: 'order-walk',
  loadComponent: () => import('./order-walk-page').then((m) => m.OrderWalkPage),
});
MODALS['OrderSalePointListModal'] = () => import('./fake-choosers').then((m) => m.FakeSalePointChooser);
MODALS['DeliveryAddressListModal'] = () => import('./fake-choosers').then((m) => m.FakeAddressChooser);

import('../../main').catch((error: unknown) => console.error(error));
