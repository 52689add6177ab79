import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { readServerDate } from '../../core/dates';
import type { CartParams, OrderTimeWish } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { OrderType } from '../../core/platform';
import type { ServerState } from '../../core/server';
import { OrderStateService, Store } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { ShopSettingsUtilsService } from '../settings/shop-settings-utils-service';
import { OrderTelling } from '../telling/order-telling';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { CartStateService } from './cart-state-service';
import { CartStore } from './cart-store';
import { OrderCommentStateService } from './order-comment-state-service';
import { OrderDateTimeStateService } from './order-date-time-state-service';
import { OrderParamsPaymentsStateService } from './order-params-payments-state-service';
import { NO_CUTLERY, OrderParamsUserInfoStateService } from './order-params-user-info-state-service';

/** Brings the order parameters back at the start. */
@Injectable({ providedIn: 'root' })
export class CartParamsRestore {
  private readonly states = inject(Store);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly org = inject(OrgService);
  private readonly orderState = inject(OrderStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly salePoints = inject(ShopSettingsUtilsService);
  private readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly cartState = inject(CartStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly comment = inject(OrderCommentStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly payments = inject(OrderParamsPaymentsStateService);
  private readonly telling = inject(OrderTelling);

  /**
   * Applies the saved parameters at once, without a request. Call the returned function when the server has said what
   * it keeps of the order: type, place, brand and city are then taken from the server. The saved ones stay if the guest
   * has changed them since, or if the server never heard of them.
   *
   * A tapped showcase comes back with a filled cart (`hasDishes`), and on a page of its own that is loaded anew: a mere
   * look must not make it the whole menu. Where there is no whole one, it always comes back.
   */
  loadCartParams(saved: CartParams | null | undefined, hasDishes: boolean): (kept: ServerState) => void {
    const hadType = !!this.orderType.type;
    const isNewer = !!saved && this.telling.isUntold;
    if (saved) this.loadSaved(saved, hasDishes);
    const restored = this.cartStore.cartParams;

    return (kept) => {
      const now = this.cartStore.cartParams;
      const isUntouched = (...keys: (keyof CartParams)[]) => keys.every((key) => now[key] === restored[key]);
      this.states.batch(() => {
        if (isUntouched('orderType', 'orderSalePoint', 'deliveryAddressId')) {
          if (!hadType && !isNewer) this.orderType.clearType(); // makes room for the server's type
          if (this.org.isDantry) this.loadShowCase(kept.showcase_id);
          if (saved && !isNewer) this.loadKeptPlace(kept);
          // The time is taken from the saved copy, which is newer than the server's. Copies of earlier versions had no
          // time.
          if (saved && isUntouched('timeWish')) {
            this.loadTime(saved.timeWish === undefined ? wishOf(kept) : now.timeWish);
          }
        }
        if (isNewer) return;
        if (saved && isUntouched('brandId')) this.cartStore.setBrandId(kept.brand_id ?? null);
        if (isUntouched('cityId') && kept.city_id) this.place.setCityId(kept.city_id);
      });
    };
  }

  private loadSaved(saved: CartParams, hasDishes: boolean): void {
    this.loadPlace(saved.orderSalePoint?.id, saved.deliveryAddressId);
    if (saved.buyer) this.userInfo.setBuyer(saved.buyer);
    this.userInfo.setCustomer(saved);
    this.userInfo.setPersons(saved.persons);
    this.userInfo.setCutlery(saved.cutlery ?? NO_CUTLERY);
    this.comment.setComment(saved.comment);
    this.comment.setRequiredComment(saved.requiredComment);
    this.cartState.setChangeFrom(saved.changeFrom);
    this.cartState.setWriteOffBonus(saved.writeOffBonus);
    this.cartState.setPromocode(saved.promocode);
    this.cartState.setPaymentType(saved.paymentType);
    this.payments.restore(saved.lastPaymentTypes);
    const { acquiringCardId: card = null } = saved;
    if (card !== null) {
      this.cartState.setAcquiringCardId(card || null); // empty for another card
      this.cartState.setAcquiringCardChanged(true);
    }
    const isWanted = hasDishes || !this.org.hasWholeMenu(saved.brandId);
    if (isWanted || this.isNamedByPage(saved.showCaseId)) this.loadShowCase(saved.showCaseId);
    this.loadOrderType(saved.orderType?.code);
    this.loadTime(saved.timeWish);
    this.place.setBrandId(saved.brandId);
    if (saved.cityId && !this.place.cityId) this.place.setCityId(saved.cityId);
  }

  private loadKeptPlace(kept: ServerState): void {
    this.loadPlace(kept.takeaway_physical_sale_point_id, kept.address_id);
    this.loadOrderType(OrderType.getCodeByValue(kept.type ?? ''));
  }

  /** Who brings to the address, and until when, has to be asked anew: it may have changed. */
  private loadPlace(salePointId?: string | null, addressId: string | null = null): void {
    this.place.setOrderSalePoint(this.salePoints.findSalePoint(salePointId));
    if (addressId === this.place.deliveryAddressId) return; // it is asked already
    this.place.setDeliveryAddressId(addressId);
    this.place.setDeliverySalePointId(null);
  }

  /** Call it after type and place are set: their hours decide whether the time can still be had. */
  private loadTime(wish?: OrderTimeWish | null): void {
    const date = readServerDate(wish?.date);
    this.dateTime.restoreWish(wish && date ? { ...wish, date } : null);
  }

  /** Sets the type if there is none yet, and if the shop still offers it. */
  private loadOrderType(code?: number | null): void {
    if (this.orderType.type) return;
    // Which types are offered depends on whether the buyer sits at a table, and the start may not have looked yet.
    this.shop.updateOrderTypes();
    const type = this.cartStore.correctOrderTypes.find((offered) => offered.code === code);
    if (!type) return;
    this.orderType.setType(type);
    const [showCaseId] = this.orderType.showCaseIds;
    if (showCaseId && type.needSalePoint) this.loadTypeOfShowCase(showCaseId); // it also says how the time is chosen
  }

  private isNamedByPage(showCaseId?: string): boolean {
    const { queryParams } = this.router.parseUrl(this.location.path());
    return Object.values(queryParams).includes(showCaseId);
  }

  /**
   * Sets the showcase that the guest has tapped, unless the shop has given it up. At a table this is not needed: it
   * brings its own.
   */
  private loadShowCase(id?: string | null): void {
    if (!id || id === this.orderState.getShowCaseId()) return;
    const { showCases } = this.shop;
    if (showCases.length && !showCases.some((showCase) => showCase.id === id)) return;
    if (this.org.isDantry) this.loadTypeOfShowCase(id);
    if (!this.cartState.showCaseIdFromBtn) this.cartState.setShowCaseIdFromBtn(id);
  }

  /** For the brand dantry the showcase decides the order type. If a showcase has none, the type stays open. */
  private loadTypeOfShowCase(showCaseId: string): void {
    try {
      this.orderType.setType(new OrderType(...this.shop.getDeliveryOverrideTypeItems(showCaseId)));
    } catch (error) {
      console.warn(error);
    }
  }
}

/** The time that the guest has chosen, as the server keeps it. */
function wishOf(kept: ServerState): OrderTimeWish | null {
  const { is_nearest_delivery_time, delivery_interval, delivery_date } = kept;
  if (is_nearest_delivery_time !== false) return null;
  const { actual_day, ...intervalPeriod } = delivery_interval ?? {};
  const date = readServerDate(actual_day ?? (delivery_date && `${delivery_date}Z`));
  return date ? { date, intervalPeriod } : null;
}
