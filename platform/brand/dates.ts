const MOSCOW_OFFSET = 3 * 60 * 60 * 1000;

/** A moment as the platform writes it: date, blank and time in the café's own time. */
export function dateText(date: Date): string {
  return new Date(date.getTime() + MOSCOW_OFFSET).toISOString().slice(0, 19).replace('T', ' ');
}

export function addMinutes(date: Date, minutes: number): Date {
  return new Date(date.getTime() + minutes * 60 * 1000);
}

export function addDays(date: Date, days: number): Date {
  return addMinutes(date, days * 24 * 60);
}

/** The day so many days before `now`, at a time of day of the café such as "10:05". */
export function daysAgo(now: Date, days: number, time: string): Date {
  const day = dateText(addDays(now, -days)).slice(0, 10);
  return new Date(`${day}T${time}:00+03:00`);
}
