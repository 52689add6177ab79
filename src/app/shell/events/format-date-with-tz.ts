const two = (value: number): string => String(value).padStart(2, '0');

/** Local time with the offset of its zone: 2026-03-09T18:05:00+03:00. */
export function formatDateWithTZ(date: Date): string {
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':');
  const offset = -date.getTimezoneOffset(); // minutes east of UTC
  const minutes = Math.abs(offset);
  return `${day}T${time}${offset < 0 ? '-' : '+'}${two(Math.floor(minutes / 60))}:${two(minutes % 60)}`;
}
