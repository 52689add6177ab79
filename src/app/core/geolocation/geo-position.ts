/** A point in degrees. */
export interface GeoPoint {
  latitude: number;
  longitude: number;
}

/** Where the device is; the accuracy is in metres. */
export interface GeoPosition extends GeoPoint {
  accuracy: number;
}
