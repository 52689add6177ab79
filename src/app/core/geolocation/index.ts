export { GeolocationService, type DevicePosition } from './geolocation-service';
