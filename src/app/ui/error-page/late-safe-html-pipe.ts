import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { catchError, EMPTY, from, map, type Observable, of, startWith } from 'rxjs';

const MORE_THAN_LINE_BREAKS = /<(?!br\s*\/?>)/i;

/**
 * `safeHtml` for what must show without a network: our sanitiser is fetched only for a text that needs it. Until it has
 * come the text stays a plain string, which the framework cleans, at the cost of its styles.
 */
@Pipe({ name: 'lateSafeHtml' })
export class LateSafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string): Observable<SafeHtml | string> {
    if (!MORE_THAN_LINE_BREAKS.test(html)) return of(html);
    return from(import('../../../shared/clean-html')).pipe(
      map(({ cleanHtml }) => this.sanitizer.bypassSecurityTrustHtml(cleanHtml(html))),
      catchError(() => EMPTY),
      startWith(html),
    );
  }
}
