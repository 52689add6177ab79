import type { WorkingTimeToday } from '../../core/server';

const MINUTE_MS = 60_000;

export interface ClosingTime {
  /** In milliseconds. */
  closedTime: number;
  /** Negative after closing time, `Infinity` for a day without one, `NaN` for a day without hours. */
  remainingMinutes: number;
}

/** The end of the day's last period. */
export function closingTime({ shortPeriod, working_today }: WorkingTimeToday, now: Date): ClosingTime {
  const [, opening = ''] = /(\d+:\d+) - /.exec(shortPeriod) ?? [];
  const [, closing] = / - (\d+:\d+)$/.exec(shortPeriod) ?? [];
  const withoutHours = working_today ? Infinity : NaN;
  const closedTime = closing ? momentOfClosing(opening, closing, now) : withoutHours;
  return { closedTime, remainingMinutes: (closedTime - now.getTime()) / MINUTE_MS };
}

/** If the closing time is earlier than the opening, the café closes after midnight, which is tomorrow. */
function momentOfClosing(opening: string, closing: string, now: Date): number {
  const [hours, minutes] = closing.split(':').map(Number);
  const isTomorrow = closing <= opening && timeBefore(now.getTime(), 0) >= opening;
  return new Date(now).setHours(hours + (isTomorrow ? 24 : 0), minutes, 0, 0);
}

/** The time of day so many minutes before a moment, such as "08:05". */
export function timeBefore(moment: number, minutes: number): string {
  return new Date(moment - minutes * MINUTE_MS).toTimeString().slice(0, 'HH:MM'.length);
}
