import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../../shared/clean-html';

/** Any tag but those that stand inside a line. */
const HAS_LINES = /<(?!\/?(a|b|i|u|s|em|strong|font)\b)/i;

/**
 * Server HTML with its classes, styles and own attributes, without anything that runs. Who types a text without tags for its
 * lines means their ends.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): SafeHtml {
    const clean = cleanHtml(html ?? '');
    return this.sanitizer.bypassSecurityTrustHtml(
      HAS_LINES.test(clean) ? clean : clean.trim().replace(/\r?\n/g, '<br>'),
    );
  }
}
