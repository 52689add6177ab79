/** A text that is too long ends in three dots, which count. */
export function cutText(text: string | null | undefined, limit: number): string {
  if (!text) return '';
  return text.length > limit ? `${text.slice(0, limit - 3)}...` : text;
}
