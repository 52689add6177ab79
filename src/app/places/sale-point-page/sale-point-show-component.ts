import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { GeolocationService } from '../../core/geolocation';
import { SafeHtmlPipe } from '../../core/html';
import { NavService } from '../../core/navigation';
import type { GeoPoint } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { CustomContentService } from '../../ui/link-actions';
import {
  hasPlace,
  SalePointPinsService,
  toMapPoint,
  type YandexMap,
  YandexMapComponent,
  YandexMapsService,
} from '../../ui/map';
import { PageComponent } from '../../ui/page';
import { SalePointSkeletonComponent } from '../../ui/sale-point-skeletons';
import { SwitchComponent, type SwitchOption } from '../../ui/switch';
import { DEFAULT_CENTER } from '../sale-points';
import { SalePointStateService } from './sale-point-state-service';

/** The page of one sale point, to which links lead: what there is to know of it, or its place on a map. */
@Component({
  selector: 'app-sale-point-show',
  imports: [
    PageComponent,
    SafeHtmlPipe,
    SalePointSkeletonComponent,
    SwitchComponent,
    VarTextPipe,
    YandexMapComponent,
  ],
  templateUrl: './sale-point-show-component.html',
  styleUrl: './sale-point-show-component.css',
  providers: [SalePointStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointShowComponent {
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly content = inject(CustomContentService);
  private readonly maps = inject(YandexMapsService);
  private readonly pins = inject(SalePointPinsService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly state = inject(SalePointStateService);

  protected readonly tabs: SwitchOption<boolean>[] = [
    {
      value: false,
      icon: 'app-icon-info',
      label: this.texts.getVariable('salePointShowPage.informationLabel'),
    },
    { value: true, icon: 'app-icon-location', label: this.texts.getVariable('salePointShowPage.mapLabel') },
  ];
  protected readonly showMap = signal<boolean | undefined>(this.params.get('mode') === 'map');
  protected readonly place = computed(() => (hasPlace(this.state.data) ? this.state.data : undefined));
  protected readonly center = computed(() => this.place() ?? DEFAULT_CENTER);

  private readonly position = toSignal(inject(GeolocationService).position);
  private readonly map = signal<YandexMap | undefined>(undefined);
  private readonly mapComponent = viewChild(YandexMapComponent);

  protected readonly doRefresh = async (isPulled: boolean) => {
    if (isPulled) await this.fetchSalePoint(true);
  };

  constructor() {
    // The guest is only marked: a map this close that moved there would no longer show the sale point.
    effect(() => {
      const position = this.position();
      if (this.map() && position) this.mapComponent()?.addSelfPoint(toMapPoint(position));
    });
    void this.fetchSalePoint();
    void this.maps.updatePosition();
  }

  protected onMapReady(map: YandexMap): void {
    this.map.set(map);
    const place = this.place();
    if (place) this.pins.show(map, [place], { balloons: true });
  }

  protected call(phoneNumber: string): Promise<void> {
    return this.nav.externalUrl(`tel:+${phoneNumber}`);
  }

  protected orderTaxi(place: GeoPoint): Promise<void> {
    return this.content.openOrderTaxi(place);
  }

  private fetchSalePoint(isForceCache = false): Promise<void> {
    const salePointId = this.params.get('id') ?? '';
    return this.state
      .fetchSalePoint({ salePointId, isForceCache, destroyRef: this.destroyRef })
      .catch(console.warn);
  }
}
