import type { Weekday, WorkingTimeSchedule, WorkingTimeToday } from '../../core/server';

/**
 * When orders can be placed on a day, with times as "10:00:00". Without an end it is the start or the end of the day.
 */
interface DeliveryDay {
  delivery_time_from?: string | null;
  delivery_time_till?: string | null;
  /** The periods of a day with breaks; false for a day without. */
  delivery_time_parts?: false | { delivery_time_from: string; delivery_time_till: string }[];
}

/** The weekly schedule that limits an order's time; null for a day without orders. */
export type FullDeliveryTime = Partial<Record<Weekday, DeliveryDay | null>>;

type Schedule = WorkingTimeSchedule | string | null | undefined;
type TimeMap = (typeof TIME_MAPS)[number];

const TIME_MAPS = ['time_start_hours', 'time_start_minutes', 'time_end_hours', 'time_end_minutes'] as const;
/** How the server writes a time that nobody has set. */
const UNSET = '--';

/** Hours and minutes of a period of a day, as two-digit texts. */
interface Period {
  from: [string, string];
  till: [string, string];
}

export interface WorkingTimeLabels {
  open: string;
  from: string;
  to: string;
}

/** The server sends a schedule as a record or as its JSON text; an unreadable one counts as none. */
export function readSchedule(schedule: Schedule): WorkingTimeSchedule | null {
  if (typeof schedule !== 'string') return schedule ?? null;
  try {
    return JSON.parse(schedule) as WorkingTimeSchedule | null;
  } catch {
    return null;
  }
}

/** Adds the further periods of every day to the first one. */
export function mergeSchedules(mainTimes: Schedule, additionalTimes?: Schedule): WorkingTimeSchedule | null {
  const main = readSchedule(mainTimes);
  const additional = readSchedule(additionalTimes);
  const isComplete =
    Object.keys(additional?.in_work ?? {}).length > 0 && TIME_MAPS.every((map) => additional?.[map]);
  if (!main || !additional || !isComplete || !Array.isArray(additional.time_start_hours?.mon)) return main;

  const merge = (map: TimeMap) =>
    Object.entries(main[map] ?? {}).map(([day, first]) => {
      const further = additional[map]?.[day as Weekday];
      return [day, [first, Array.isArray(further) ? further : []].flat(2)];
    });
  return { ...main, ...Object.fromEntries(TIME_MAPS.map((map) => [map, Object.fromEntries(merge(map))])) };
}

function periodsOf(schedule: WorkingTimeSchedule, day: Weekday): Period[] {
  const [startHours, startMinutes, endHours, endMinutes] = TIME_MAPS.map((map) =>
    [schedule[map]?.[day] ?? UNSET].flat(),
  );
  return startHours.map((hours, index) => ({
    from: [hours, startMinutes[index] ?? UNSET],
    till: [endHours[index] ?? UNSET, endMinutes[index] ?? UNSET],
  }));
}

/**
 * When orders can be placed on each day: from the first opening to the last closing, and the single periods when there
 * are several.
 */
export function toFullDeliveryTime(
  schedule: WorkingTimeSchedule,
  days: readonly Weekday[],
): FullDeliveryTime {
  return Object.fromEntries(
    days.map((day) => {
      if (!Object.hasOwn(schedule.in_work ?? {}, day)) return [day, null];
      const parts = periodsOf(schedule, day).map(({ from, till }) => ({
        delivery_time_from: `${set(from[0], '00')}:${set(from[1], '00')}:00`,
        delivery_time_till: `${set(till[0], '23')}:${set(till[1], '59')}:59`,
      }));
      const times: DeliveryDay = {
        delivery_time_parts: Array.isArray(schedule.time_start_hours?.[day]) && parts,
        delivery_time_from: parts[0]?.delivery_time_from,
        delivery_time_till: parts.at(-1)?.delivery_time_till,
      };
      return [day, times];
    }),
  );
}

const set = (time: string, unset: string) => (time === UNSET ? unset : time);

/** What a sale point's screens say about a day. */
export function describeDay(schedule: Schedule, day: Weekday, labels: WorkingTimeLabels): WorkingTimeToday {
  const times = readSchedule(schedule);
  if (!times?.in_work)
    return { period: '', shortPeriod: '', is_all_day: false, working_today: false, available_hours: false };

  const periods = periodsOf(times, day);
  const hasSeveral = TIME_MAPS.every((map) => Array.isArray(times[map]?.[day]));
  const texts = (hasSeveral ? joinTouching(periods) : periods.slice(0, 1)).map(({ from, till }) => ({
    period: `${labels.from} ${from.join(':')} ${labels.to} ${till.join(':')}`,
    shortPeriod: `${hasSeveral ? `${labels.from} ` : ''}${from.join(':')} - ${till.join(':')}`,
  }));
  return {
    period: `${labels.open} ${texts.map(({ period }) => period).join(', ')}`,
    shortPeriod: texts.map(({ shortPeriod }) => shortPeriod).join(', '),
    is_all_day: periods.some(({ from, till }) => [...from, ...till].includes(UNSET)),
    working_today: Object.hasOwn(times.in_work, day),
    available_hours: false,
  };
}

/** Joins periods without a break between them. */
function joinTouching(periods: Period[]): Period[] {
  return periods.reduce<Period[]>((joined, period) => {
    const last = joined.at(-1);
    if (!last || !touches(last.till, period.from)) return [...joined, period];
    return [...joined.slice(0, -1), { from: last.from, till: period.till }];
  }, []);
}

function touches(till: [string, string], from: [string, string]): boolean {
  const [end, start] = [till, from].map(([hours, minutes]) => Number(hours) * 60 + Number(minutes));
  return end === start || (end === 23 * 60 + 59 && start === 0);
}
