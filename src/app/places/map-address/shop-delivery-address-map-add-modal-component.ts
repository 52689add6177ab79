import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { firstValueFrom, map, timer } from 'rxjs';
import { GeolocationService } from '../../core/geolocation';
import { ApiService, type DeliveryAddressAddRequest, type GeoPoint } from '../../core/server';
import { Latest } from '../../core/start';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ShopSettingsStore } from '../../order/settings';
import { trackVisit } from '../../shell/events';
import { LockedDirective } from '../../ui/field';
import {
  type FoundPlace,
  type FoundPlaces,
  type MapPoint,
  MapsApiService,
  type YandexMap,
  YandexMapComponent,
  YandexMapsService,
} from '../../ui/map';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';
import {
  type AddressField,
  AddressFieldsComponent,
  NO_ADDRESS,
} from '../address-fields/address-fields-component';
import { AddressSaver } from '../address-fields/address-saver';
import { KeepsDragDirective } from '../keeps-drag/keeps-drag-directive';
import { DEFAULT_CENTER } from '../sale-points';
import { AddressLineComponent } from './address-line-component';
import { DeliveryZonesService } from './delivery-zones-service';
import {
  addsTo,
  foundAddress,
  isAtDefaultCenter,
  isSameHouse,
  secondTry,
  withOwnFields,
} from './found-address';

/** The sheet slides in first. */
const MAP_AFTER_MS = 400;
/** On a line that has fallen silent the maps service never answers. */
const LONGEST_SEARCH_MS = 10_000;

const NOT_FOUND = 'Адрес не найден. Выберите его из подсказок или на карте.';

const FIELDS: AddressField[] = [
  { part: 'apartment', label: 'modal.deliveryAddressMapAdd.apartmentLabel', isShort: true },
  { part: 'porch', label: 'modal.deliveryAddressMapAdd.entranceLabel', isShort: true },
  { part: 'level', label: 'modal.deliveryAddressMapAdd.floorLabel', isShort: true },
  { part: 'door_phone', label: 'modal.deliveryAddressMapAdd.doorCode' },
];

