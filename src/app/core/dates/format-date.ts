/**
 * Writes a moment in the device's time, by a pattern of "yyyy", "MM", "dd", "HH" and "mm". The framework has a function
 * of this name, but it would add its names of months and formats of numbers to the first script.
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
