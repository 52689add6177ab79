/** What the app uses of the outside maps API, version 2.1. Points are pairs of latitude and longitude. */
export type MapPoint = [latitude: number, longitude: number];

interface MapEvents {
  add(type: string, handler: (event: { get(name: string): unknown }) => void): unknown;
}

export interface MapObject {
  events: MapEvents;
}

interface MapObjects {
  add(object: MapObject | MapObjects | readonly MapObject[]): unknown;
  remove(object: MapObject | MapObjects): unknown;
  removeAll(): unknown;
}

export interface YandexMap {
  geoObjects: MapObjects;
  events: MapEvents;
  container: { fitToViewport(): void };
  getCenter(): MapPoint;
  panTo(point: MapPoint): Promise<unknown>;
  destroy(): void;
}

/** A place that the search has found for a text or a point. */
export interface FoundPlace {
  geometry: { getCoordinates(): MapPoint };
  getAddressLine(): string;
  getLocalities(): string[];
  getThoroughfare(): string | undefined;
  getPremiseNumber(): string | undefined;
}

export interface FoundPlaces {
  geoObjects: { get(index: number): FoundPlace | undefined; getLength(): number };
  metaData: { geocoder: { request: string } };
}

interface PolygonGeometry {
  type: 'Polygon';
  coordinates: MapPoint[][];
  /** With the usual "evenOdd", a ring inside or across another one cuts a hole. */
  fillRule?: 'evenOdd' | 'nonZero';
}

type Options = Record<string, unknown>;

export interface MapsApi {
  ready(callback: () => void): void;
  Map: new (
    element: HTMLElement,
    state: { center: MapPoint; zoom: number; controls: string[] },
    options?: Options,
  ) => YandexMap;
  Placemark: new (point: MapPoint, properties?: Options, options?: Options) => MapObject;
  Polygon: new (geometry: PolygonGeometry, properties?: Options, options?: Options) => MapObject;
  Clusterer: new (options?: Options) => MapObjects;
  suggest(text: string): Promise<{ value: string; displayName: string }[]>;
  geocode(request: string | MapPoint, options?: Options): Promise<FoundPlaces>;
}
