import { formatDate } from '@angular/common';
import { inject, LOCALE_ID, Pipe, type PipeTransform } from '@angular/core';
import { readServerDate } from './iso-date';

/** A server date in a format of the framework: `created_at | datex: 'HH:mm'`. */
@Pipe({ name: 'datex' })
export class DatexPipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);

  transform(value: string | number | Date | null | undefined, format = 'mediumDate'): string {
    const date = readServerDate(value);
    if (date) return formatDate(date, format, this.locale);
    return typeof value === 'string' ? value : '';
  }
}
