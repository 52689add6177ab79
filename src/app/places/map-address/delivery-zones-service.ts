import { inject, Injectable } from '@angular/core';
import { escapeHtml } from '../../../shared/escape-html';
import { AlertService } from '../../core/alerts';
import { ApiService, type SalePoint } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { hasPlace, type MapPoint, MapsApiService, type YandexMap, YandexMapsService } from '../../ui/map';
import { salePointsOf } from '../sale-points';

interface Area {
  rings: MapPoint[][];
  color: string;
  /** HTML */
  balloon: { balloonContentHeader?: string; balloonContentBody: string };
}

const COMMON_COLOR = '#00b900';

/** Shows on a map where the sale points of the order's city, or of its brand, deliver. */
@Injectable({ providedIn: 'root' })
export class DeliveryZonesService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly maps = inject(YandexMapsService);
  private readonly mapsApi = inject(MapsApiService);

  /** Without the sale points there are no zones; an address can be added all the same. */
  async loadSalePoints(): Promise<SalePoint[]> {
    const { cityId, brandId } = this.place;
    try {
      const { sale_point_list } = await this.api.salePointList(salePointsOf(cityId), true);
      const ofBrand = brandId ? await this.loadOfBrand(brandId) : undefined;
      return (ofBrand ?? sale_point_list.filter(hasPlace)).filter((point) => point.delivery_zone?.length);
    } catch (error) {
      console.error(error);
      return [];
    }
  }

  addDeliveryZonesToMap(map: YandexMap, salePoints: readonly SalePoint[]): void {
    const drawn = new Set<string | undefined>();
    for (const point of salePoints) {
      const zone = this.maps.prepareDeliveryZones(point.delivery_zone);
      const outline = zone[0]?.join();
      // Equal zones would add up to a wall of colour; an unseen one keeps its balloon.
      const opacity = outline && drawn.has(outline) ? 0 : 0.5;
      drawn.add(outline);
      const areas = this.appSettings.isAddressAddWithMap ? [commonArea(point, zone)] : this.namedAreas(point);
      for (const area of areas) this.draw(map, area, opacity);
    }
  }

  private async loadOfBrand(brand_id: string): Promise<SalePoint[] | undefined> {
    try {
      return (await this.api.selfSalePointList({ brand_id }, true)).sale_point_list;
    } catch (failure) {
      void this.alerts.error(failure);
      return undefined;
    }
  }

  private namedAreas({ delivery_zones }: SalePoint): Area[] {
    return (delivery_zones ?? []).map(({ name, coordinates }) => ({
      rings: this.maps.prepareDeliveryZones([coordinates]),
      color: randomColor(),
      balloon: { balloonContentBody: escapeHtml(name ?? '') },
    }));
  }

  private draw(map: YandexMap, { rings, color, balloon }: Area, opacity: number): void {
    if (!rings.some((ring) => ring.length)) return;
    const look = { fillColor: color, strokeColor: color, opacity, strokeWidth: 3 };
    const shape = { type: 'Polygon', coordinates: rings, fillRule: 'nonZero' } as const;
    map.geoObjects.add(new this.mapsApi.api.Polygon(shape, balloon, look));
  }
}

function commonArea({ name }: SalePoint, rings: MapPoint[][]): Area {
  const text = escapeHtml(`Зона доставки ${name}`);
  return {
    rings,
    color: COMMON_COLOR,
    balloon: { balloonContentHeader: text, balloonContentBody: `<p>${text}</p>` },
  };
}

function randomColor(): string {
  return `#${Math.floor(Math.random() * 0x1000000)
    .toString(16)
    .padStart(6, '0')}`;
}