/** A new delivery address: the buyer moves the map under a pin or picks a suggestion, and types the rest. */
@trackVisit('shop-delivery-address-map-add-modal')
@Component({
  selector: 'app-shop-delivery-address-map-add-modal',
  imports: [
    AddressFieldsComponent,
    AddressLineComponent,
    IonSpinner,
    KeepsDragDirective,
    LockedDirective,
    SheetComponent,
    TapPauseDirective,
    VarTextPipe,
    YandexMapComponent,
  ],
  templateUrl: './shop-delivery-address-map-add-modal-component.html',
  styleUrl: './shop-delivery-address-map-add-modal-component.css',
  providers: [AddressSaver],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopDeliveryAddressMapAddModalComponent {
  private readonly api = inject(ApiService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly mapsApi = inject(MapsApiService);
  private readonly zones = inject(DeliveryZonesService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly maps = inject(YandexMapsService);
  private readonly saver = inject(AddressSaver);
  private readonly texts = inject(VariablesStateService);

  protected readonly fields = FIELDS;
  protected readonly address = signal(NO_ADDRESS);
  protected readonly showMap = toSignal(timer(MAP_AFTER_MS).pipe(map(() => true)));

  private readonly device = toSignal(inject(GeolocationService).position);
  protected readonly center = computed(() => this.device() ?? DEFAULT_CENTER);
  private readonly isMapReady = signal(false);
  private readonly mapComponents = viewChildren(YandexMapComponent);
  /** What the buyer has last touched. */
  protected choosesBy?: 'map' | 'line';

  private readonly latest = new Latest();
  private lookingUp?: Promise<unknown>;
  /** The chosen place whose address has not come, because the line broke. */
  private missed?: string | MapPoint;
  /** The line to which the city, the street and the house belong. */
  private foundLine = '';
  /** Whether the maps service has answered when it was last needed. */
  private isReachable = false;
  private readonly isChecking = signal(false);
  protected readonly isBusy = computed(() => this.isChecking() || this.saver.isSaving);

  constructor() {
    // A phone may take long to find itself: it must not replace an address that the buyer has chosen meanwhile.
    effect(() => {
      const device = this.device();
      if (!device || !this.isMapReady() || untracked(() => this.hasChosen())) return;
      this.choosesBy = undefined;
      this.moveTo(device);
    });
    void this.maps.updatePosition();
  }

  protected async onMapReady(map: YandexMap): Promise<void> {
    map.events.add('actionend', () => {
      // A way that began before the buyer typed must not end in the middle of a word.
      if (this.choosesBy !== 'line') this.lookingUp = this.lookUp(map.getCenter());
    });
    this.isMapReady.set(true);
    this.isReachable = true;
    const salePoints = await this.zones.loadSalePoints();
    if (!this.destroyRef.destroyed) this.zones.addDeliveryZonesToMap(map, salePoints);
  }

  protected changeAddress(address_for_geocode: string): void {
    this.latest.begin(); // an answer that is still to come would replace what is being typed
    this.missed = undefined;
    this.choosesBy = 'line';
    this.address.update((address) => ({ ...address, address_for_geocode }));
  }

  protected async findLine(line: string): Promise<void> {
    this.address.update(withOwnFields);
    this.changeAddress(line);
    const lookingUp = this.lookUp(line);
    this.lookingUp = lookingUp;
    const place = await lookingUp;
    if (place) this.goTo(place);
  }

  protected async save(): Promise<void> {
    if (this.isBusy()) return;
    this.isChecking.set(true);
    let search: Promise<unknown> | undefined;
    do {
      search = this.lookingUp;
      await search; // until then the address is still that of the place before
    } while (search !== this.lookingUp); // a map that was pushed rolls on, and each stop is looked up
    if (this.missed) await this.lookUp(this.missed);
    this.address.update(withOwnFields);
    const line = this.missed ? 'unknown' : this.isLineFound() ? 'pin' : await this.checkLine();
    this.isChecking.set(false);
    if (line === 'other' || this.destroyRef.destroyed) return;

    const request = this.address();
    const hasStreet = request.street || this.shop.is_send_city_name_if_street_is_missing;
    const isComplete = line === 'pin' && request.city && request.house && hasStreet;
    if (isComplete) await this.saver.save(request, () => this.post(request));
    else if (!this.isReachable)
      await this.saver.askFor(this.texts.getVariable('apiHelper.checkConnectionWarning'));
    else if (line === 'pin' && request.address_for_geocode)
      await this.saver.askFor(this.texts.getVariable('modal.deliveryAddressMapAdd.requiredFieldsError'));
    else await this.saver.askFor(NOT_FOUND);
  }

  /**
   * A buyer who types an address and picks no suggestion means that address, and not the place under the pin. When both
   * are one house, it is saved with the buyer's words. Another house is shown first: the next tap saves it.
   */
  private async checkLine(): Promise<'pin' | 'other' | 'unknown'> {
    const pin = this.address();
    const line = pin.address_for_geocode;
    const place = (await this.geocode(line))?.geoObjects.get(0);
    if (!place) return addsTo(this.foundLine, line) ? 'pin' : 'unknown';
    if (isSameHouse(foundAddress(place), pin)) return 'pin';
    this.show(place);
    this.goTo(place);
    return 'other';
  }

  private hasChosen(): boolean {
    return !!this.choosesBy && !!this.address().address_for_geocode;
  }

  /** An empty line says nothing else than the pin. */
  private isLineFound(): boolean {
    const line = this.address().address_for_geocode;
    return !line || line === this.foundLine;
  }

  private goTo(place: FoundPlace): void {
    const [latitude, longitude] = place.geometry.getCoordinates();
    this.choosesBy = 'map';
    this.moveTo({ latitude, longitude });
  }

  private moveTo(position: GeoPoint): void {
    this.maps.updateCurrentPositionOnMap({ center: position, position, maps: this.mapComponents() });
  }

  /** Fills the address with the house at a point or of a text, and answers with it. */
  private async lookUp(request: string | MapPoint): Promise<FoundPlace | undefined> {
    const isLatest = this.latest.begin();
    const answer = await this.geocode(request);
    if (!isLatest()) return undefined;
    this.missed = answer ? undefined : request;
    if (!answer) return undefined;
    const place = answer.geoObjects.get(0);
    if (place && isAtDefaultCenter(answer.metaData.geocoder.request)) return undefined;
    this.show(place);
    return place;
  }

  private async geocode(request: string | MapPoint): Promise<FoundPlaces | undefined> {
    const search = this.mapsApi.load().then((api) => api.geocode(request, { kind: 'house', results: 1 }));
    const silence = firstValueFrom(timer(LONGEST_SEARCH_MS)).then(() => undefined);
    const answer = await Promise.race([search, silence]).catch(console.warn);
    this.isReachable = !!answer;
    return answer ?? undefined;
  }

  private show(place?: FoundPlace): void {
    const found = foundAddress(place);
    this.foundLine = found.address_for_geocode;
    this.address.update((address) => ({ ...withOwnFields(address), ...found }));
  }

  private async post(request: DeliveryAddressAddRequest): Promise<void> {
    try {
      await this.api.shippingAddressAdd(request);
    } catch (failure) {
      const again = secondTry(request, failure);
      if (!again) throw failure;
      await this.api.shippingAddressAdd(again);
    }
  }
}
