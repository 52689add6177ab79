import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { SalePoint } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { readSchedule } from '../../order/settings';

/** Whether a sale point works today, and when. Nothing where that is not known. */
@Component({
  selector: 'app-sale-point-hours',
  imports: [VarTextPipe],
  template: `
    @let today = point().working_time_today;
    @if (!isKnown()) {
      <!-- nobody has entered them -->
    } @else if (worksToday() === false) {
      <span class="closed">{{ notWorkingLabel() | var_text }}</span>
    } @else if (today && !today.is_all_day) {
      <span>{{ today.period }}</span>
    } @else if (today && tellsAllDay()) {
      <span>{{ 'organizationSalePointList.24hoursLabel' | var_text }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    span {
      color: var(--good);
    }
    .closed {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointHoursComponent {
  readonly point = input.required<SalePoint>();
  /** A key of the texts. */
  readonly notWorkingLabel = input('modal.salePointFullInfo.errorNotWorkingToday');
  /** Says "24 hours" of a point that never closes; without it nothing is said. */
  readonly tellsAllDay = input(false, { transform: booleanAttribute });

  /** A schedule without a single working day is one that has yet to be filled in. */
  protected readonly isKnown = computed(
    () => Object.keys(readSchedule(this.point().order_time)?.in_work ?? {}).length > 0,
  );
  protected readonly worksToday = computed(
    () => this.point().working_today ?? this.point().working_time_today?.working_today,
  );
}
