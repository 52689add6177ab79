import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../../shared/clean-html';
import { withoutBlack } from './without-black';

/** Any tag but those that stand inside a line. Who types a text without these means the ends of its lines. */
const HAS_LINES = /<(?!\/?(a|b|i|u|s|em|strong|font)\b)/i;

/** Server HTML with its classes, styles and own attributes, without anything that runs. `css` is what comes with it. */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined, css?: string | null): SafeHtml {
    const clean = cleanHtml(withoutBlack(html ?? '', css)); // last: nothing may change what it has checked
    return this.sanitizer.bypassSecurityTrustHtml(
      HAS_LINES.test(clean) ? clean : clean.trim().replace(/\r?\n/g, '<br>'),
    );
  }
}
