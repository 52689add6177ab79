import { Pipe, type PipeTransform } from '@angular/core';

/** A text cut to a number of characters, on request at the last blank among them. */
@Pipe({ name: 'truncate' })
export class TruncatePipe implements PipeTransform {
  transform(text: string, limit: number, wholeWords = false, ellipsis = '...'): string {
    if (text.length <= limit) return text;
    const start = text.slice(0, limit);
    const blank = wholeWords ? start.lastIndexOf(' ') : -1;
    return (blank < 0 ? start : start.slice(0, blank)) + ellipsis;
  }
}
