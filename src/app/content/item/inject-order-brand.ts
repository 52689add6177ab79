import { inject } from '@angular/core';
import { CartStore, OrderSalePointStateService } from '../../order/params';
import type { OrderBrand } from '../../ui/link-actions';

/** What a link in an item's text may change of the order. */
export function injectOrderBrand(): OrderBrand {
  const cart = inject(CartStore);
  const place = inject(OrderSalePointStateService);
  return {
    get brandId() {
      return place.brandId;
    },
    setBrandId: (id) => cart.setBrandId(id),
    clear: () => cart.clear(),
  };
}
