import { inject, Injectable } from '@angular/core';
import { OrderState } from '../store/app/order-state';
import { OrderDateTimeState } from '../store/order/order-date-time-state';
import { OrderSalePointState } from '../store/order/order-sale-point-state';
import { OrderTypeState } from '../store/order/order-type-state';
import { Store } from '../store/store';

/**
 * On what prices, dishes and categories depend, besides the request for them: how, where, from whom and for when the
 * guest orders, and the day on which they ask. Whoever keeps an answer of the shop, or has one in sight, asks here
 * whether it still holds.
 */
@Injectable({ providedIn: 'root' })
export class MenuTerms {
  private readonly states = inject(Store);

  /** The same text for the same terms. */
  get now(): string {
    return this.chosen + new Date().toDateString();
  }

  /** The same without the day: what the guest has chosen. */
  get chosen(): string {
    const { deskNumber, physicalSalePoint } = this.states.record(OrderState);
    const { orderType } = this.states.record(OrderTypeState);
    const { brandId, cityId, deliveryAddressId, orderSalePoint } = this.states.record(OrderSalePointState);
    const { wish } = this.states.record(OrderDateTimeState);
    // The order gets the type and the place of its table only with the first dish.
    const isAtTable = deskNumber && (!orderType || orderType.isOrderInShop);
    const place = isAtTable
      ? [deskNumber, physicalSalePoint?.id]
      : [orderType?.code, orderType?.isDelivery ? deliveryAddressId : orderSalePoint?.id];
    return JSON.stringify([place, brandId, cityId, wish]);
  }
}
