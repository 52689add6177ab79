import { Pipe, type PipeTransform } from '@angular/core';
import { formatDate, readServerDate } from '../../core/dates';

/** A server date by a pattern of `formatDate`: `created_at | datex: 'HH:mm'`. */
@Pipe({ name: 'datex' })
export class DatexPipe implements PipeTransform {
  transform(value: string | number | Date | null | undefined, format = 'dd.MM.yyyy'): string {
    const date = readServerDate(value);
    if (date) return formatDate(date, format);
    return typeof value === 'string' ? value : '';
  }
}
