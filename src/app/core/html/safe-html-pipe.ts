import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../../shared/clean-html';

/**
 * Server HTML with its classes, styles and own attributes, without anything that runs. Who types a text without any tags
 * means the ends of its lines.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): SafeHtml {
    const clean = cleanHtml(html ?? '');
    return this.sanitizer.bypassSecurityTrustHtml(
      clean.includes('<') ? clean : clean.trim().replace(/\r?\n/g, '<br>'),
    );
  }
}
