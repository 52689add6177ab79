import type { Area } from '../core/areas';
import { MainComponent } from './page/main-component';

export const MAIN_PAGE_AREA: Area = {
  standsWithoutOrder: true,
  // The one page whose code comes with the first script.
  pages: [{ path: 'main', component: MainComponent }],
  sheets: {
    OrderCodePage: () => import('./order-code/order-code-page').then((m) => m.OrderCodePage),
    OrderCodeTypePage: () => import('./order-code/order-code-type-page').then((m) => m.OrderCodeTypePage),
    SetCountryModalComponent: () =>
      import('./set-country/set-country-modal-component').then((m) => m.SetCountryModalComponent),
    ShtampsMoreModal: () => import('./stamps/shtamps-more-modal').then((m) => m.ShtampsMoreModal),
  },
  actions: { home_and_reload: () => import('./data/home-and-reload').then((m) => m.goHomeAndReload) },
};
