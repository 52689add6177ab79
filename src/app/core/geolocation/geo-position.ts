import type { GeoPoint } from '../server/records';

/** Where the device is, in degrees; the accuracy is in metres. */
export interface GeoPosition extends GeoPoint {
  accuracy: number;
}
