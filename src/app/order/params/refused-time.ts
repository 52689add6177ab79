import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { formatDate } from '../../core/dates';
import type { IntervalPeriod } from '../../core/order-records';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderDateTimeStateService } from './order-date-time-state-service';

/** Tells the guest that the order can't be had at the time that they have chosen or expect. */
@Injectable({ providedIn: 'root' })
export class RefusedTime {
  private readonly alerts = inject(AlertService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderType = inject(OrderTypeStateService);

  tell(): Promise<void> {
    const takeAwayText = this.texts.getVariable('order.takeAwayNotWork.text');
    return this.functions.alertIfSalePointNotInPeriod('', takeAwayText, this.orderType.isDelivery);
  }

  /** The place has closed while the guest was looking at the order. Tells the nearest time that is left. */
  async tellNextOpening(): Promise<void> {
    const { date, intervalPeriod } = this.dateTime;
    if (!date) return;
    const time = intervalPeriod.start_period
      ? this.functions.getIntervalString(intervalPeriod as IntervalPeriod)
      : formatDate(date, 'в HH:mm');
    const day = formatDate(date, 'dd.MM');
    const message = `Ближайшее теперь ${day} ${time}. Если оно подходит, закажите ещё раз.`;
    await this.alerts.alert('Время заказа изменилось', message);
  }
}
