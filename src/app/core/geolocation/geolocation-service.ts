import { inject, Injectable } from '@angular/core';
import { Geolocation } from '@capacitor/geolocation';
import { BehaviorSubject, type Observable } from 'rxjs';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import type { GeoPoint } from '../server/records';
import type { GeoPosition } from './geo-position';

const EARTH_RADIUS_METRES = 6_372_795;
const MAX_AGE_MS = 60_000;

export interface DevicePosition {
  coords: GeoPosition;
  timestamp: number;
}

@Injectable({ providedIn: 'root' })
export class GeolocationService {
  private readonly platform = inject(PlatformService);
  private readonly browser = inject(GlobalWindow).navigator.geolocation as
    Navigator['geolocation'] | undefined;
  private readonly fixes = new BehaviorSubject<GeoPosition | null>(null);

  /** The last known position and every new one; null until the first. */
  readonly position: Observable<GeoPosition | null> = this.fixes.asObservable();

  async requestPosition(timeout = 10_000): Promise<DevicePosition> {
    const position = await this.ask({ timeout, maximumAge: MAX_AGE_MS }).catch(
      (error: { message: string }) => {
        throw new Error(`[GeolocationService]: ${error.message}`);
      },
    );
    const { latitude, longitude, accuracy } = position.coords;
    this.fixes.next({ latitude, longitude, accuracy });
    return position;
  }

  /** Along the surface of the earth. */
  getDistanceInMeter(from: GeoPoint, to: GeoPoint): number {
    const radians = (degrees: number) => (degrees * Math.PI) / 180;
    const [fromLatitude, toLatitude] = [radians(from.latitude), radians(to.latitude)];
    const turn = radians(to.longitude - from.longitude);
    const y = Math.hypot(
      Math.cos(toLatitude) * Math.sin(turn),
      Math.cos(fromLatitude) * Math.sin(toLatitude) -
        Math.sin(fromLatitude) * Math.cos(toLatitude) * Math.cos(turn),
    );
    const x =
      Math.sin(fromLatitude) * Math.sin(toLatitude) +
      Math.cos(fromLatitude) * Math.cos(toLatitude) * Math.cos(turn);
    return Math.atan2(y, x) * EARTH_RADIUS_METRES;
  }

  /** On a phone the native service may fail where the web view's still works. In a browser they are the same. */
  private async ask(options: PositionOptions): Promise<DevicePosition> {
    if (this.platform.isNativePlatform() || !this.browser) {
      try {
        return await Geolocation.getCurrentPosition(options);
      } catch (error) {
        if (!this.browser) throw error;
      }
    }
    return new Promise((resolve, reject) => {
      this.browser?.getCurrentPosition(resolve, reject, options);
    });
  }
}
