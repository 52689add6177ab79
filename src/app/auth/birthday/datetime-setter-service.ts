import { Injectable } from '@angular/core';
import { formatDate } from '../../core/dates';

const YEARS_OF_AGE = 18;

/** Between which days a birthday may be chosen, as "yyyy-MM-dd". */
export interface BirthdayDateSettings {
  minBirthdayDate: string;
  maxBirthdayDate: string;
}

@Injectable({ providedIn: 'root' })
export class DatetimeSetterService {
  birthdayDateSettings = currentSettings();

  /** Each form calls it when it opens: the app may have been open since yesterday. */
  setBirthdayDateSettings(): void {
    this.birthdayDateSettings = currentSettings();
  }
}

function currentSettings(): BirthdayDateSettings {
  return { minBirthdayDate: '1940-01-01', maxBirthdayDate: dayText(yearsAgo(YEARS_OF_AGE)) };
}

/** The day on the device's calendar, as "yyyy-MM-dd". */
export function dayText(date: Date): string {
  return formatDate(date, 'yyyy-MM-dd');
}

function yearsAgo(years: number): Date {
  const date = new Date();
  const day = date.getDate();
  date.setFullYear(date.getFullYear() - years);
  if (date.getDate() !== day) date.setDate(0); // 29 February has become 1 March
  return date;
}
