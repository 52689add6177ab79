import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { GeolocationService } from '../../core/geolocation';
import type { GeoPoint, SalePoint } from '../../core/server';
import { isFound, typedPlace } from '../../core/search';
import { hasPlace, YandexMapsService } from '../../ui/map';

/** Where a map looks when neither the device nor a sale point tells a better place. */
export const DEFAULT_CENTER: GeoPoint = { latitude: 55.75393030000001, longitude: 37.620795000000044 };

const LONGEST_WAIT_MS = 1500;

/** Sorts and searches lists of sale points. It changes no list: they come from the cache again and again. */
@Injectable({ providedIn: 'root' })
export class SalePointUtilsService {
  private readonly geolocation = inject(GeolocationService);
  private readonly maps = inject(YandexMapsService);
  readonly position = toSignal(this.geolocation.position);

  private readonly firstSearch = signal<'ahead' | 'running' | 'over'>('ahead');
  /** Rows are sorted only as they come up, so they wait for the first position, but not for long and only once. */
  readonly isLocating = computed(() => this.firstSearch() === 'running');

  async locate(): Promise<void> {
    const answer = this.maps.updatePosition();
    if (this.position() || this.firstSearch() !== 'ahead') return;
    this.firstSearch.set('running');
    await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))]);
    this.firstSearch.set('over');
  }

  /** With distances, nearest first; those whose place is not known keep their order behind them. */
  reorderByDistance<T extends SalePoint>(position: GeoPoint | null | undefined, list: T[]): T[] {
    return position ? this.sortSalePointsByDistance(this.calcSalePointsDistance(position, list)) : list;
  }

  /** In the order in which they stand. */
  withDistances<T extends SalePoint>(list: T[]): T[] {
    const position = this.position();
    return position ? this.calcSalePointsDistance(position, list) : list;
  }

  /** The search of a list, whose rows show the description too. */
  filterList<T extends SalePoint>(list: readonly T[], search: string): T[] {
    return containing(list, search, ['name', 'address_street', 'short_description']);
  }

  /** The search of a map. */
  getSearchListToFilter<T extends SalePoint>(list: readonly T[], search: string): T[] {
    return containing(list, search, ['name', 'address_street']);
  }

  /** The mean of their places. */
  getCenterBySalePointList(list: readonly SalePoint[]): GeoPoint | null {
    const places = list
      .map(({ address_coord }) =>
        String(address_coord).replace(/[()]/g, '').split(',').map(Number.parseFloat),
      )
      .filter((place) => place.length === 2 && place.every(Number.isFinite));
    const mean = (index: number) => places.reduce((sum, place) => sum + place[index], 0) / places.length;
    return places.length ? { latitude: mean(1), longitude: mean(0) } : null;
  }

  private calcSalePointsDistance<T extends SalePoint>(position: GeoPoint, list: readonly T[]): T[] {
    return list.map((point) =>
      hasPlace(point) ? { ...point, distance: this.geolocation.getDistanceInMeter(position, point) } : point,
    );
  }

  private sortSalePointsByDistance<T extends SalePoint>(list: T[]): T[] {
    return list.sort((a, b) => (a.distance ?? Infinity) - (b.distance ?? Infinity) || 0);
  }
}

function containing<T extends SalePoint>(
  list: readonly T[],
  search: string,
  fields: readonly ('name' | 'address_street' | 'short_description')[],
): T[] {
  const words = typedPlace(search);
  return list.filter((point) => isFound(fields.map((field) => point[field]).join(' '), words));
}
