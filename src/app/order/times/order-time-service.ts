import { computed, inject, Injectable, signal } from '@angular/core';
import type { IntervalPeriod, OrderTimeWish } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { ApiService } from '../../core/server';
import { Latest } from '../../core/start';
import { OrderDateTimeState, Store } from '../../core/store';
import { atMinute, minuteOf, plusMinutes } from '../moments/moments';
import { WEEKDAYS } from '../moments/weekday-numbers';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { ShopSettingsUtilsService } from '../settings/shop-settings-utils-service';
import { type FullDeliveryTime, readSchedule } from '../settings/working-time-schedule';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { computeOrderTime, NO_TIME, type OrderTimeRules, timeAtTable } from './compute-order-time';
import { activeWindows, isAhead, isSameWindow, remoteDays, withoutPast } from './delivery-intervals';
import { MinuteClock } from './minute-clock';
import { canOrderFor, isNearestTime, opensBetween, roundUpToStep } from './order-hours';
import type { OrderTimeResult } from './order-time';

/**
 * Works out at which times the current order can be had, from the shop's settings, the order's type and place, and the
 * clock. It keeps none of this: a template, `computed` or `effect` that asks follows all of them.
 */
@Injectable({ providedIn: 'root' })
export class OrderTimeService {
  private readonly api = inject(ApiService);
  private readonly org = inject(OrgService);
  private readonly clock = inject(MinuteClock);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly states = inject(Store);
  private readonly utils = inject(ShopSettingsUtilsService);

  private readonly latest = new Latest();
  /** Null until the server has answered. */
  private readonly remoteDeliveryIntervals = signal<IntervalPeriod[][] | null>(null);
  private readonly isAsking = signal(false);
  private readonly refreshes = signal(0);

  /** The hours of the whole shop, of the sale point that delivers to the address, or of the chosen sale point. */
  private readonly hours = computed<FullDeliveryTime | null>(() => {
    const { isDelivery, isInInstitution } = this.orderType;
    if (isInInstitution || (isDelivery && !this.shop.is_salepoint_autodetecting)) return this.hoursOfShop;
    const hours = isDelivery
      ? this.states.field(OrderDateTimeState, 'deliverySalePointOrderTime')
      : this.place.orderSalePoint?.order_time;
    const schedule = readSchedule(hours);
    return schedule && this.utils.getDeliveryTime(schedule, WEEKDAYS);
  });

  private readonly rules = computed<OrderTimeRules>(() => {
    const { shop } = this;
    const { isDelivery, isInInstitution } = this.orderType;
    const isInterval = shop.delivery_type === 'interval' && !isInInstitution;
    const minutes = (value = 0) => (isInterval ? 0 : Number(value));
    const remote = this.useRemoteIntervals && this.remoteDeliveryIntervals();
    return {
      schedule: this.hours() ?? {},
      isInterval,
      wait: minutes(isDelivery ? shop.delivery_time_min_minutes : shop.creating_order_time_minutes),
      step: minutes(shop.delivery_time_step_minutes),
      openingMargin: minutes(shop.min_order_time_from_outlet_work),
      closingMargin: minutes(shop.time_during_close_outlet),
      addDays: Number(shop.delivery_add_days ?? 0),
      activePeriods: activeWindows(shop.interval_periods),
      remoteDays: remote ? withoutPast(remote, this.clock.now()) : null,
      dayOnly: isInterval && this.org.isDantry ? (shop.interval_settings?.interval_days ?? []) : null,
    };
  });

  /** The weekly hours that limit the time of the current order; null where they are unknown. */
  get fullDeliveryTime(): FullDeliveryTime | null {
    return this.hours();
  }

  get hasDeliveryTime(): boolean {
    return !!this.hours();
  }

