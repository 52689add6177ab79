import type { WorkingTimeToday } from '../../core/server';

const MINUTE_MS = 60_000;

export interface ClosingTime {
  /** In milliseconds. */
  closedTime: number;
  /** Negative once it has closed; endless for a day without closing time; not a number for a day without hours. */
  remainingMinutes: number;
}

/** The end of today's last period. One after midnight counts as today's, too. */
export function closingTime({ shortPeriod, working_today }: WorkingTimeToday, now: Date): ClosingTime {
  const [, hours, minutes] = / - (\d+):(\d+)$/.exec(shortPeriod) ?? [];
  const withoutHours = working_today ? Infinity : NaN;
  const closedTime = hours ? new Date(now).setHours(Number(hours), Number(minutes), 0, 0) : withoutHours;
  return { closedTime, remainingMinutes: (closedTime - now.getTime()) / MINUTE_MS };
}

/** The time of day so many minutes before a moment, such as "08:05". */
export function timeBefore(moment: number, minutes: number): string {
  return new Date(moment - minutes * MINUTE_MS).toTimeString().slice(0, 'HH:MM'.length);
}
