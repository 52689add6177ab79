import { inject, Injectable } from '@angular/core';
import type { SalePoint, Weekday, WorkingTimeSchedule, WorkingTimeToday } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { minuteOf } from '../moments/moments';
import { weekdayOf } from '../moments/weekday-numbers';
import { ShopSettingsStore } from './shop-settings-store';
import {
  describeDay,
  type FullDeliveryTime,
  mergeSchedules,
  toFullDeliveryTime,
} from './working-time-schedule';

/** Reads the working times of sale points. */
@Injectable({ providedIn: 'root' })
export class ShopSettingsUtilsService {
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);

  /** The main schedule, with the periods of the additional one added. */
  mergeOrderTimes(
    main: SalePoint['order_time'],
    additional?: SalePoint['order_time'],
  ): WorkingTimeSchedule | null {
    return mergeSchedules(main, additional);
  }

  getDeliveryTime(schedule: WorkingTimeSchedule, days: readonly Weekday[]): FullDeliveryTime {
    return toFullDeliveryTime(schedule, days);
  }

  getWorkingTimeForSalePoint(schedule: SalePoint['order_time'], today = new Date()): WorkingTimeToday {
    return describeDay(schedule, weekdayOf(today), {
      open: this.texts.getVariable('organizationSalePointList.openLabel'),
      from: this.texts.getVariable('global.fromLabelVar1'),
      to: this.texts.getVariable('global.toLabel'),
    });
  }

  /** Answers with copies that have the merged schedule and today's hours. The same list may come here many times. */
  getWorkingTime(salePoints: SalePoint[], today = new Date()): SalePoint[] {
    return salePoints.map((salePoint) => {
      const order_time = this.mergeOrderTimes(salePoint.order_time, salePoint.order_time_additional);
      return {
        ...salePoint,
        order_time,
        working_time_today: this.getWorkingTimeForSalePoint(order_time, today),
      };
    });
  }

  /** The sale point as the server last sent it, with all its hours. */
  findSalePoint(id?: string | null): SalePoint | null {
    const found = this.shop.orderSalePoints.filter((salePoint) => salePoint.id === id);
    return this.getWorkingTime(found).at(0) ?? null;
  }

  /** To the minute. */
  equallyTime(a: Date, b: Date): boolean {
    return minuteOf(a) === minuteOf(b);
  }
}
