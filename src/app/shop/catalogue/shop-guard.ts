import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { OrderService } from '../../order/set-up';

/**
 * The catalogue opens for a buyer whose order is set up as far as the shop asks. Whoever declines stays on their page.
 */
export const shopGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const isFirstPage = !router.navigated;
  if (await inject(OrderService).prepareCart()) return true;
  return isFirstPage && router.parseUrl('/main');
};
