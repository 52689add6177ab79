// Heavy screens only: reach this door from what is loaded lazily.
export type * from './maps-api';
export { MapsApiService } from './maps-api-service';
export { onePerPlace, SalePointPinsService } from './sale-point-pins-service';
export { YandexMapComponent } from './yandex-map-component';
export { hasPlace, toMapPoint, YandexMapsService } from './yandex-maps-service';
