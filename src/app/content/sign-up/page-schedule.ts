import { signal } from '@angular/core';
import type { SignupPageSettings } from '../../core/server';
import type { SignupSchedule } from './signup-schedule';
import { getDate, getHoursRange, getMinutesOptions, hourOf, twoDigits } from './time-slots';

/** The page begins tomorrow at the next full hour. Its hours include the closing hour. */
export class PageSchedule implements SignupSchedule {
  private readonly startTime: string;

  readonly minDate = signal(getDate(new Date(), 1)).asReadonly();
  readonly maxDate = getDate(this.minDate(), 0, 1);
  readonly date = signal('');
  readonly time = signal('');
  readonly hoursOptions: number[] = [];
  readonly minutesOptions: number[];

  constructor({ time_from, time_till, time_step }: SignupPageSettings) {
    const nextHour = new Date().getHours() + 1;
    let hour = twoDigits(nextHour);
    if (time_from && time_till) {
      const [opening, closing] = [hourOf(time_from), hourOf(time_till)];
      if (nextHour + 1 < opening) hour = String(opening);
      // where the café closes at midnight, later or never, every hour is on offer
      if (opening < closing) {
        if (nextHour > closing) hour = String(closing + 1);
        this.hoursOptions = getHoursRange(opening, closing + 1);
      }
    }
    this.startTime = `${hour === '24' ? '00' : hour}:00`;
    this.minutesOptions = getMinutesOptions(time_step);
    this.reset();
  }

  onDateChange(date: string): void {
    this.date.set(date);
  }

  reset(): void {
    this.date.set(this.minDate());
    this.time.set(this.startTime);
  }
}
