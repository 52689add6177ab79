import { inject } from '@angular/core';
import type { OrderBrand } from '../../ui/link-actions';
import { CartStore } from '../params';
import { OrderService } from '../set-up';
import { OrderSalePointStateService } from '../type-and-place';

/** What a link in a brand's text may change of the order. */
export function injectOrderBrand(): OrderBrand {
  const cart = inject(CartStore);
  const order = inject(OrderService);
  const place = inject(OrderSalePointStateService);
  return {
    get brandId() {
      return place.brandId;
    },
    async take(id) {
      // Where the shop has only one brand, the order may not name it.
      if (place.brandId && String(place.brandId) !== id) {
        const answer = order.checkEmptyCart() ? 'new' : await order.suggestNewOrder();
        if (answer !== 'new') return !!answer;
        await cart.clear();
      }
      cart.setBrandId(id);
      return true;
    },
  };
}
