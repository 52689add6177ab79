import { inject, Injectable } from '@angular/core';
import { cleanHtml } from '../../../shared/clean-html';
import { escapeHtml } from '../../../shared/escape-html';
import type { GeoPoint, SalePoint } from '../../core/server';
import type { YandexMap } from './maps-api';
import { MapsApiService } from './maps-api-service';
import { hasPlace, toMapPoint } from './yandex-maps-service';

/** What is drawn of a sale point, in any of the records that screens keep. */
export interface PinnedPoint extends Partial<GeoPoint> {
  name: string;
  address?: string;
  address_street?: string;
  short_description?: string;
  brand_logo?: string;
}

export interface PinOptions<T> {
  /** Pins show the logo of the point's brand, where it has one. */
  logos?: boolean;
  /** A tap shows the point's name and address beside its pin. */
  balloons?: boolean;
  onTap?: (point: T) => void;
}

const LOGO_LOOK = { iconLayout: 'default#image', iconImageSize: [32, 32], iconImageOffset: [-16, -32] };

/** Pins sale points on a map; where they stand close they show as one. */
@Injectable({ providedIn: 'root' })
export class SalePointPinsService {
  private readonly maps = inject(MapsApiService);

  show<T extends PinnedPoint>(map: YandexMap, points: readonly T[], options: PinOptions<T> = {}): void {
    const { logos, balloons, onTap } = options;
    const maps = this.maps.api;
    const pins = points.filter(hasPlace).map((point) => {
      const look = logos && point.brand_logo ? { ...LOGO_LOOK, iconImageHref: point.brand_logo } : {};
      const pin = new maps.Placemark(toMapPoint(point), balloons ? balloonOf(point) : {}, look);
      if (onTap) pin.events.add('click', () => onTap(point));
      return pin;
    });
    const cluster = new maps.Clusterer(logos ? { preset: 'islands#invertedBlackClusterIcons' } : {});
    cluster.add(pins);
    map.geoObjects.add(cluster);
  }
}

/** The maps API shows both as HTML. */
function balloonOf({ name, address, address_street, short_description }: PinnedPoint) {
  return {
    balloonContentHeader: escapeHtml(name),
    balloonContentBody: `<p>${escapeHtml(address ?? address_street ?? '')}</p>${cleanHtml(short_description ?? '')}`,
  };
}

/** Of the points that have a page of their own, the first at each place. */
export function onePerPlace(points: readonly SalePoint[]): SalePoint[] {
  const withPage = points.filter((point) => hasPlace(point) && point.mobile_app_content_items?.length);
  const places = new Map<string, SalePoint>();
  for (const point of withPage) {
    const place = `${point.latitude}-${point.longitude}`;
    if (!places.has(place)) places.set(place, point);
  }
  return [...places.values()];
}
