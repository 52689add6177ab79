import { inject } from '@angular/core';
import type { OrderBrand } from '../../ui/link-actions';
import { OrderService } from '../set-up';
import { OrderSalePointStateService } from '../type-and-place';

/** What a link in a brand's text may change about the order. */
export function injectOrderBrand(): OrderBrand {
  const order = inject(OrderService);
  const place = inject(OrderSalePointStateService);
  return {
    get brandId() {
      return place.brandId;
    },
    take: async (id) => !!(await order.takeBrand(id)),
  };
}
