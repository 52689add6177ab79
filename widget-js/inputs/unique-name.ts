let count = 0;

/**
 * Radio buttons of one name exclude one another, wherever in the page they stand: two questions of a form may have
 * the same name, and two widgets the same element ids.
 */
export function uniqueName(name = ''): string {
  return `${name}-${++count}`;
}
