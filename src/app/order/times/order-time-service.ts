import { computed, inject, Injectable, signal } from '@angular/core';
import type { IntervalPeriod, OrderTimeWish } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { ApiService } from '../../core/server';
import { Latest } from '../../core/start';
import { atMinute, minuteOf, plusMinutes } from '../moments/moments';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { computeOrderTime, NO_TIME, type OrderTimeRules, timeAtTable } from './compute-order-time';
import { activeWindows, isAhead, isSameWindow, remoteDays, withoutPast } from './delivery-intervals';
import { MinuteClock } from './minute-clock';
import { canOrderFor, isNearestTime, roundUpToStep } from './order-hours';
import type { OrderTimeResult } from './order-time';

/**
 * When an order may be timed, by the shop's settings, the type and the weekly schedule of the current order, and the
 * clock. Nothing of it is kept: a template, `computed` or `effect` that asks follows them all.
 */
@Injectable({ providedIn: 'root' })
export class OrderTimeService {
  private readonly api = inject(ApiService);
  private readonly org = inject(OrgService);
  private readonly clock = inject(MinuteClock);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly shop = inject(ShopSettingsStore);

  private readonly latest = new Latest();
  /** Null until the server has answered. */
  private readonly remoteDeliveryIntervals = signal<IntervalPeriod[][] | null>(null);
  private readonly isAsking = signal(false);

  private readonly rules = computed<OrderTimeRules>(() => {
    const { shop } = this;
    const { isDelivery, isInInstitution } = this.orderType;
    const isInterval = shop.delivery_type === 'interval' && !isInInstitution;
    const minutes = (value = 0) => (isInterval ? 0 : Number(value));
    const remote = this.useRemoteIntervals && this.remoteDeliveryIntervals();
    return {
      schedule: shop.fullDeliveryTime ?? {},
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

  /** The time that the order gets for the guest's wish, and what the picker may offer. Empty without a schedule. */
  getTimeFor(wish: OrderTimeWish | null): OrderTimeResult {
    const now = this.clock.now();
    if (this.orderType.isInInstitution) return timeAtTable(this.rules(), now);
    if (!this.shop.hasDeliveryTime) return { ...NO_TIME, isNearestTime: !wish };
    const result = computeOrderTime(this.rules(), wish, now);
    // Under the override a day is picked, at whatever time of day.
    return this.isDayWished ? { ...result, isNearestTime: !wish } : result;
  }

  /** Whether the order gets the time that the guest has chosen. Unknown hours refuse nothing. */
  canHave(wish: OrderTimeWish): boolean {
    if (this.orderType.isInInstitution || !this.shop.hasDeliveryTime) return true;
    if (!this.areWindowsKnown) return isAhead(wish.intervalPeriod, this.clock.now());
    const { date, intervalPeriod } = this.getTimeFor(wish);
    if (!date) return false;
    const isSameDay = atMinute(date, 0).getTime() === atMinute(wish.date, 0).getTime();
    if (this.org.isDantry) return isSameDay;
    return this.rules().isInterval
      ? isSameDay && isSameWindow(wish.intervalPeriod, intervalPeriod)
      : minuteOf(date) === minuteOf(wish.date);
  }

  /** Brings clock and delivery windows up to date. Without an answer the windows of the last one stay. */
  async refresh(): Promise<void> {
    this.clock.refresh();
    if (!this.useRemoteIntervals || !this.shop.hasDeliveryTime) return;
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

  /** Only oddrin's server has to name them first. */
  get areWindowsKnown(): boolean {
    return !this.useRemoteIntervals || !!this.remoteDeliveryIntervals();
  }

  /** The first delivery windows are on their way: whether there is a time is not known yet. */
  get isAwaitingWindows(): boolean {
    return this.isAsking() && !this.areWindowsKnown;
  }

  checkDateOnCorrect(date: Date): boolean {
    return (
      this.isDayWished || (this.shop.hasDeliveryTime && canOrderFor(this.rules(), date, this.clock.now()))
    );
  }

  /** Whether the date is the nearest time that can be ordered for. */
  getNearestTimeValue(date: Date): boolean {
    return (
      !this.isDayWished && this.shop.hasDeliveryTime && isNearestTime(this.rules(), date, this.clock.now())
    );
  }

  /** The order is ready today after the usual wait: no later opening stands between. */
  isReadyAtOnce(date: Date): boolean {
    const now = this.clock.now();
    const { wait, step } = this.rules();
    const isToday = date.toDateString() === now.toDateString();
    return isToday && date <= roundUpToStep(plusMinutes(now, wait), step);
  }

  private get isDayWished(): boolean {
    return this.org.isDantry && this.shop.delivery_type === 'time';
  }

  /** The brand oddrin has its delivery windows from the server, day by day. */
  private get useRemoteIntervals(): boolean {
    return this.org.isOddrin;
  }
}
