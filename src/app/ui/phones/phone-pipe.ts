import { inject, Pipe, type PipeTransform } from '@angular/core';
import type { CountryInfo } from '../../core/server';
import { StorageService } from '../../core/storage';
import { ValidateService } from '../../core/validation';

/**
 * "79123456789" as "+7(912)345-67-89", by the mask of the country that the buyer chose: `phone | phone | async`. A
 * buyer who logs in by e-mail chooses none: then the mask of the organisation's country serves, if the number fits it.
 */
@Pipe({ name: 'phone' })
export class PhonePipe implements PipeTransform {
  private readonly storage = inject(StorageService);
  private readonly validate = inject(ValidateService);

  async transform<T>(phone: T): Promise<T | string> {
    if (typeof phone !== 'string' || phone.length < 11) return phone;
    const chosen = readCountry((await this.storage.get('country')).value);
    const { phone_code = '', mask } = chosen ?? this.validate.ownCountry;
    if (!chosen && !phone.startsWith(phone_code)) return phone;
    return mask ? `+${phone_code}${fillMask(mask, phone.slice(phone_code.length))}` : `+${phone}`;
  }
}

/** The country as the device keeps it; null where there is none that can be read. */
export function readCountry(stored: unknown): Partial<CountryInfo> | null {
  try {
    const country: unknown = JSON.parse(String(stored));
    return typeof country === 'object' ? country : null;
  } catch {
    return null;
  }
}

/** Only brackets and hyphens of the mask are drawn; the code before them is written already. */
function fillMask(mask: string, digits: string): string {
  let used = 0;
  return mask.replace(/[^()*-]/g, '').replaceAll('*', () => digits.charAt(used++));
}
