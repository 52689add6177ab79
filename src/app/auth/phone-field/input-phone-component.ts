import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  type OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { first } from 'rxjs';
import type { CountryInfo } from '../../core/server';
import { StorageService } from '../../core/storage';
import { ValidateService } from '../../core/validation';
import { FIRST_DIGIT_IN_RUSSIA, MaskDirective } from '../../ui/mask';
import { CountryCodeSelectComponent } from './country-code-select-component';

const COUNTRY_KEY = 'country';

/** The phone number, typed into the mask of the chosen country. The choice is remembered on the device. */
@Component({
  selector: 'app-input-phone',
  imports: [CountryCodeSelectComponent, MaskDirective],
  templateUrl: './input-phone-component.html',
  styleUrl: './input-phone-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputPhoneComponent implements OnInit {
  /** For a phone that is added to a profile: the country is the one last chosen, and can't be changed. */
  readonly isProfile = input(false);
  readonly inputPhone = input<string | null>(null);
  /** What the field shows, with the fixed characters of the mask. */
  readonly changePhoneEvent = output<string>();

  readonly inputPhoneElement = viewChild.required<ElementRef<HTMLInputElement>>('number');

  private readonly validate = inject(ValidateService);
  private readonly storage = inject(StorageService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly text = signal('');
  protected readonly countries = signal<CountryInfo[]>([]);
  protected readonly country = signal<CountryInfo | null>(null);
  protected readonly isListShown = signal(false);

  protected readonly mask = computed(() => this.validate.getPhonePlaceholder());
  protected readonly firstDigit = computed(() =>
    this.validate.isCountryRussia() ? FIRST_DIGIT_IN_RUSSIA : /\d/,
  );

  ngOnInit(): void {
    this.validate.getPhoneMask(); // settles on one as long as no country is chosen
    if (this.isProfile()) void this.restoreCountry();
    else this.followCountries();
    this.text.set(this.inputPhone() ?? '');
  }

  protected changeText(field: HTMLInputElement): void {
    if (!this.mask()) field.value = field.value.replace(/[^+\d\s]/g, '');
    this.setText(field.value);
  }

  protected selectCountry(code: string): void {
    if (this.text()) this.setText(''); // the sheet hears of it too: no code may go to a number that is no longer shown
    const country = this.countries().find((known) => known.code === code);
    if (country) this.setCountry(country, code);
    this.isListShown.set(false);
  }

  private setText(text: string): void {
    this.text.set(text);
    this.changePhoneEvent.emit(text);
  }

  private followCountries(): void {
    this.validate.countriesInfo$
      .pipe(
        first((countries) => countries.length > 0),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((countries) => {
        this.countries.set(countries);
        this.selectCountry(this.validate.countryCode);
      });
  }

  private async restoreCountry(): Promise<void> {
    const { value } = await this.storage.get(COUNTRY_KEY);
    if (typeof value === 'string') this.setCountry(JSON.parse(value), this.validate.countryCode);
  }

  private setCountry(country: CountryInfo, code: string): void {
    this.country.set(country);
    void this.storage.set(COUNTRY_KEY, country);
    this.validate.setPhoneMask(country.mask ?? '');
    this.validate.setCountryCode(code);
  }
}
