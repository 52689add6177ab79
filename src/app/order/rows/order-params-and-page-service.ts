import { inject, Injectable } from '@angular/core';
import { OrgService } from '../../core/organisation';
import { OrderType, OrderTypeAddressLabel } from '../../core/platform';
import type { DeliveryAddress } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { DeliveryAddressService } from '../addresses/delivery-address-service';
import { CartStore, ONLY_IN_CAFE } from '../params/cart-store';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { RefusedTime } from '../params/refused-time';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import type { OrderTimeChoice } from '../times/order-time';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

/** The keys of the texts, by the order type's test that is true. */
const TIME_HEADERS = {
  isDelivery: 'order.dateHeader.dateAndTime.delivery',
  isTakeAway: 'order.dateHeader.dateAndTime.takeaway',
  isPreorder: 'order.dateHeader.dateAndTime.preorder',
  isOrderInShop: 'order.dateHeader.dateAndTime.order',
};

/** Texts and rules that the sheet of order parameters shares with the order page. */
@Injectable({ providedIn: 'root' })
export class OrderParamsAndPageService {
  private readonly org = inject(OrgService);
  private readonly texts = inject(VariablesStateService);
  private readonly addresses = inject(DeliveryAddressService);
  private readonly cartStore = inject(CartStore);
  private readonly comment = inject(OrderCommentStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly refusedTime = inject(RefusedTime);
  private readonly shop = inject(ShopSettingsStore);

  // ── Which rows there are ──

  get isAddressShown(): boolean {
    const { type } = this.orderType;
    return !!(type?.needSalePoint || type?.isDelivery);
  }

  /**
   * With `asksForInterval` the row is also shown for a delivery window when the shop hides the time or has none yet.
   */
  isTimeShown(asksForInterval = true): boolean {
    const isInterval = this.shop.delivery_type === 'interval';
    if (this.org.isDantry && !isInterval) return false;
    const hasTime =
      !this.shop.hide_mobile_app_delivery_time &&
      this.cartStore.orderTime.hasDeliveryTime &&
      !!this.dateTime.date;
    return hasTime || (isInterval && asksForInterval);
  }

  // ── Texts ──

  /** Why there is nothing to order, whatever the guest fills in. Empty where there is. */
  get refusal(): string {
    if (!this.cartStore.takesOrders) return ONLY_IN_CAFE;
    if (!this.cartStore.isTimeMissing || this.cartStore.orderTime.isAwaitingWindows) return '';
    return this.orderType.isDelivery
      ? 'Доставки на сегодня больше нет.'
      : 'Заказов на сегодня больше не принимаем.';
  }

  getAddressHeader(): string {
    if (this.org.isDantry) return this.text('order.addressHeader');
    const { type, currentType } = this.orderType;
    if (type?.isBooking) return this.text('modal.orderParams.bookingAddressLabel');
    return currentType && this.text(OrderTypeAddressLabel[currentType]);
  }

  getAddressDescription(addresses: DeliveryAddress[]): string {
    const { type } = this.orderType;
    const { deliveryAddressId, orderSalePoint } = this.place;
    if (type?.isDelivery) {
      return deliveryAddressId
        ? this.addresses.getAddressTitle(addresses, deliveryAddressId)
        : this.text('order.address.empty');
    }
    if (type?.isTakeAway) return orderSalePoint?.name ?? this.text('order.address.takeAway');
    if (type?.isPreorder) return orderSalePoint?.name ?? this.text('order.address.preorder');
    if (type?.isBooking) return orderSalePoint?.name ?? this.text('global.addressNotFilled');
    return '';
  }

  getTimeHeader(): string {
    if (this.org.isDantry) return this.text('order.dateHeader.implicit');
    const { type, currentType } = this.orderType;
    if (type?.isBooking) return this.text(TIME_HEADERS.isOrderInShop);
    return currentType && this.text(TIME_HEADERS[currentType]);
  }

  getContactHeader(): string {
    return this.text(`order.contactHeader.${this.orderType.isDelivery ? 'contactData' : 'yourData'}`);
  }

  getContactDescription(): string {
    return this.userInfo.getName()
      ? this.userInfo.getFullName()
      : this.text('order.contactDescription.fullName');
  }

  getTypePaymentName(code: string): string {
    const names: Record<string, string | undefined> = this.cartStore.correctPaymentTypes;
    return names[code] ?? this.text('order.selectPaymentTypeLabel');
  }

  getCommentAreaName(kind: 'title' | 'placeholder'): string {
    const name = this.isTableNumberAsked ? 'tableNumber' : kind === 'title' ? 'orderComment' : 'comment';
    return this.text(`order.commentAreaPlaceholder.${name}`);
  }

  // ── Reactions: to be run when what they depend on changes, never while drawing ──

  /** Makes the comment required where it holds the number of the table. */
  updateRequiredComment(): void {
    if (this.comment.requiredComment !== this.isTableNumberAsked) {
      this.comment.setRequiredComment(this.isTableNumberAsked);
    }
  }

  /**
   * Call it before the order type changes: the number of a table is no comment for another type, and the other way
   * round.
   */
  clearComments(newTypeCode: number): void {
    const { type } = this.orderType;
    if (!type || !newTypeCode || !this.org.isTavrin) return;
    if (type.isPreorder !== (newTypeCode === OrderType.TYPE_PREORDER)) this.comment.setComment('');
  }

  /** Stores the time that the buyer has chosen, or tells them why it cannot be had. */
  async changeOrderTime(choice: OrderTimeChoice): Promise<void> {
    if (!this.cartStore.checkAndChangeOrderTime(choice)) await this.refusedTime.tell();
  }

  /** The brand tavrin brings pre-orders to a table, and asks for its number in the comment. */
  private get isTableNumberAsked(): boolean {
    return this.org.isTavrin && !!this.orderType.type?.isPreorder;
  }

  private text(key: string): string {
    return this.texts.getVariable(key);
  }
}
