import { Injectable, signal, untracked } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';
import type { CountryInfo } from '../server/records';
import { DEFAULT_PHONE_MASK, formatPhone, toMaskList, type MaskList } from './phone-mask';

const EMAIL = /^[a-z0-9_-]+(\.[a-z0-9_-]+)*@[a-z0-9_-]+(\.[a-z0-9_-]+)*\.[a-z]{2,6}$/;
const WEB_ADDRESS = /^(https?:\/\/)?[0-9a-z.-]+\.[a-z.]{2,6}(\/\S*)?$/;
const RUSSIA: CountryInfo = {
  code: 'RU',
  name: 'Россия',
  phone_code: '7',
  image_url: '',
  mask: DEFAULT_PHONE_MASK,
};

/** Checks and cleans what the guest types, and knows the phone mask of the country in use. */
@Injectable({ providedIn: 'root' })
export class ValidateService {
  private readonly country = signal('');
  private readonly mask = signal('');
  private readonly countries = new BehaviorSubject<CountryInfo[]>([]);

  readonly countriesInfo$: Observable<CountryInfo[]> = this.countries.asObservable();

  get countryCode(): string {
    return this.country();
  }

  setCountryCode(code: string): void {
    this.country.set(code);
  }

  isCountryRussia(): boolean {
    return this.countryCode === 'RU';
  }

  setCountriesInfo(countries: CountryInfo[]): void {
    this.countries.next(countries);
  }

  /** In the mask "*" stands for one digit. */
  setPhoneMask(mask: string): void {
    this.mask.set(mask);
  }

  getPhonePlaceholder(): string {
    return this.mask();
  }

  /** When no mask has been set, takes the first country's or the default one, and keeps it. */
  getPhoneMask(): MaskList | undefined {
    const mask = this.mask() || this.settleMask();
    return mask ? toMaskList(mask) : undefined;
  }

  getFormattedPhone(mask: MaskList, digits: string): string {
    return formatPhone(mask, digits);
  }

  /** Whether the value is a whole phone number for the mask in use. */
  validate(value: unknown): boolean {
    if (typeof value !== 'string') return false;
    const phone = this.cleanUp(value);
    if (!phone) return false;
    const length = this.cleanUp(this.mask())?.length;
    return length ? phone.length === length && /^\d+$/.test(phone) : /^\d/.test(phone);
  }

  /** Leaves the digits and "*", and writes the Russian 8 in front of a bare number as 7. */
  cleanUp(value: string | number | null | undefined): string | null {
    if (!value) return null;
    const text = String(value);
    return (text.length === 11 ? text.replace(/^8/, '7') : text).replace(/[^\d*]/g, '');
  }

  validateEmail(text: string): boolean {
    return text === '' || EMAIL.test(text.trim().toLowerCase());
  }

  isUrl(text: string): boolean {
    return WEB_ADDRESS.test(text);
  }

  validateMaxLength(text: string, limit: number): string {
    return text.slice(0, limit);
  }

  /** Also removes the other characters from the field in which they were typed, and leaves the cursor in its place. */
  async filterInputOnlyLetters(text: string, input: HTMLInputElement): Promise<string> {
    const letters = onlyLetters(text);
    if (input.value !== letters) {
      const cursor = onlyLetters(text.slice(0, input.selectionStart ?? text.length)).length;
      input.value = letters;
      input.setSelectionRange(cursor, cursor);
    }
    return letters;
  }

  /** The organisation's own country, if the main page has told which it is. */
  get ownCountry(): CountryInfo {
    const countries = this.countries.value;
    return countries.find(({ code }) => code === this.countryCode) ?? countries.at(0) ?? RUSSIA;
  }

  private settleMask(): string {
    const [first] = this.countries.value;
    const mask = (first ? first.mask : DEFAULT_PHONE_MASK) ?? '';
    untracked(() => this.mask.set(mask)); // a `computed` may call this, and may not set a signal otherwise
    return mask;
  }
}

/** Latin ones, and those of all Cyrillic alphabets. A pasted "й" may be an "и" with a sign of its own behind it. */
function onlyLetters(text: string): string {
  return text.normalize().replace(/[^A-Za-z\u0400-\u0481\u048a-\u052f]/g, '');
}
