/*
 * Draws the time of the order from the shared date and time state and opens the sheet that changes
 * it. The day comes first; then follows a window if one is set, else the hour of the date. The
 * brand check stands before both, in an empty branch, so for dantry neither a window nor an hour
 * is added.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { VarTextPipe } from '../../core/texts';
import { DatexPipe } from '../../ui/dates';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsAndPageService } from './order-params-and-page-service';
import { OrderRowComponent } from './order-row-component';
import { ORDER_ROW_TEXTS } from './order-row-texts';

/** When the guest wants the order: a day with a time or a delivery window, or for the brand dantry a day alone. */
@Component({
  selector: 'app-order-time-row',
  imports: [DatexPipe, OrderRowComponent, VarTextPipe],
  template: `
    <app-order-row icon="app-icon-time" [label]="choices.getTimeHeader()" (click)="setOrderTime()">
      <span>
        {{ time.date | datex: 'dd.MM.yyyy' }}
        @if (org.isDantry) {
        } @else if (interval(); as interval) {
          {{ texts.from | var_text }} {{ interval.start_period | datex: 'HH:mm' }} {{ texts.till | var_text }}
          {{ interval.end_period | datex: 'HH:mm' }}
        } @else if (time.date) {
          {{ texts.at | var_text }} {{ time.date | datex: 'HH:mm' }}
        }
      </span>
    </app-order-row>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTimeRowComponent {
  private readonly nav = inject(NavService);
  protected readonly texts = inject(ORDER_ROW_TEXTS);
  protected readonly org = inject(OrgService);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly time = inject(OrderDateTimeStateService);
  /**
   * The state holds a period object even when no window is chosen, and an object is truthy in the
   * template. Turning one without a start into null lets the template fall through to the plain
   * hour: a window from 10:00 to 12:00 shows both ends, an empty one just the date's own time.
   */
  protected readonly interval = computed(() => {
    const { intervalPeriod } = this.time;
    return intervalPeriod.start_period ? intervalPeriod : null;
  });

  /** The sheet stores the choice itself. */
  protected async setOrderTime(): Promise<void> {
    await this.nav.openModal('OrderTimeModal', { cssClass: 'auto-height' });
  }
}
