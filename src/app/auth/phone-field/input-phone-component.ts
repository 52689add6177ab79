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
import { IN_FRONT_IN_RUSSIA } from '../../../shared/phone-number';
import { AppLoadingService } from '../../core/main-page';
import { ApiService, type CountryInfo } from '../../core/server';
import { StorageService } from '../../core/storage';
import { ValidateService } from '../../core/validation';
import { MaskDirective } from '../../ui/mask';
import { CountryCodeSelectComponent } from './country-code-select-component';

const COUNTRY_KEY = 'country';

/** The phone number, typed into the mask of the chosen country, which is remembered on the device. */
@Component({
  selector: 'app-input-phone',
  imports: [CountryCodeSelectComponent, MaskDirective],
  templateUrl: './input-phone-component.html',
  styleUrl: './input-phone-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputPhoneComponent implements OnInit {
  /** For a phone that is added to a profile: once a country has been chosen, it can't be changed here. */
  readonly isProfile = input(false);
  readonly inputPhone = input<string | null>(null);
  /** What the field shows, with the fixed characters of the mask; empty for a number of another country. */
  readonly changePhoneEvent = output<string>();

  readonly inputPhoneElement = viewChild.required<ElementRef<HTMLInputElement>>('number');

  private readonly api = inject(ApiService);
  private readonly appLoading = inject(AppLoadingService);
  private readonly validate = inject(ValidateService);
  private readonly storage = inject(StorageService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly text = signal('');
  protected readonly countries = signal<CountryInfo[]>([]);
  protected readonly country = signal<CountryInfo | null>(null);
  protected readonly isListShown = signal(false);

  protected readonly mask = computed(() => this.validate.getPhonePlaceholder());
  protected readonly inFront = computed(() => {
    const country = this.country(); // the main page may name another one while the guest types
    const isRussia = country ? country.code === 'RU' : this.validate.isCountryRussia();
    return isRussia ? IN_FRONT_IN_RUSSIA : undefined;
  });

  ngOnInit(): void {
    this.validate.getPhoneMask(); // settles on one as long as no country is chosen
    if (this.isProfile()) void this.restoreCountry();
    else this.followCountries();
    this.text.set(this.inputPhone() ?? '');
  }

  protected changeText(field: HTMLInputElement): void {
    if (!this.mask()) field.value = field.value.replace(/[^+\d\s]/g, '');
    const [lead] = this.mask().split('*');
    const phone = field.value.startsWith(lead) ? field.value : ''; // without the mask it is of another country
    this.setText(field.value, phone);
    if (this.validate.validate(phone)) this.keepCountry();
  }

  protected selectCountry(code: string): void {
    const country = this.countries().find((known) => known.code === code);
    if (country && code !== this.country()?.code) {
      this.clear();
      this.setCountry(country);
    }
    this.isListShown.set(false);
  }

  /** The sheet hears of it too: no code may go to a number that is no longer shown. */
  private clear(): void {
    if (this.text()) this.setText('');
  }

  private setText(text: string, phone = text): void {
    this.text.set(text);
    this.changePhoneEvent.emit(phone);
  }

  private followCountries(): void {
    this.validate.countriesInfo$
      .pipe(
        first((countries) => countries.length > 0),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((countries) => {
        const mask = this.mask();
        this.countries.set(countries);
        this.setCountry(this.validate.ownCountry);
        const number = this.text().slice(mask.indexOf('*'));
        // what the guest has typed meanwhile stays if the country could have such a number
        if (this.mask() !== mask || this.inFront()?.test(number)) this.clear();
        else if (this.validate.validate(this.text())) this.keepCountry();
      });
    if (!this.countries().length) this.loadCountries().catch((error: unknown) => console.error(error));
  }

  /** They come with the main page, which a guest has not seen who began at another one. */
  private async loadCountries(): Promise<void> {
    const { country_code, countries } = await this.api.mainPage(await this.appLoading.getMainPageReqData());
    this.validate.setCountryCode(country_code ?? '');
    this.validate.setCountriesInfo(countries ?? []);
  }

  private async restoreCountry(): Promise<void> {
    const { value } = await this.storage.get(COUNTRY_KEY);
    if (typeof value === 'string') this.setCountry(JSON.parse(value));
    else this.followCountries();
  }

  private setCountry(country: CountryInfo): void {
    this.country.set(country);
    this.validate.setPhoneMask(country.mask ?? '');
    this.validate.setCountryCode(country.code);
  }

  /** Not before the guest has typed a number of it: in a profile it can't be changed after that. */
  private keepCountry(): void {
    const country = this.country();
    if (country) void this.storage.set(COUNTRY_KEY, country);
  }
}
