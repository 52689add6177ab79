import { formatDate, readServerDate } from '../../core/dates';

const MINUTE_MS = 60_000;

/** A moment as the server writes it, or milliseconds. */
export type Moment = string | number | Date;

export function toDate(moment: Moment): Date {
  return readServerDate(moment) ?? new Date(NaN);
}

/** "10:05" */
export function timeOfDay(moment: Moment): string {
  return formatDate(toDate(moment), 'HH:mm');
}

/** The moment so many minutes after the start of a day, in the device's time. */
export function atMinute(day: Date, minute: number): Date {
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minute);
}

/** The same time of day some days later, in the device's time. */
export function plusDays(date: Date, days: number): Date {
  const later = new Date(date);
  later.setDate(later.getDate() + days);
  return later;
}

export function plusMinutes(date: Date, minutes: number): Date {
  return new Date(date.getTime() + minutes * MINUTE_MS);
}

/** The time of day of one moment, on the day of another; seconds are dropped. */
export function placeOnDay(time: Moment, day: Date): Date {
  const source = toDate(time);
  return atMinute(day, source.getHours() * 60 + source.getMinutes());
}

/** Whole minutes since the epoch: people choose minutes, so seconds never decide. */
export function minuteOf(date: Date): number {
  return Math.floor(date.getTime() / MINUTE_MS);
}
