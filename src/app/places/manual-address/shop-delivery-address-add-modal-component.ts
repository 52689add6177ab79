import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { OrgService } from '../../core/organisation';
import { ApiService, type IikoPlace } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ShopSettingsStore } from '../../order/settings';
import { LockedDirective } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';
import {
  type AddressField,
  AddressFieldsComponent,
  NO_ADDRESS,
} from '../address-fields/address-fields-component';
import { AddressSaver } from '../address-fields/address-saver';
import { PlaceSelectComponent } from './place-select-component';
import { addressForGeocode, capitalised, searchStreet } from './typed-address';

const SAVE_AFTER_MS = 1000;
const FOCUS_AFTER_MS = 500;

const STREET_FIELDS: AddressField[] = [
  { part: 'city', label: 'modal.shop.address.cityLabel' },
  { part: 'street', label: 'modal.shop.address.streetLabel' },
];
const HOUSE_FIELDS: AddressField[] = [
  { part: 'house', label: 'modal.shop.address.buildingLabel', isShort: true },
  { part: 'bld', label: 'modal.shop.address.corpusLabel', isShort: true },
  { part: 'str', label: 'modal.shop.address.structureLabel', isShort: true },
  { part: 'apartment', label: 'modal.shop.address.flatLabel', isShort: true },
  { part: 'porch', label: 'modal.shop.address.entranceLabel', isShort: true },
  { part: 'level', label: 'modal.shop.address.floorLabel', isShort: true },
  { part: 'door_phone', label: 'modal.shop.address.codeLabel' },
];

/** A new delivery address, field by field. Where the restaurant's till knows the streets, they are chosen from it. */
@Component({
  selector: 'app-shop-delivery-address-add-modal',
  imports: [
    AddressFieldsComponent,
    IonSpinner,
    LockedDirective,
    PlaceSelectComponent,
    SheetComponent,
    VarTextPipe,
  ],
  templateUrl: './shop-delivery-address-add-modal-component.html',
  providers: [AddressSaver],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopDeliveryAddressAddModalComponent {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly saver = inject(AddressSaver);
  private readonly texts = inject(VariablesStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  protected readonly iiko = !!inject(ShopSettingsStore).is_iiko_integration;
  /** Anvessa delivers to lecture halls: its cities are countries, its streets halls, and nothing is typed. */
  private readonly isAnvessa = inject(OrgService).isAnvessa;

  protected readonly placeholderCity = `modal.shop.address.${this.isAnvessa ? 'country' : 'city'}Placeholder`;
  protected readonly placeholderStreet = `modal.shop.address.${this.isAnvessa ? 'auditorium' : 'street'}Placeholder`;
  protected readonly searchStreet = searchStreet;

  protected readonly address = signal({ ...NO_ADDRESS, house: this.isAnvessa ? '1' : '' });
  /** Nothing while they load. */
  protected readonly iikoCityList = signal<IikoPlace[] | undefined>(undefined);
  protected readonly iikoStreetList = signal<IikoPlace[] | undefined>(undefined);
  protected readonly iikoCity = signal<IikoPlace | undefined>(undefined);
  protected readonly fields = computed(() => {
    if (this.isAnvessa) return [];
    if (!this.iiko) return [...STREET_FIELDS, ...HOUSE_FIELDS];
    return this.address().street ? HOUSE_FIELDS : [];
  });

  private readonly typed = viewChild.required(AddressFieldsComponent);
  private readonly streetSelect = viewChild<PlaceSelectComponent>('streets');
  private readonly saveTimer = signal<ReturnType<typeof setTimeout> | undefined>(undefined);
  protected readonly isBusy = computed(() => !!this.saveTimer() || this.saver.isSaving);

  constructor() {
    this.destroyRef.onDestroy(() => clearTimeout(this.saveTimer()));
    void this.loadCities();
  }

  /** The first request may have failed. */
  protected loadMissingCities(): void {
    if (this.iikoCityList()?.length === 0) void this.loadCities();
  }

  protected loadMissingStreets(): void {
    const city = this.iikoCity();
    if (city && this.iikoStreetList()?.length === 0) void this.loadStreets(city);
  }

  protected async onCityChanged(city: IikoPlace): Promise<void> {
    this.iikoCity.set(city);
    this.address.update((address) => ({ ...address, city: city.name, street: '' }));
    if (!(await this.loadStreets(city))) return;
    // a quick reply comes before the city's own select is drawn
    afterNextRender(() => this.streetSelect()?.open(), { injector: this.injector });
  }

  protected onStreetChanged({ name }: IikoPlace): void {
    this.address.update((address) => ({ ...address, street: name }));
    setTimeout(() => this.typed().focus('house'), FOCUS_AFTER_MS);
  }

  /** A burst of taps saves once. */
  protected saveDebounce(): void {
    clearTimeout(this.saveTimer());
    this.saveTimer.set(setTimeout(() => void this.save(), SAVE_AFTER_MS));
  }

  private async save(): Promise<void> {
    this.saveTimer.set(undefined);
    this.address.update(capitalised);
    const address = this.address();
    if (!address.city || !address.street || !address.house) {
      await this.saver.askFor(this.texts.getVariable('modal.shop.address.requiredFields'));
      return;
    }
    await this.saver.save({ ...address, address_for_geocode: addressForGeocode(address) });
  }

  private async loadCities(): Promise<void> {
    this.iikoCityList.set(undefined);
    this.iikoCityList.set(await this.placesOf(this.api.iikoCityList('')));
  }

  /** Whether there is something to choose from. */
  private async loadStreets(city: IikoPlace): Promise<boolean> {
    this.iikoStreetList.set(undefined);
    const streets = await this.placesOf(this.api.iikoStreetList(city.id, ''));
    if (city !== this.iikoCity() || this.destroyRef.destroyed) return false;
    this.iikoStreetList.set(streets);
    return streets.length > 0;
  }

  /** A failure is told only to a buyer who would choose from the list. */
  private async placesOf(reply: Promise<{ list: IikoPlace[] }>): Promise<IikoPlace[]> {
    try {
      return (await reply).list;
    } catch (failure) {
      if (this.iiko && !this.destroyRef.destroyed) void this.alerts.error(failure);
      return [];
    }
  }
}
