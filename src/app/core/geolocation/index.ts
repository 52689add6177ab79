export { GeolocationService, type DevicePosition } from './geolocation-service';
export type { GeoPosition } from './geo-position';
