import { ErrorHandler, inject, Injectable, signal } from '@angular/core';
import { GeolocationService } from '../../core/geolocation';
import type { GeoPoint } from '../../core/server';
import type { MapPoint } from './maps-api';
import type { YandexMapComponent } from './yandex-map-component';

/** The JSON text of a JSON text of one ring of points, or the rings themselves. */
export type DeliveryZone = string | readonly (readonly Partial<GeoPoint>[])[];

export interface OwnPosition {
  center?: GeoPoint | null;
  position?: GeoPoint | null;
  /** The screen's maps; the first of them counts. */
  maps: readonly YandexMapComponent[];
}

const BUSY_AFTER_MS = 50;

/** What the screens with a map share: delivery zones and the user's own position. */
@Injectable({ providedIn: 'root' })
export class YandexMapsService {
  private readonly geolocation = inject(GeolocationService);
  private readonly errors = inject(ErrorHandler);
  private readonly isGettingLocation = signal(false);
  private busyTimer?: ReturnType<typeof setTimeout>;

  /** A quick answer never raises it, so that no note about waiting flashes up. */
  get gettingLocation(): boolean {
    return this.isGettingLocation();
  }

  /** The rings of a polygon. A zone that cannot be read has none: the map and the other zones stay. */
  prepareDeliveryZones(zone: DeliveryZone | null | undefined): MapPoint[][] {
    try {
      const rings = typeof zone === 'string' ? [JSON.parse(JSON.parse(zone))] : (zone ?? []);
      return rings.map((ring) => ring.filter(hasPlace).map(toMapPoint));
    } catch (error) {
      console.warn('A delivery zone cannot be read', error);
      return [];
    }
  }

  /** Asks the device where it is, and settles when it has answered. `GeolocationService.position` has the answer. */
  async updatePosition(): Promise<void> {
    clearTimeout(this.busyTimer);
    this.busyTimer = setTimeout(() => this.isGettingLocation.set(true), BUSY_AFTER_MS);
    try {
      await this.geolocation.requestPosition();
    } catch (error) {
      this.errors.handleError(error);
    } finally {
      clearTimeout(this.busyTimer);
      this.isGettingLocation.set(false);
    }
  }

  /** Marks the centre as the user's place and moves the map to the position. */
  updateCurrentPositionOnMap({ center, position, maps: [map] }: OwnPosition): void {
    if (!position || !map?.ymapsMap) return;
    if (center) map.addSelfPoint(toMapPoint(center));
    void map.ymapsMap.panTo(toMapPoint(position));
  }
}

/** Whether the point has coordinates; zero counts as missing. */
export function hasPlace<T extends Partial<GeoPoint>>(point: T | null | undefined): point is T & GeoPoint {
  return !!point?.latitude && !!point.longitude;
}

export function toMapPoint({ latitude, longitude }: GeoPoint): MapPoint {
  return [latitude, longitude];
}
