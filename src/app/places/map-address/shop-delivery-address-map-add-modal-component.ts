import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
  signal,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { map, timer } from 'rxjs';
import { GeolocationService } from '../../core/geolocation';
import { ApiService, type DeliveryAddressAddRequest, type GeoPoint } from '../../core/server';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { ShopSettingsStore } from '../../order/settings';
import { trackVisit } from '../../shell/events';
import {
  type MapPoint,
  MapsApiService,
  type YandexMap,
  YandexMapComponent,
  YandexMapsService,
} from '../../ui/map';
import { SheetComponent } from '../../ui/sheet';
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
import { foundAddress, isAtDefaultCenter, secondTry } from './found-address';

/** The sheet slides in first. */
const MAP_AFTER_MS = 400;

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
    SheetComponent,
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
  protected readonly saver = inject(AddressSaver);

  protected readonly fields = FIELDS;
  protected readonly address = signal(NO_ADDRESS);
  protected readonly showMap = toSignal(timer(MAP_AFTER_MS).pipe(map(() => true)));

  private readonly device = toSignal(inject(GeolocationService).position);
  /** Where the device is, or the suggestion that was picked since. */
  private readonly position = linkedSignal<GeoPoint | null | undefined>(this.device);
  protected readonly center = computed(() => this.position() ?? DEFAULT_CENTER);
  private readonly isMapReady = signal(false);
  private readonly mapComponents = viewChildren(YandexMapComponent);
  private readonly latest = new Latest();
  private lookingUp?: Promise<unknown>;

  constructor() {
    effect(() => {
      if (!this.isMapReady()) return;
      const position = this.position();
      this.maps.updateCurrentPositionOnMap({ center: position, position, maps: this.mapComponents() });
    });
    this.maps.updatePosition();
  }

  protected async onMapReady(map: YandexMap): Promise<void> {
    map.events.add('actionend', () => void (this.lookingUp = this.lookUp(map.getCenter())));
    this.isMapReady.set(true);
    const salePoints = await this.zones.loadSalePoints();
    if (!this.destroyRef.destroyed) this.zones.addDeliveryZonesToMap(map, salePoints);
  }

  protected changeAddress(address_for_geocode: string): void {
    this.address.update((address) => ({ ...address, address_for_geocode }));
  }

  protected async onSuggestionPicked(suggestion: string): Promise<void> {
    const found = await (this.lookingUp = this.lookUp(suggestion));
    if (found) this.position.set({ latitude: found[0], longitude: found[1] });
  }

  protected async save(): Promise<void> {
    await this.lookingUp; // until then the address is still that of the place before
    if (this.destroyRef.destroyed) return;
    const request = this.address();
    const hasStreet = request.street || this.shop.is_send_city_name_if_street_is_missing;
    if (request.city && request.house && hasStreet) await this.saver.save(() => this.post(request));
    else await this.saver.askFor('modal.deliveryAddressMapAdd.requiredFieldsError');
  }

  /** Fills the address with the house at a point or of a text, and answers where that house is. */
  private async lookUp(request: string | MapPoint): Promise<MapPoint | undefined> {
    const isLatest = this.latest.begin();
    try {
      const answer = await this.mapsApi.api.geocode(request, { kind: 'house', results: 1 });
      const place = answer.geoObjects.get(0);
      if (!isLatest() || (place && isAtDefaultCenter(answer.metaData.geocoder.request))) return undefined;
      this.address.update((address) => ({ ...address, ...foundAddress(place) }));
      return place?.geometry.getCoordinates();
    } catch (error) {
      console.warn(error);
      return undefined;
    }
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
