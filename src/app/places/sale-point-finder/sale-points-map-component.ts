import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import type { GeoPoint, SalePoint } from '../../core/server';
import {
  hasPlace,
  onePerPlace,
  SalePointPinsService,
  toMapPoint,
  type YandexMap,
  YandexMapComponent,
  YandexMapsService,
} from '../../ui/map';
import { KeepsDragDirective } from '../keeps-drag/keeps-drag-directive';
import { DEFAULT_CENTER, SalePointUtilsService } from '../sale-points';

/** The sale points that a search finds as pins, or all of them when it finds none. It fills its place. */
@Component({
  selector: 'app-sale-points-map',
  imports: [KeepsDragDirective, YandexMapComponent],
  template: `<yandex-map appKeepsDrag [center]="center()" [zoom]="10" (onReady)="map.set($event)" />`,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      isolation: isolate;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointsMapComponent {
  readonly points = input.required<SalePoint[]>();
  readonly search = input.required<string>();
  /** Where the device is. */
  readonly position = input<GeoPoint | null>();
  readonly logos = input(false, { transform: booleanAttribute });
  /** The map moves to the only hit of a search. */
  readonly followsSearch = input(false, { transform: booleanAttribute });
  readonly pinTap = output<SalePoint>();

  private readonly utils = inject(SalePointUtilsService);
  private readonly pins = inject(SalePointPinsService);
  private readonly maps = inject(YandexMapsService);
  private readonly mapComponents = viewChildren(YandexMapComponent);

  protected readonly map = signal<YandexMap | undefined>(undefined);
  protected readonly center = computed(
    () => this.position() ?? this.utils.getCenterBySalePointList(this.points()) ?? DEFAULT_CENTER,
  );

  constructor() {
    effect(() => {
      const map = this.map();
      if (map) this.filterAddressOnMap(map);
    });
  }

  private filterAddressOnMap(map: YandexMap): void {
    const hits = this.utils.getSearchListToFilter(this.points(), this.search());
    map.geoObjects.removeAll();
    this.pins.show(map, onePerPlace(hits.length ? hits : this.points()), {
      logos: this.logos(),
      onTap: (point) => this.pinTap.emit(point),
    });
    const [hit] = hits;
    if (this.followsSearch() && hits.length === 1 && hasPlace(hit)) {
      void map.panTo(toMapPoint(hit));
      return;
    }
    const position = this.position();
    this.maps.updateCurrentPositionOnMap({ center: position, position, maps: this.mapComponents() });
  }
}
