/** A flag of the page's query arrives as text, and "false" is truthy. */
export function readFlag(value: unknown): boolean {
  return value === true || value === 'true';
}
