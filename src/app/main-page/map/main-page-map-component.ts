import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  type OnInit,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { type Observable, scan, switchMap } from 'rxjs';
import { GeolocationService } from '../../core/geolocation';
import { ImageService } from '../../core/images';
import { NavService } from '../../core/navigation';
import { ApiService, type SalePointListRequest } from '../../core/server';
import { cutText, VarTextPipe } from '../../core/texts';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { DEFAULT_CENTER, salePointsOf, SalePointUtilsService } from '../../places/sale-points';
import { SalePointPinsService, YandexMapComponent, type YandexMap, YandexMapsService } from '../../ui/map';
import { SearchBoxComponent } from '../../ui/search-box';
import { type MapSalePoint, toMapSalePoint } from './map-sale-point';

const ADDRESS_LENGTH = 75;
const ITEM_HEIGHT = 120;

/** The sale points of the chosen city and brand: on a map, and in a list under it. */
@Component({
  selector: 'main-page-map',
  imports: [IonSpinner, SearchBoxComponent, VarTextPipe, YandexMapComponent],
  templateUrl: './main-page-map-component.html',
  styleUrl: './main-page-map-component.css',
  host: {
    '(window:keyboardDidShow)': 'disabledBottomSalePointList.set(true)',
    '(window:keyboardDidHide)': 'disabledBottomSalePointList.set(false)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageMapComponent implements OnInit {
  /** At each value the map fits itself into its place again. */
  readonly updateMap = input.required<Observable<boolean>>();

  private readonly api = inject(ApiService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly geolocation = inject(GeolocationService);
  private readonly maps = inject(YandexMapsService);
  private readonly pins = inject(SalePointPinsService);
  private readonly utils = inject(SalePointUtilsService);
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly mapComponent = viewChild(YandexMapComponent);
  private readonly map = signal<YandexMap | undefined>(undefined);
  private readonly position = toSignal(this.geolocation.position);
  protected readonly center = computed(() => this.position() ?? DEFAULT_CENTER);

  /** Nothing until the first answer, of whatever kind: then the map shows. */
  private readonly salePoints = toSignal(
    // After a start the brand of a filled cart comes back only now.
    toObservable(computed(() => salePointsOf(this.place.cityId, this.place.brandId))).pipe(
      switchMap((request) => this.loadSalePoints(request)),
      scan((last: MapSalePoint[], points) => points ?? last, []),
    ),
  );
  protected readonly showMap = computed(() => !!this.salePoints());
  private readonly nearest = computed(() =>
    this.utils.reorderByDistance(this.position(), this.salePoints() ?? []),
  );
  protected readonly search = signal('');
  protected readonly list = computed(() => this.utils.filterList(this.nearest(), this.search()));
  /** The last sale point that has any says which ways to order all of them show. */
  protected readonly orderTypes = computed(() => {
    const known = (this.salePoints() ?? []).filter((point) => point.order_types_payment);
    const offered = known.at(-1)?.order_types_payment ?? {};
    return (['delivery', 'takeaway', 'preorder'] as const).filter((type) => offered[type]);
  });
  protected readonly disabledBottomSalePointList = signal(false);

  constructor() {
    let isFirst = true;
    effect(() => {
      const [map, points] = [this.map(), this.salePoints()];
      if (!map || !points) return;
      if (!isFirst) {
        map.geoObjects.removeAll();
        untracked(() => void this.maps.updatePosition()); // the guest's own mark has gone with the others
      }
      isFirst = false;
      this.pins.show(map, points, { logos: true, onTap: (point) => this.onAddressClick(point) });
    });
    effect(() => {
      const [map, position] = [this.map(), this.position()];
      if (!map) return;
      const maps = untracked(this.mapComponent);
      this.maps.updateCurrentPositionOnMap({ center: position, position, maps: maps ? [maps] : [] });
    });
    void this.maps.updatePosition();
  }

  ngOnInit(): void {
    this.updateMap()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.mapComponent()?.fitToViewMap());
  }

  protected onMapReady(map: YandexMap): void {
    this.map.set(map);
  }

  protected onAddressClick(salePointInfo: MapSalePoint): void {
    void this.nav.openModal('SalePointFullInfoModal', { cssClass: 'large-height' }, { salePointInfo });
  }

  protected cutAddress({ address_street }: MapSalePoint): string {
    return cutText(address_street, ADDRESS_LENGTH);
  }

  protected pictureOf({ background }: MapSalePoint): string | null {
    return this.images.resizeCover({ width: 0, height: ITEM_HEIGHT, url: background, coefficient: 2 });
  }

  /** Nothing when they could not be had: those on the map stay. */
  private async loadSalePoints(request: SalePointListRequest): Promise<MapSalePoint[] | undefined> {
    try {
      return (await this.api.salePointList(request)).sale_point_list.map(toMapSalePoint);
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }
}
