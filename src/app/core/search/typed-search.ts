/**
 * What the guest has typed, as every search by typed text compares it: a phone's keyboard begins it with a capital
 * letter, and adds a blank to a word that it has suggested.
 */
export function searchTerm(typed: string): string {
  return typed.trim().toLowerCase();
}

/** Whether the text holds what the guest has typed. An empty field finds everything. */
export function isFound(text: string | null | undefined, typed: string): boolean {
  return `${text ?? ''}`.toLowerCase().includes(searchTerm(typed));
}
