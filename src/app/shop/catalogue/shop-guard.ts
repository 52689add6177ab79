import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
import { OrderSalePointStateService } from '../../order/type-and-place';

/**
 * The catalogue opens for a buyer whose order is set up as far as the shop asks. Whoever declines stays on their page.
 */
export const shopGuard: CanActivateFn = async ({ queryParamMap }) => {
  const router = inject(Router);
  const order = inject(OrderService);
  const place = inject(OrderSalePointStateService);
  const shop = inject(ShopSettingsStore);
  const isFirstPage = !router.navigated;
  if (!(await order.prepareCart())) return isFirstPage && router.parseUrl('/main');
  const brandId = shop.is_brands_enabled && shop.getBrandIdByShowCaseId(queryParamMap.get('menu') ?? '');
  if (!brandId || brandId === String(place.brandId)) return true;
  // "Back" leads to the dishes of another brand: with them comes their brand, unless the cart keeps its own.
  if (!order.checkEmptyCart()) return router.parseUrl('/main');
  return (await order.takeBrand(brandId)) === 'new';
};
