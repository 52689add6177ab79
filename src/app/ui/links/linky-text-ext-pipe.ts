import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { escapeHtml } from '../../../shared/escape-html';

/** A link ends before the punctuation that follows it. */
const LINK = /((?:ftp|https?):\/\/|www\.|(?:mailto:)?[a-z0-9._%+-]+@)\S*[^\s.;,(){}<>"'“”‘’]/gi;

/** A plain text with its web and e-mail addresses as links and its line breaks; markup in it shows as written. */
@Pipe({ name: 'linkyTextExt' })
export class LinkyTextExtPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform<T>(text: T): SafeHtml | T {
    if (typeof text !== 'string' || !text) return text;
    let html = '';
    let end = 0;
    for (const { 0: found, 1: start, index } of text.matchAll(LINK)) {
      html += escapeHtml(text.slice(end, index)) + link(found, start.toLowerCase());
      end = index + found.length;
    }
    html += escapeHtml(text.slice(end));
    return this.sanitizer.bypassSecurityTrustHtml(html.replaceAll('\r', '').replaceAll('\n', '<br/>'));
  }
}

function link(found: string, start: string): string {
  const isBareMail = start.endsWith('@') && !start.startsWith('mailto:');
  const address = (start === 'www.' ? 'http://' : isBareMail ? 'mailto:' : '') + found;
  return `<a href="${escapeHtml(address)}">${escapeHtml(found.replace(/^mailto:/i, ''))}</a>`;
}