  /**
   * The time that the order gets when the guest wants this one, and what the picker may offer. Empty when the hours are
   * not known.
   */
  getTimeFor(wish: OrderTimeWish | null): OrderTimeResult {
    const now = this.clock.now();
    if (this.orderType.isInInstitution) return timeAtTable(this.rules(), now);
    if (!this.hasDeliveryTime) return { ...NO_TIME, isNearestTime: !wish };
    const result = computeOrderTime(this.rules(), wish, now);
    // For the brand dantry only a day is chosen, so its time of day says nothing.
    return this.isDayWished ? { ...result, isNearestTime: !wish } : result;
  }

  /** Whether the order can be had at the chosen time. True also as long as the hours are not known. */
  canHave(wish: OrderTimeWish): boolean {
    if (this.orderType.isInInstitution || !this.hasDeliveryTime) return true;
    if (!this.areWindowsKnown) return isAhead(wish.intervalPeriod, this.clock.now());
    const { date, intervalPeriod } = this.getTimeFor(wish);
    if (!date) return false;
    const isSameDay = atMinute(date, 0).getTime() === atMinute(wish.date, 0).getTime();
    if (this.org.isDantry) return isSameDay;
    return this.rules().isInterval
      ? isSameDay && isSameWindow(wish.intervalPeriod, intervalPeriod)
      : minuteOf(date) === minuteOf(wish.date);
  }

  /**
   * Brings the clock and the delivery windows up to date. When the server does not answer, the windows stay as they
   * were.
   */
  async refresh(): Promise<void> {
    this.clock.refresh();
    this.refreshes.update((count) => count + 1);
    if (!this.useRemoteIntervals || !this.hasDeliveryTime) return;
    const isLatest = this.latest.begin();
    this.isAsking.set(true);
    try {
      const { intervals } = await this.api.deliveryInterval({});
      if (isLatest()) this.remoteDeliveryIntervals.set(remoteDays(intervals ?? {}));
    } catch (error) {
      console.warn(error);
    } finally {
      if (isLatest()) this.isAsking.set(false);
    }
  }

  /** Changes with each `refresh`, for readers that must not follow every minute. */
  get refreshCount(): number {
    return this.refreshes();
  }

  /** False only for the brand oddrin, until the server has sent its delivery windows. */
  get areWindowsKnown(): boolean {
    return !this.useRemoteIntervals || !!this.remoteDeliveryIntervals();
  }

  /** The first delivery windows have not come yet, so it is not known whether there is a time. */
  get isAwaitingWindows(): boolean {
    return this.isAsking() && !this.areWindowsKnown;
  }

  checkDateOnCorrect(date: Date): boolean {
    return this.isDayWished || (this.hasDeliveryTime && canOrderFor(this.rules(), date, this.clock.now()));
  }

  /** Whether the date is the nearest time that can be had. */
  getNearestTimeValue(date: Date): boolean {
    return !this.isDayWished && this.hasDeliveryTime && isNearestTime(this.rules(), date, this.clock.now());
  }

  /** Whether the order is ready after the usual wait, today, and not only after the next opening. */
  isReadyAtOnce(date: Date): boolean {
    const now = this.clock.now();
    const { wait, step } = this.rules();
    const isToday = date.toDateString() === now.toDateString();
    return isToday && date <= roundUpToStep(plusMinutes(now, wait), step);
  }

  /** The shop has the same hours on every day. */
  private get hoursOfShop(): FullDeliveryTime {
    const { delivery_time_from, delivery_time_till } = this.shop;
    return Object.fromEntries(WEEKDAYS.map((day) => [day, { delivery_time_from, delivery_time_till }]));
  }

  /**
   * Whether the order's place closes between these two times. That says nothing to a guest at a table, who is inside.
   */
  isClosedBetween(earlier: Date, later: Date): boolean {
    return !this.orderType.isInInstitution && opensBetween(this.rules(), earlier, later);
  }

  private get isDayWished(): boolean {
    return this.org.isDantry && this.shop.delivery_type === 'time';
  }

  /** For the brand oddrin the server sends the delivery windows of each day. */
  private get useRemoteIntervals(): boolean {
    return this.org.isOddrin;
  }
}
