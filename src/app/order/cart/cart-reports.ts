import { inject, Injectable } from '@angular/core';
import type { Cart, CartProductRecord } from '../../core/order-records';
import { MetricaService } from '../../shell/analytics';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { CartStateService } from '../params/cart-state-service';
import type { CartProducts } from './cart';

/**
 * Reports run after the screen has shown the change of the cart, since an event may send a request at once. Their order
 * stays.
 */
const afterTheTap = (report: () => void): void => void setTimeout(report);

/** Tells the analytics SDK and the marketing events service what happens in the cart. */
@Injectable({ providedIn: 'root' })
export class CartReports {
  private readonly metrica = inject(MetricaService);
  private readonly wexor = inject(WexorService);
  private readonly cartState = inject(CartStateService);

  added({ id, name }: CartProductRecord): void {
    afterTheTap(() => void this.metrica.addCartItem(id, name));
  }

  removed({ id, name }: CartProductRecord): void {
    afterTheTap(() => void this.metrica.removeCartItem(id, name));
  }

  newLine(product: CartProductRecord): void {
    afterTheTap(() =>
      this.wexor.getEvents().goal(EcomGoalCode.AddProductToCart, {
        item_id: product.id,
        item_name: product.name,
        item_price_unit: product.price_unit,
        item_price: product.price,
        item_type: product.type,
      }),
    );
  }

  content({ products, sum, count }: Cart): void {
    const discount = this.cartState.calcedCart.discountKorvala ?? 0;
    afterTheTap(() => {
      this.wexor.dispatchEvent('client_event', {
        payload: { code: 'cart.state', payload: { sum, items_count: count } },
      });
      this.wexor.getEvents().cartState({ sum, discount, currency: 'RUB', items: toEcomItems(products) });
    });
  }
}

export function toEcomItems(products: CartProducts) {
  return Object.values(products).map(({ product, count }) => ({
    item_id: product.external_id ?? null,
    item_name: product.name,
    price: product.price,
    quantity: Math.abs(count),
  }));
}
