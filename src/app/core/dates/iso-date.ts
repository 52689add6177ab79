/** A date as the server writes it: "2024-03-05", "20240305", "2024-03-05 10:15" or "2024-03-05T10:15:00.5+03:00". */
export const isoDateRegex =
  /^(\d{4})-?(\d\d)-?(\d\d)(?:[T ](\d\d)(?::?(\d\d)(?::?(\d\d)(?:\.(\d+))?)?)?(Z|([+-])(\d\d):?(\d\d)?)?)?$/;

/**
 * A time with a zone is turned into the device's time. A time without one, or a date alone, is local: `new Date` would
 * read such a date as UTC.
 */
function isoMatchToDate(match: RegExpMatchArray): Date {
  const [
    ,
    year,
    month,
    day,
    hour = '0',
    minute = '0',
    second = '0',
    fraction = '0',
    zone,
    sign,
    zoneH,
    zoneM,
  ] = match;
  const shift = sign === '-' ? -1 : 1;
  const date = [Number(year), Number(month) - 1, Number(day)] as const;
  const time = [
    Number(hour) - shift * Number(zoneH ?? 0),
    Number(minute) - shift * Number(zoneM ?? 0),
    Number(second),
    Math.round(Number(`0.${fraction}`) * 1000),
  ] as const;
  const result = new Date(0);
  if (zone) {
    result.setUTCFullYear(...date);
    result.setUTCHours(...time);
  } else {
    result.setFullYear(...date);
    result.setHours(...time);
  }
  return result;
}

/** The moment that a server date names; `undefined` when there is none or nobody can read it. */
export function readServerDate(value: unknown): Date | undefined {
  if (value === null || value === undefined || value === '') return undefined;
  const match = typeof value === 'string' ? value.trim().match(isoDateRegex) : null;
  const date = match ? isoMatchToDate(match) : new Date(value as string | number | Date);
  return Number.isNaN(date.getTime()) ? undefined : date;
}
