import { Pipe, type PipeTransform } from '@angular/core';

/** "79123456789" as "+7  912 345 67 89"; the two blanks set the country off. */
@Pipe({ name: 'phone2' })
export class Phone2Pipe implements PipeTransform {
  transform<T>(phone: T): T | string {
    if (typeof phone !== 'string' || phone.length < 11) return phone;
    const part = (from: number, to: number) => phone.slice(from, to);
    return `+${part(0, 1)}  ${part(1, 4)} ${part(4, 7)} ${part(7, 9)} ${part(9, 11)}`;
  }
}
