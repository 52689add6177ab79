/** What lies under a word; a picture may, too. Editors also write that there is nothing. */
const GROUND = /background(?!(-\w+)?:\s*(transparent|none|initial|rgba\(0, 0, 0, 0\)))|bgcolor|absolute/i;
/** A single colour; greys as dark as "#333" among them. */
const BLACK = /^(black|windowtext|#0+|rgba?\(([1-5]?\d[\s,)]+){3}.*)$/i;

/**
 * Word processors write "black" on every word, which a dark page would hide. Without it the words have the ink of the
 * page; among coloured words they are given it. If the text, or the CSS that comes with it, has a ground of its own, it
 * stays as it is written.
 */
export function withoutBlack(html: string, css?: string | null): string {
  if (!/<[^>]*color/i.test(html) || GROUND.test(html + css)) return html;
  const text = document.createElement('template');
  text.innerHTML = html;
  for (const element of text.content.querySelectorAll<HTMLElement>('[style], [color]')) {
    if (!BLACK.test(element.style.color || (element.getAttribute('color') ?? ''))) continue;
    element.removeAttribute('color');
    const isAmongColoured = element.parentElement?.closest('[style*="color:"], [color]');
    element.style.color = isAmongColoured ? 'var(--ink)' : '';
  }
  return text.innerHTML;
}
