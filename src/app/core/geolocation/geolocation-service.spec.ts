import { TestBed } from '@angular/core/testing';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import type { GeoPosition } from './geo-position';
import { GeolocationService } from './geolocation-service';

const fix = { coords: { latitude: 55, longitude: 37, accuracy: 10, speed: 1 }, timestamp: 1 };

function inBrowser(getCurrentPosition: Geolocation['getCurrentPosition']) {
  TestBed.configureTestingModule({
    providers: [
      { provide: GlobalWindow, useValue: { navigator: { geolocation: { getCurrentPosition } } } },
      { provide: PlatformService, useValue: { isNativePlatform: () => false } },
    ],
  });
  const service = TestBed.inject(GeolocationService);
  const positions: (GeoPosition | null)[] = [];
  service.position.subscribe((position) => positions.push(position));
  return { service, positions };
}

describe('GeolocationService', () => {
  it('publishes where the device is', async () => {
    const { service, positions } = inBrowser((resolve) => resolve(fix as unknown as GeolocationPosition));
    await expect(service.requestPosition()).resolves.toBe(fix);
    expect(positions).toEqual([null, { latitude: 55, longitude: 37, accuracy: 10 }]);
  });

  it('fails with the reason and keeps the last position when the guest refuses', async () => {
    const { service, positions } = inBrowser((_, reject) =>
      reject?.({ message: 'User denied Geolocation' } as GeolocationPositionError),
    );
    await expect(service.requestPosition()).rejects.toThrow('[GeolocationService]: User denied Geolocation');
    expect(positions).toEqual([null]);
  });

  it.each([
    ['the same point', [55, 37], [55, 37], 0],
    ['a degree of latitude', [10, 20], [11, 20], 111_226],
    ['the other side of the globe', [0, 0], [0, 180], 20_020_726],
    ['Moscow to Kazan', [55.7558, 37.6173], [55.7963, 49.1088], 718_800],
  ])('measures %s', (_, [latitude, longitude], [toLatitude, toLongitude], metres) => {
    const { service } = inBrowser(() => undefined);
    const distance = service.getDistanceInMeter(
      { latitude, longitude },
      { latitude: toLatitude, longitude: toLongitude },
    );
    expect(Math.abs(distance - metres)).toBeLessThanOrEqual(metres * 0.002);
  });
});
