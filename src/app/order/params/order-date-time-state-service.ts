import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { IntervalPeriod } from '../../core/order-records';
import { type ServerState, StatefullService, type WorkingTimeSchedule } from '../../core/server';
import {
  OrderDateTimeActions,
  OrderDateTimeState,
  type OrderTimeWish,
  StateFacade,
  Store,
} from '../../core/store';
import { DeliveryOverrideService } from '../override/delivery-override-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { DAY_ONLY_NOTICE_DAYS } from '../times/compute-order-time';
import { plusDays } from '../times/moments';
import type { ChosenInterval, OrderTimeResult } from '../times/order-time';

/** When the order is wanted, and what the time picker offers. */
@Injectable({ providedIn: 'root' })
export class OrderDateTimeStateService extends StateFacade<OrderDateTimeState> {
  private readonly states = inject(Store);
  private readonly serverState = inject(StatefullService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly override = inject(DeliveryOverrideService);

  readonly date$ = this.get$('date');
  readonly intervalPeriod$ = this.get$('intervalPeriod');
  readonly startPeriod$ = this.select(({ intervalPeriod }) => intervalPeriod.start_period);
  readonly endPeriod$ = this.select(({ intervalPeriod }) => intervalPeriod.end_period);
  readonly deliverySalePointOrderTime$ = this.get$('deliverySalePointOrderTime');
  /** The buyer has closed a sheet of order parameters by its button: the catalogue loads its products again. */
  readonly changeOrderParamsEvent$ = new Subject<void>();

  constructor() {
    super(OrderDateTimeState);
  }

  /** The guest's own choice; null for as soon as possible. */
  get wish(): OrderTimeWish | null {
    return this.get('wish');
  }

  get date(): Date | null {
    return this.get('date');
  }

  get time(): Date | null {
    return this.get('time');
  }

  get intervalPeriod(): ChosenInterval {
    return this.get('intervalPeriod');
  }

  get isNearestTime(): boolean {
    return this.get('isNearestTime');
  }

  get minDate(): Date | null {
    return this.get('minDate');
  }

  get maxDate(): Date | null {
    return this.get('maxDate');
  }

  get hoursOptions(): string {
    return this.get('hoursOptions');
  }

  get minutesOptions(): string {
    return this.get('minutesOptions');
  }

  /** An order time has been computed since the last clear, whoever chose it. */
  get dateHasChanged(): boolean {
    return this.get('dateHasChanged');
  }

  get correctIntervalPeriods(): IntervalPeriod[] {
    return this.get('correctIntervalPeriods');
  }

  get deliverySalePointOrderTime(): WorkingTimeSchedule | null {
    return this.get('deliverySalePointOrderTime');
  }

  setWish(wish: OrderTimeWish | null): void {
    void this.dispatch(new OrderDateTimeActions.SetWish(wish));
  }

  setDate(date: Date | null): void {
    void this.dispatch(new OrderDateTimeActions.SetDate(date));
  }

  setTime(time: Date | null): void {
    void this.dispatch(new OrderDateTimeActions.SetTime(time));
  }

  setIsNearestTime(isNearestTime: boolean): void {
    void this.dispatch(new OrderDateTimeActions.SetIsNearestTime(isNearestTime));
  }

  /** An empty period leaves the chosen one: `clearIntervalPeriod` empties it. */
  setIntervalPeriod(period?: ChosenInterval | null): void {
    if (!period || !Object.keys(period).length) return;
    void this.dispatch(new OrderDateTimeActions.SetIntervalPeriod(withoutExtras(period as IntervalPeriod)));
  }

  clearIntervalPeriod(): void {
    void this.dispatch(new OrderDateTimeActions.SetIntervalPeriod({}));
  }

  setMinDate(date: Date | null): void {
    void this.dispatch(new OrderDateTimeActions.SetMinDate(date));
  }

  setMaxDate(date: Date | null): void {
    void this.dispatch(new OrderDateTimeActions.SetMaxDate(date));
  }

  setHoursOptions(hours: string): void {
    void this.dispatch(new OrderDateTimeActions.SetHoursOptions(hours));
  }

  setMinutesOptions(minutes: string): void {
    void this.dispatch(new OrderDateTimeActions.SetMinutesOptions(minutes));
  }

  setCorrectIntervalPeriods(periods: IntervalPeriod[]): void {
    void this.dispatch(new OrderDateTimeActions.SetCorrectIntervalPeriods(periods.map(withoutExtras)));
  }

  setDateHasChanged(hasChanged: boolean): void {
    void this.dispatch(new OrderDateTimeActions.SetDateHasChanged(hasChanged));
  }

  setDeliverySalePointOrderTime(schedule: WorkingTimeSchedule | null): void {
    void this.dispatch(new OrderDateTimeActions.SetDeliverySalePointOrderTime(schedule));
  }

  /** Stores a computed order time and tells the server in the background. */
  setOrderDateTime(result?: OrderTimeResult | null): void {
    if (!result) return;
    const isInterval = this.shop.delivery_type === 'interval';
    this.states.batch(() => {
      this.setDate(result.date);
      this.setTime(result.time);
      this.setIsNearestTime(result.isNearestTime);
      // A day without windows must not go with the window of another day.
      if (isInterval && !result.intervalPeriods.length) this.clearIntervalPeriod();
      else this.setIntervalPeriod(result.intervalPeriod);
      this.setMinDate(
        this.override.isNeedOverride && isInterval
          ? plusDays(new Date(), DAY_ONLY_NOTICE_DAYS)
          : result.minDate,
      );
      this.setMaxDate(result.maxDate);
      this.setHoursOptions(result.hoursOptions);
      this.setMinutesOptions(result.minutesOptions);
      this.setCorrectIntervalPeriods(result.intervalPeriods);
      // Without a time that can be ordered for, the order cannot go on.
      this.setDateHasChanged(!!result.date);
    });
    this.serverState.set(this.toServerState(result, isInterval)).catch(console.error);
  }

  clearState(): void {
    this.setWish(null);
    this.setIsNearestTime(true);
    this.setDateHasChanged(false);
    this.setMinDate(null);
    this.setMaxDate(null);
    this.setHoursOptions('');
    this.setMinutesOptions('');
  }

  private toServerState({ date, isNearestTime }: OrderTimeResult, isInterval: boolean): ServerState {
    const { id, start_period, end_period } = this.intervalPeriod;
    const interval = { id, start_period, end_period, actual_day: date?.getTime() };
    return {
      delivery_interval: isInterval && date ? interval : null,
      delivery_date: isInterval || !date ? null : date.toISOString().slice(0, 'YYYY-MM-DDTHH:MM:SS'.length),
      is_nearest_delivery_time: isNearestTime,
    };
  }
}

function withoutExtras({
  id,
  start_period,
  end_period,
  is_active,
  next_day,
  next_period,
}: IntervalPeriod): IntervalPeriod {
  return { id, start_period, end_period, is_active, next_day, next_period };
}
