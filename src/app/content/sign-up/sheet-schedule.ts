import { computed, signal } from '@angular/core';
import type { SignupSettingsStateService } from '../../core/store';
import { timeOfDay } from '../../order/moments';
import type { SignupSchedule } from './signup-schedule';
import { getDate, getHoursOptions, getMinutesOptions, getNearestDate } from './time-slots';

type Settings = Pick<SignupSettingsStateService, 'delayType' | 'timeFrom' | 'timeTill' | 'timeStep'>;

/** The sheet begins at the nearest slot, and offers nothing before it. */
export class SheetSchedule implements SignupSchedule {
  private readonly openedAt = new Date();
  /**
   * Fixed when the sheet opens. Derived from `minDate`, it would move a day further at every recount late in the
   * evening.
   */
  private readonly earliestDate: string;
  private readonly firstSlot = signal({ date: '', time: '' });

  readonly date = signal('');
  readonly time = signal('');
  readonly minDate = computed(() => this.firstSlot().date);
  readonly maxDate: string;
  readonly minTime = computed(() => (this.date() === this.minDate() ? this.firstSlot().time : undefined));
  readonly hoursOptions: number[];
  readonly minutesOptions: number[];

  constructor(settings: Settings) {
    this.earliestDate = getDate(this.openedAt, settings.delayType === 'next_day' ? 1 : 0);
    this.maxDate = getDate(this.earliestDate, 0, 1);
    this.hoursOptions = getHoursOptions(settings.timeFrom, settings.timeTill);
    this.minutesOptions = getMinutesOptions(settings.timeStep);
    this.reset();
  }

  onDateChange(date: string): void {
    if (date === this.minDate()) this.checkCurrentTime(timeOfDay(new Date()));
    else this.date.set(date);
  }

  reset(): void {
    this.checkCurrentTime(timeOfDay(this.openedAt));
  }

  private checkCurrentTime(now: string): void {
    const nearest = getNearestDate(this.hoursOptions, this.minutesOptions, now, this.earliestDate);
    // a day that has been given up does not come back, not after midnight either
    const slot =
      nearest.date < this.minDate()
        ? getNearestDate(this.hoursOptions, this.minutesOptions, '00:00', this.minDate())
        : nearest;
    this.firstSlot.set(slot);
    this.date.set(slot.date);
    this.time.set(slot.time);
  }
}
