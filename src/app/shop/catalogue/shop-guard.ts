import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { ShopSettingsStore } from '../../order/settings';
import { OrderSalePointStateService } from '../../order/type-and-place';

/**
 * The catalogue opens for a buyer whose order is set up as far as the shop asks. Whoever declines stays on their page.
 */
export const shopGuard: CanActivateFn = async ({ queryParamMap }) => {
  const router = inject(Router);
  const cartStore = inject(CartStore);
  const order = inject(OrderService);
  const place = inject(OrderSalePointStateService);
  const shop = inject(ShopSettingsStore);
  const mainPage = router.parseUrl('/main');
  const declined = !router.navigated && mainPage;

  const brandId = shop.is_brands_enabled && shop.getBrandIdByShowCaseId(queryParamMap.get('menu') ?? '');
  const otherBrand = () => brandId !== String(place.brandId) && brandId;
  const next = otherBrand();
  // "Back" leads to the dishes of another brand: with them comes their brand, unless the cart keeps its own.
  if (next && order.checkEmptyCart()) {
    if (!cartStore.brands.some(({ id }) => id === next)) return mainPage; // the guest has gone to another city since
    if (!(await order.login())) return declined;
    await order.takeBrand(next);
  }
  if (!(await order.prepareCart())) return declined;
  return !otherBrand() || mainPage;
};
