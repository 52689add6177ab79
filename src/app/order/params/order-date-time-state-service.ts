import { computed, inject, Injectable, untracked } from '@angular/core';
import { Subject } from 'rxjs';
import type { IntervalPeriod, OrderTimeWish } from '../../core/order-records';
import { type ServerState, StatefullService, type WorkingTimeSchedule } from '../../core/server';
import { OrderDateTimeActions, OrderDateTimeState, StateFacade } from '../../core/store';
import { placeOnDay } from '../moments/moments';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTelling } from '../telling/order-telling';
import type { ChosenInterval } from '../times/order-time';
import { MinuteClock } from '../times/minute-clock';
import { OrderTimeService } from '../times/order-time-service';

/**
 * When the guest wants the order, and when it can be had. Only the guest's wish is kept. The rest is worked out when it
 * is read, so it always fits the clock, the place and the type of the order.
 */
@Injectable({ providedIn: 'root' })
export class OrderDateTimeStateService extends StateFacade<OrderDateTimeState> {
  private readonly serverState = inject(StatefullService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly clock = inject(MinuteClock);
  private readonly orderTime = inject(OrderTimeService);
  private readonly telling = inject(OrderTelling);
  private post?: Promise<unknown>;
  /** What the server has last taken over, as text. */
  private told = '';
  /** The order's time as the guest knows it: from when they last opened a screen with it, chose it or were told. */
  private seen: Date | null = null;

  /** The buyer has confirmed a sheet of order parameters. The catalogue loads its products again. */
  readonly changeOrderParamsEvent$ = new Subject<void>();

  private readonly offer = computed(() => this.orderTime.getTimeFor(this.wish));
  private readonly dateOfMenus = computed(() => {
    void [this.wish, this.orderTime.fullDeliveryTime, this.orderTime.refreshCount, this.clock.today()];
    return untracked(() => this.date);
  });

  constructor() {
    super(OrderDateTimeState);
  }

  /** What the guest has chosen; null for as soon as possible. */
  get wish(): OrderTimeWish | null {
    return this.get('wish');
  }

  /** Null where no time can be had, or the place has no hours. */
  get date(): Date | null {
    return this.offer().date;
  }

  /** The date for the catalogue. It does not change with each minute, because the stored menus are found by it. */
  get menuDate(): Date | null {
    return this.dateOfMenus();
  }

  get intervalPeriod(): ChosenInterval {
    return this.offer().intervalPeriod;
  }

  get isNearestTime(): boolean {
    return this.offer().isNearestTime;
  }

  get correctIntervalPeriods(): IntervalPeriod[] {
    return this.offer().intervalPeriods;
  }

  get deliverySalePointOrderTime(): WorkingTimeSchedule | null {
    return this.get('deliverySalePointOrderTime');
  }

  /**
   * Keeps the time that the order gets for this choice. It may differ a little: the minutes go in steps, and a day may
   * have no window left.
   */
  setWish(wish: OrderTimeWish | null): void {
    const time = wish && untracked(() => this.orderTime.getTimeFor(wish));
    const kept = time?.date ? { date: time.date, intervalPeriod: time.intervalPeriod } : wish;
    void this.dispatch(new OrderDateTimeActions.SetWish(kept));
  }

  /** Takes over what the guest chose in an earlier session, if it can still be had. */
  restoreWish(wish: OrderTimeWish | null): void {
    const isPossible = wish && untracked(() => this.orderTime.canHave(wish));
    void this.dispatch(new OrderDateTimeActions.SetWish(isPossible ? wish : null));
  }

  setDeliverySalePointOrderTime(schedule: WorkingTimeSchedule | null): void {
    void this.dispatch(new OrderDateTimeActions.SetDeliverySalePointOrderTime(schedule));
  }

  /**
   * Call it when the guest sees the order's time. Where no time is known yet, they count on having the order at once.
   * True when the place has closed between the time that they knew and the new one.
   */
  noteSeen(): boolean {
    const { date, intervalPeriod } = untracked(this.offer);
    const { seen } = this;
    this.seen = date ? placeOnDay(intervalPeriod.start_period ?? date, date) : new Date();
    return !!seen && this.orderTime.isClosedBetween(seen, this.seen);
  }

  /**
   * Tells the server the order's time, in the background. It waits until the server has said what it keeps, which would
   * be overwritten otherwise.
   */
  tellServer(): void {
    this.post ??= this.telling.hasAsked
      .then(() => {
        this.post = undefined;
        return this.tellNews();
      })
      .catch(console.error);
  }

  private async tellNews(): Promise<void> {
    const news = this.toServerState();
    const text = JSON.stringify(news);
    if (text === this.told) return;
    this.told = text;
    try {
      await this.serverState.set(news);
    } catch (error) {
      this.told = '';
      throw error;
    }
  }

  private toServerState(): ServerState {
    const { date, isNearestTime, intervalPeriod } = this.offer();
    const { id, start_period, end_period } = intervalPeriod;
    const isInterval = this.shop.delivery_type === 'interval';
    return {
      delivery_interval:
        isInterval && date ? { id, start_period, end_period, actual_day: date.getTime() } : null,
      delivery_date: isInterval || !date ? null : date.toISOString().slice(0, 'YYYY-MM-DDTHH:MM:SS'.length),
      is_nearest_delivery_time: isNearestTime,
    };
  }
}
