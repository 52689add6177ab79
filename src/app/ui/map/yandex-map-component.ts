import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import type { GeoPoint } from '../../core/server';
import type { MapObject, MapPoint, MapsApi, YandexMap } from './maps-api';
import { MapsApiService } from './maps-api-service';

/** A map that fills its place. The screen draws on it through the map object that `onReady` hands over. */
@Component({
  selector: 'yandex-map',
  template: `
    @if (hasFailed()) {
      <p class="second" role="status">Карта не загрузилась</p>
    }
  `,
  styles: `
    yandex-map {
      display: block;
      height: 100%;
      background: var(--soft);
    }
    yandex-map > p {
      padding: var(--s12) var(--gutter);
      text-align: center;
    }
    yandex-map > :first-child,
    yandex-map > :first-child > :first-child {
      height: 100% !important;
    }
  `,
  encapsulation: ViewEncapsulation.None, // what is inside belongs to the maps API
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class YandexMapComponent {
  /** Where the map starts; later it is moved through the map object. */
  readonly center = input.required<GeoPoint>();
  readonly zoom = input.required<number>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- "ready" alone reads as a state
  readonly onReady = output<YandexMap>();

  ymapsMap?: YandexMap;
  selfPoint?: MapObject;

  protected readonly hasFailed = signal(false);

  private readonly api = inject(MapsApiService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private maps?: MapsApi;

  constructor() {
    afterNextRender(() => void this.create());
  }

  fitToViewMap(): void {
    this.ymapsMap?.container.fitToViewport();
  }

  /** Marks where the user is, instead of the earlier mark. */
  addSelfPoint(point: MapPoint): void {
    if (!this.maps || !this.ymapsMap) return;
    const { geoObjects } = this.ymapsMap;
    if (this.selfPoint) geoObjects.remove(this.selfPoint);
    const look = { preset: 'islands#geolocationIcon' };
    this.selfPoint = new this.maps.Placemark(point, {}, look);
    geoObjects.add(this.selfPoint);
  }

  private async create(): Promise<void> {
    try {
      this.maps = await this.api.load();
    } catch (error) {
      console.warn(error); // no map then: the rest of the screen works without it
      this.hasFailed.set(true);
      return;
    }
    if (this.destroyRef.destroyed) return;
    const { latitude, longitude } = this.center();
    const map = new this.maps.Map(
      this.host,
      { center: [latitude, longitude], zoom: this.zoom(), controls: ['zoomControl'] },
      {
        yandexMapDisablePoiInteractivity: true,
        suppressMapOpenBlock: true,
        autoFitToViewport: 'always', // a keyboard may make its place lower
      },
    );
    this.destroyRef.onDestroy(() => map.destroy());
    this.ymapsMap = map;
    this.onReady.emit(map);
  }
}
