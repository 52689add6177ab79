import { NavigationActionCode } from '../../core/platform';
import type { ActionHandler } from './navigation-action';

/**
 * Actions whose work belongs to an area after this one. Each area adds its own here, as an `import()` of the handler.
 * A handler may `inject()` before its first `await`. A code that is missing only writes to the console.
 */
export const LATER_ACTIONS: Partial<Record<NavigationActionCode, () => Promise<ActionHandler>>> = {
  home_and_reload: () => import('../../main-page/data/home-and-reload').then((m) => m.goHomeAndReload),
  shop: () => import('../../order/shop-entry/shop-entry').then((m) => m.enterShop),
  cart: () => import('../../order/shop-entry/shop-entry').then((m) => m.openCart),
  register_desk: () => import('../../order/shop-entry/shop-entry').then((m) => m.openTable),
};
