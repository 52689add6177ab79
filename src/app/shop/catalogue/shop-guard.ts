import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { OrderStateService } from '../../core/store';
import { CartStore } from '../../order/params';
import { MenuFinder, OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
import { OrderSalePointStateService } from '../../order/type-and-place';

/**
 * The catalogue opens for a buyer whose order is set up as far as the shop asks. Whoever declines stays on their page.
 */
export const shopGuard: CanActivateFn = async ({ paramMap, queryParamMap }) => {
  const router = inject(Router);
  const cartStore = inject(CartStore);
  const menus = inject(MenuFinder);
  const order = inject(OrderService);
  const place = inject(OrderSalePointStateService);
  const shop = inject(ShopSettingsStore);
  const mainPage = router.parseUrl('/main');
  const declined = !router.navigated && mainPage;

  const named = queryParamMap.get('menu');
  const categoryId = paramMap.get('categoryId');
  const isLink = !named && !!categoryId && !!shop.is_brands_enabled && !inject(OrderStateService).table;
  const menu = isLink ? await menus.findByCategory(categoryId) : named;
  if (isLink && menu === null) return declined; // a menu was lost, which the guest has been told
  const brandId = shop.is_brands_enabled && shop.getBrandIdByShowCaseId(menu ?? '');
  const otherBrand = () => brandId !== String(place.brandId) && brandId;
  const next = otherBrand();
  // "Back" leads to the dishes of another brand: with them comes their brand, unless the cart keeps its own. Whoever has
  // followed a link is asked.
  if (next && (isLink || order.checkEmptyCart())) {
    if (!cartStore.brands.some(({ id }) => id === next)) return mainPage; // the guest has gone to another city since
    if (!(await order.login()) || !(await order.setBrandIdByShowCaseId(menu!))) return declined;
  }
  if (!(await order.prepareCart())) return declined;
  return !otherBrand() || mainPage;
};
