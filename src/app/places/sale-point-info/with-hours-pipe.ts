import { inject, Injectable, Pipe, type PipeTransform } from '@angular/core';
import type { SalePoint } from '../../core/server';
import { ShopSettingsUtilsService } from '../../order/settings';

/** A sale point with today's hours. Of hundreds, only those that are shown need them. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'withHours' })
export class WithHoursPipe implements PipeTransform {
  private readonly hours = inject(ShopSettingsUtilsService);

  /** In a template the day is given: it may change while the point stays on the screen. */
  transform(point: SalePoint, today = Date.now()): SalePoint {
    return this.hours.getWorkingTime([point], new Date(today))[0];
  }
}
