import { inject } from '@angular/core';
import type { OrderBrand } from '../../ui/link-actions';
import { CartStore, OrderSalePointStateService } from '../params';

/** What a link in a brand's text may change of the order. */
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
