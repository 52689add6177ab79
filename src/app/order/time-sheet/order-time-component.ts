import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import type { IntervalPeriod } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { DatexPipe } from '../../ui/dates';
import { toDate } from '../moments/moments';
import type { DeliveryTimeMode } from '../settings/shop-settings';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { MinuteClock } from '../times/minute-clock';
import type { ChosenInterval, OrderTimeChoice } from '../times/order-time';
import {
  chooseDate,
  chooseInterval,
  intervalLabel,
  pickerKindOf,
  toPickerValue,
} from '../times/order-time-picker';
import { OrderTimeService } from '../times/order-time-service';

/**
 * Asks when the guest wants the order: as soon as possible, at a time, or within a delivery window. The parent stores
 * it.
 */
@Component({
  selector: 'app-order-time',
  imports: [DatexPipe, VarTextPipe],
  templateUrl: './order-time-component.html',
  styleUrl: './order-time-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTimeComponent {
  readonly date = input(new Date());
  readonly isNearestTime = input(true);
  readonly deliveryType = input<DeliveryTimeMode>('time');
  readonly intervalPeriods = input<IntervalPeriod[]>([]);
  /** Empty while none is chosen. */
  readonly intervalPeriod = input<ChosenInterval>({});
  readonly changeEvent = output<OrderTimeChoice>();

  private readonly modals = inject(ModalCtrlService);
  private readonly texts = inject(VariablesStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly org = inject(OrgService);
  private readonly clock = inject(MinuteClock);
  private readonly orderTime = inject(OrderTimeService);
  protected readonly intervalLabel = intervalLabel;
  protected readonly kind = computed(() => pickerKindOf(this.deliveryType(), this.org.isDantry));
  protected readonly isTimeAsked = computed(() => this.kind().presentation === 'date-time');

  /** When the guest wants another time than the nearest, nothing is chosen yet: they still have to pick one. */
  protected changeNearestDeliveryTime(isNearestTime: boolean): void {
    if (isNearestTime || this.kind().hidesDateWhenNearest) {
      this.changeEvent.emit({ date: this.date(), isNearestTime, intervalPeriod: this.intervalPeriod() });
    } else if (this.isTimeAsked()) void this.pickDate();
  }

  /** Asks for the possible times anew, because the sheet may have been open for a while. */
  protected async pickDate(): Promise<void> {
    this.clock.refresh();
    const wish = this.isNearestTime() ? null : { date: this.date(), intervalPeriod: this.intervalPeriod() };
    const { date, minDate, maxDate, hoursOptions, minutesOptions } = this.orderTime.getTimeFor(wish);
    const now = this.clock.now();
    const value = await this.modals.openModal(
      'DateWheelModal',
      { cssClass: 'auto-height' },
      {
        title: this.texts.getVariable(
          this.isTimeAsked() ? 'order.deliveryType.timeSelector.label' : 'order.dateHeader.implicit',
        ),
        presentation: this.kind().presentation,
        value: toPickerValue(date ?? now),
        min: toPickerValue(minDate ?? now),
        max: toPickerValue(maxDate ?? now),
        hours: hoursOptions,
        minutes: minutesOptions,
        ...(!this.isTimeAsked() && { isDateEnabled: (day: string) => this.isDateEnabled(day) }),
      },
    );
    if (typeof value === 'string') this.changeEvent.emit(chooseDate(value, this.intervalPeriod()));
  }

  protected changePeriod(id: number | string): void {
    this.changeEvent.emit(
      chooseInterval(id, this.intervalPeriods(), {
        date: this.date(),
        intervalPeriod: this.intervalPeriod(),
      }),
    );
  }

  /** A day without delivery windows can't be chosen. For the brand dantry only some weekdays can. */
  private isDateEnabled(day: string): boolean {
    const date = toDate(day);
    const { limitsWeekdays, asksForInterval } = this.kind();
    if (limitsWeekdays) return !!this.shop.interval_settings?.interval_days.includes(date.getDay());
    if (!asksForInterval) return true;
    const offered = this.orderTime.getTimeFor({ date, intervalPeriod: {} }).date;
    return offered?.toDateString() === date.toDateString();
  }
}
