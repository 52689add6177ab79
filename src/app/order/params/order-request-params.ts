import { inject, Injectable } from '@angular/core';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderDateTimeStateService } from './order-date-time-state-service';

/** The order parameters on which prices and stock depend, as the requests of the cart and the catalogue carry them. */
@Injectable({ providedIn: 'root' })
export class OrderRequestParams {
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly orderType = inject(OrderTypeStateService);

  /** "2019-5-7 9:05" in the device's time; null without an order time. */
  get order_time(): string | null {
    return timeText(this.dateTime.date);
  }

  /**
   * The same for requests of the catalogue. It does not follow the clock: with each new time all menus would be loaded
   * anew.
   */
  get orderTimeOfMenus(): string | null {
    return timeText(this.dateTime.menuDate);
  }

  /** The sale point that serves the order; null at a table. */
  get physical_sale_point_id(): string | null {
    const { type } = this.orderType;
    const { deliverySalePointId, orderSalePoint } = this.place;
    if (type?.isDelivery) return deliverySalePointId || null;
    return (type?.needSalePoint && orderSalePoint?.id) || null;
  }
}

function timeText(date: Date | null): string | null {
  if (!date) return null;
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');
  return `${day} ${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}`;
}
