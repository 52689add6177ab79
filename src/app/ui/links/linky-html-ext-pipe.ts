import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../../shared/clean-html';
import { HTML_LINK, ServerLinksService } from './server-links-service';

/** The server's HTML, whose links open outside the app. */
@Pipe({ name: 'linkyHtmlExt' })
export class LinkyHtmlExtPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  constructor() {
    inject(ServerLinksService);
  }

  transform<T>(html: T): SafeHtml | T {
    if (typeof html !== 'string' || !html) return html;
    // marked first, cleaned last: a mark may land inside an attribute of hostile text and must not open it
    const marked = html.replace(/<a(?=\s)/gi, `<a ${HTML_LINK}`);
    return this.sanitizer.bypassSecurityTrustHtml(cleanHtml(marked));
  }
}
