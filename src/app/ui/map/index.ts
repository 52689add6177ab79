// Heavy screens only: reach this door from what is loaded lazily.
export type * from './maps-api';
export { MapsApiService } from './maps-api-service';
export { onePerPlace, SalePointPinsService, type PinOptions } from './sale-point-pins-service';
export { YandexMapComponent } from './yandex-map-component';
export {
  hasPlace,
  toMapPoint,
  YandexMapsService,
  type DeliveryZone,
  type OwnPosition,
} from './yandex-maps-service';
