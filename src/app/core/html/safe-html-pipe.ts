import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../../shared/clean-html';

/** Any tag but those that stand inside a line. Who types a text without these means the ends of its lines. */
const HAS_LINES = /<(?!\/?(a|b|i|u|s|em|strong|font)\b)/i;
/** What lies under a word; a picture may, too. Editors also write that there is nothing. */
const GROUND = /background(?!(-\w+)?:\s*(transparent|none|initial|rgba\(0, 0, 0, 0\)))|bgcolor|absolute/i;
/**
 * In any spelling, greys as dark as "#333" among them. Word processors write it on every word, which a dark page would
 * hide. So it becomes the ink of the page, unless the text, or the CSS that comes with it, has a ground of its own.
 */
const BLACK =
  /([\s;"]color:\s*)(black|windowtext|#([0-3][\da-f]?){3}|rgba?\(([1-5]?\d[\s,)]+){3}[^;"!]*)(?=\s*[;"!][^<]*(>|<\/style))/gi;
const BLACK_FONT = /(<font[^>]*) color="(black|#?0+)"/gi;

/** Server HTML with its classes, styles and own attributes, without anything that runs. */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined, css?: string | null): SafeHtml {
    let clean = cleanHtml(html ?? '');
    if (!GROUND.test(clean + css)) clean = clean.replace(BLACK, '$1var(--ink)').replace(BLACK_FONT, '$1');
    return this.sanitizer.bypassSecurityTrustHtml(
      HAS_LINES.test(clean) ? clean : clean.trim().replace(/\r?\n/g, '<br>'),
    );
  }
}
