import { inject, Injectable } from '@angular/core';
import type { Cart } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import { type EditOrderRequest, type PlaceOrderRequest, StatefullService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { PaymentCard } from '../cards/payment-card';
import { CartCalculation } from '../cart/cart-calculation';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { PaymentTypeCode } from '../params/payment-type-code';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';

/** What the server is sent to place an order. */
@Injectable({ providedIn: 'root' })
export class OrderRequest {
  private readonly serverState = inject(StatefullService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly calculation = inject(CartCalculation);
  private readonly card = inject(PaymentCard);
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
      changeFrom: this.paymentType === PaymentTypeCode.CASH ? cartState.changeFrom : 0,
      payment_type: this.paymentType,
      writeOffType: calculation.getWriteOffType(),
      write_off_bonus: this.writeOffBonus,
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

  /** The same as an addition to the order that is open at the table. */
  async addTo(order_id: string, request: PlaceOrderRequest): Promise<EditOrderRequest> {
    const { type } = await this.serverState.get();
    return { ...request, order_id, order_type: OrderType.getCodeByValue(type ?? '') };
  }

  /** A table's bill is brought by the waiter: the page does not ask how it will be paid, and nothing is paid online. */
  private get paymentType(): string {
    if (!this.isOnBill) return this.cartStore.paymentType;
    const offered = Object.keys(this.cartStore.correctPaymentTypes);
    return offered.find((code) => code !== PaymentTypeCode.CARD_ONLINE) ?? offered[0] ?? '';
  }

  /** What the guest has been shown, where the bonuses are the guest's to choose. */
  private get writeOffBonus(): number {
    const { writeOffBonus, calcedCart } = this.cartState;
    if (this.calculation.getWriteOffType() === 'max') return writeOffBonus;
    return Math.min(writeOffBonus, calcedCart.writeOffBonus ?? writeOffBonus);
  }

  /**
   * It may be charged without another word, so it goes along only where the order page has shown that it pays: not for a
   * table's bill, nor where the shop offers no way to pay.
   */
  get savedCard(): Pick<PlaceOrderRequest, 'card_id'> {
    const card_id = this.cartStore.correctPaymentTypesCount > 0 && this.paysOnline && this.card.id();
    return card_id ? { card_id } : {};
  }

  private get paysOnline(): boolean {
    return !this.isOnBill && this.cartStore.isCardPayment;
  }

  private get isOnBill(): boolean {
    return !!this.orderState.table?.isAddOrderAllow;
  }

  /** Pays with a new card that is to be kept. */
  getIsAllowBindCard(): boolean {
    const { isActive, isBind } = this.cartState.newCardPayment;
    return isActive && isBind && this.paysOnline && !this.card.id();
  }
}
