import { inject, Injectable } from '@angular/core';
import type { IntervalPeriod } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { ApiService } from '../../core/server';
import type { OrderTimeWish } from '../../core/store';
import { DeliveryOverrideService } from '../override/delivery-override-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { computeOrderTime, type OrderTimeRules, timeAtTable } from './compute-order-time';
import { isSameWindow, nearestIntervalStart, remoteDays, withoutPast } from './delivery-intervals';
import { atMinute, minuteOf, plusMinutes } from './moments';
import { canOrderFor, earliestOrder, isNearestTime, roundUpToStep } from './order-hours';
import type { OrderTimeRequest, OrderTimeResult } from './order-time';

/** When an order may be timed, by the shop's settings and the weekly schedule of the current order. */
@Injectable({ providedIn: 'root' })
export class OrderTimeService {
  private readonly api = inject(ApiService);
  private readonly org = inject(OrgService);
  private readonly override = inject(DeliveryOverrideService);
  private readonly shop = inject(ShopSettingsStore);

  private remoteDeliveryIntervals: IntervalPeriod[][] | null = null;
  private nearStartPeriodForInterval?: Date;
  /** Of the latest computation: the waits of a delivery and of other orders differ. */
  private isDelivery = false;

  /** Null while the current order has no schedule. */
  async updateOrderTime(request: OrderTimeRequest): Promise<OrderTimeResult | null> {
    if (request.isAtTable) return timeAtTable(this.rules(new Date(), false), new Date());
    if (!this.shop.hasDeliveryTime) return null;
    if (request.shouldGetRemoteData && this.useRemoteIntervals) await this.loadRemoteIntervals();
    this.isDelivery = !!request.isDelivery;
    const now = new Date();
    const rules = this.rules(now);
    this.nearStartPeriodForInterval = nearestIntervalStart(
      rules.activePeriods,
      now,
      this.nearStartPeriodForInterval,
    );
    return computeOrderTime(rules, request, now, this.nearStartPeriodForInterval);
  }

  checkDateOnCorrect(date: Date): boolean {
    return this.shop.hasDeliveryTime && canOrderFor(this.rules(), date, new Date());
  }

  /** Whether the date is the nearest time that can be ordered for. */
  getNearestTimeValue(date: Date): boolean {
    return this.shop.hasDeliveryTime && isNearestTime(this.rules(), date, new Date());
  }

  /** Whether the time is the one that the guest has chosen. Under the override only the day was. */
  isSameTime(wish: OrderTimeWish, { date, intervalPeriod }: OrderTimeResult): boolean {
    if (!date) return false;
    const isSameDay = atMinute(date, 0).getTime() === atMinute(wish.date, 0).getTime();
    if (this.override.isNeedOverride) return isSameDay;
    return this.shop.delivery_type === 'interval'
      ? isSameDay && isSameWindow(wish.intervalPeriod, intervalPeriod)
      : minuteOf(date) === minuteOf(wish.date);
  }

  /** The order is ready today after the usual wait: no later opening stands between. */
  isReadyAtOnce(date: Date): boolean {
    const now = new Date();
    const { wait, step } = this.rules(now);
    const isToday = date.toDateString() === now.toDateString();
    return isToday && date <= roundUpToStep(plusMinutes(now, wait), step);
  }

  /** Null when no weekday is open. */
  getMinDate(): Date | null {
    return earliestOrder(this.rules(), new Date());
  }

  /** Without an answer the windows of the last one stay. */
  private async loadRemoteIntervals(): Promise<void> {
    try {
      this.remoteDeliveryIntervals = remoteDays((await this.api.deliveryInterval({})).intervals ?? {});
    } catch (error) {
      console.warn(error);
    }
  }

  /** The brand oddrin has its delivery windows from the server, day by day. */
  private get useRemoteIntervals(): boolean {
    return this.org.isOddrin;
  }

  private rules(now = new Date(), isInterval = this.shop.delivery_type === 'interval'): OrderTimeRules {
    const { shop } = this;
    const minutes = (value = 0) => (isInterval ? 0 : Number(value));
    return {
      schedule: shop.fullDeliveryTime ?? {},
      isInterval,
      wait: minutes(this.isDelivery ? shop.delivery_time_min_minutes : shop.creating_order_time_minutes),
      step: minutes(shop.delivery_time_step_minutes),
      openingMargin: minutes(shop.min_order_time_from_outlet_work),
      closingMargin: minutes(shop.time_during_close_outlet),
      addDays: Number(shop.delivery_add_days ?? 0),
      activePeriods: shop.interval_periods.filter(({ is_active }) => is_active),
      remoteDays:
        this.useRemoteIntervals && this.remoteDeliveryIntervals
          ? withoutPast(this.remoteDeliveryIntervals, now)
          : null,
      dayOnly:
        isInterval && this.override.isNeedOverride ? (shop.interval_settings?.interval_days ?? []) : null,
    };
  }
}
