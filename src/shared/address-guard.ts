// Browsers drop these characters before they read the scheme, so "java\nscript:" still runs.
// eslint-disable-next-line no-control-regex -- control characters are what is looked for
const IGNORED_BY_BROWSERS = /[\u0000-\u0020]/g;
const RUNS_CODE = /^(javascript|data|vbscript):/i;

/** Whether an address from outside may be opened or navigated to. An empty one would reload the page. */
export function isSafeAddress(address: string): boolean {
  const asRead = address.replace(IGNORED_BY_BROWSERS, '');
  return !!asRead && !RUNS_CODE.test(asRead);
}

/** Whether an address from outside may be shown in a frame: absolute http or https only. */
export function isFrameAddress(address: string): boolean {
  return /^https?:\/\/[^/]/i.test(address.trim());
}

/**
 * The address of a link as its writer meant it. Many leave out what comes before the name, and a browser would look for
 * "vk.com/cafe" among the pages of the app.
 */
export function withScheme(address: string): string {
  const written = address.trim();
  if (/^\+?\d[\d\s()-]{4,}$/.test(written)) return `tel:${written.replace(/[^+\d]/g, '')}`;
  if (/^[^\s/?#:@]+@[^\s/?#:@]+$/.test(written)) return `mailto:${written}`;
  return /^[^\s/?#:@.]+(\.[^\s/?#:@.]+)+(:\d+)?([/?#]|$)/.test(written) ? `https://${written}` : address;
}
