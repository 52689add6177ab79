/**
 * The moment on the device's clock, by a pattern of "yyyy", "MM", "dd", "HH" and "mm". The framework's function of this
 * name would bring its month names and number formats into the first script, whoever calls it.
 */
export function formatDate(date: Date, pattern: string): string {
  const parts: Record<string, number> = {
    yyyy: date.getFullYear(),
    MM: date.getMonth() + 1,
    dd: date.getDate(),
    HH: date.getHours(),
    mm: date.getMinutes(),
  };
  return pattern.replace(/yyyy|MM|dd|HH|mm/g, (part) => String(parts[part]).padStart(part.length, '0'));
}
