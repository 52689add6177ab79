import { inject, Injectable } from '@angular/core';
import type { Cart } from '../../core/order-records';
import type { OrderType } from '../../core/platform';
import type { PlaceOrderRequest } from '../../core/server';
import { MetricaService } from '../../shell/analytics';
import { EcomGoalCode, OrderProcessingStatus, WexorService } from '../../shell/events';
import { toEcomItems } from '../cart/cart-reports';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { OrderEventTypeConverter } from './order-event-type-converter';
import { quietly } from './quietly';

/** What the marketing events service and the analytics SDK hear of an order. It never fails. */
@Injectable({ providedIn: 'root' })
export class OrderReports {
  private readonly metrica = inject(MetricaService);
  private readonly wexor = inject(WexorService);

  placed(request: PlaceOrderRequest, cart: Cart, type: OrderType | null, order: PlacedOrder): Promise<void> {
    return quietly(() => this.reportOrder(request, cart, type, order));
  }

  paid({ order_id }: PlacedOrder): Promise<void> {
    return quietly(() => this.wexor.getEvents().goal(EcomGoalCode.PayOrder, { item_id: order_id }));
  }

  private async reportOrder(
    request: PlaceOrderRequest,
    cart: Cart,
    type: OrderType | null,
    order: PlacedOrder,
  ): Promise<void> {
    const { phone, date, payment_type, promocodeText: promocode, items } = request;
    const { order_id } = order;
    const events = this.wexor.getEvents();
    events.goal(EcomGoalCode.PlaceOrder, {
      item_id: order_id,
      phone,
      date,
      payment_type,
      promocode,
      order_type: type?.code,
      sum: cart.sum,
      items: items.map(({ id, count }) => ({ item_id: id, item_quantity: count })),
    });
    const isBrought = type?.isDelivery || type?.isTakeAway;
    events.orderStatus({
      order_id,
      status: OrderProcessingStatus.InProcessing,
      phone,
      payment: {
        type: OrderEventTypeConverter.convertPaymentType(Number(payment_type)),
        sum: cart.sum,
        discount: order.discount_korvala ?? 0,
        currency: 'RUB',
        promocode,
      },
      delivery: isBrought
        ? { type: OrderEventTypeConverter.convertDeliveryType(type.code), date, address: null }
        : null,
      items: toEcomItems(cart.products),
    });

    await this.metrica.event(this.metrica.map.order_has_created);
    const units = Object.values(cart.products).flatMap(({ product, count }) =>
      Array.from({ length: Math.ceil(count) }, () => ({
        id: product.id,
        productName: product.name,
        orderId: order_id,
      })),
    );
    await this.metrica.buyItems(units);
  }
}
