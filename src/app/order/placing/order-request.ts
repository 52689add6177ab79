import { inject, Injectable } from '@angular/core';
import type { Cart } from '../../core/order-records';
import type { PlaceOrderRequest } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { CartCalculation } from '../cart/cart-calculation';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderSalePointStateService } from '../params/order-sale-point-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';

/** What the server is sent to place an order. */
@Injectable({ providedIn: 'root' })
export class OrderRequest {
  private readonly shop = inject(ShopSettingsStore);
  private readonly calculation = inject(CartCalculation);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly comment = inject(OrderCommentStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);

  build({ products }: Cart): PlaceOrderRequest {
    const { calculation, cartState, userInfo, dateTime } = this;
    const { order_time = null, physical_sale_point_id } = calculation.getOrderParams();
    return {
      phone: userInfo.getPhone(),
      name: userInfo.getName(),
      surname: userInfo.getSurname(),
      middle_name: userInfo.getMiddleName(),
      date: calculation.getDeliveryDate(true),
      comment: this.comment.comment,
      changeFrom: cartState.changeFrom,
      payment_type: cartState.paymentType,
      writeOffType: calculation.getWriteOffType(),
      write_off_bonus: cartState.writeOffBonus,
      promocodeText: cartState.promocode,
      items: calculation.spawnRequestItems(products),
      delivery_type: this.shop.delivery_type ?? '',
      interval_period: dateTime.intervalPeriod,
      persons: userInfo.getPersons(),
      cutlery: this.shop.is_cutlery_enabled ? { ...userInfo.getCutlery() } : null,
      is_nearest_delivery_time: dateTime.isNearestTime,
      brand_id: this.place.brandId,
      order_time,
      allowCardBinding: this.getIsAllowBindCard(),
      ...this.savedCard,
      physical_sale_point_id,
    };
  }

  /**
   * It may be charged without another word, so it goes along only where the order page has shown how the order is paid:
   * not for a table's bill, which the waiter brings, nor where the shop offers no way to pay.
   */
  private get savedCard(): Pick<PlaceOrderRequest, 'card_id'> {
    const { acquiringCardId } = this.cartState;
    const isShown = !this.orderState.table?.isAddOrderAllow && this.cartStore.correctPaymentTypesCount > 0;
    return acquiringCardId && isShown ? { card_id: acquiringCardId } : {};
  }

  /** Pays with a new card that is to be kept. */
  getIsAllowBindCard(): boolean {
    const { isActive, isBind } = this.cartState.newCardPayment;
    return isActive && isBind && !this.cartState.acquiringCardId;
  }
}
