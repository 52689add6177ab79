const ENDS_A_LINE = /<(?:br|\/(?:p|div|li|h\d))\b/gi;

/** What a guest would read of a text that the server has written for HTML. */
export function plainText(html: string | null | undefined): string {
  if (!html || !/[<&]/.test(html)) return html ?? '';
  const { body } = new DOMParser().parseFromString(html.replace(ENDS_A_LINE, '\n$&'), 'text/html');
  return body.textContent.replaceAll('\u00a0', ' ').trim();
}
