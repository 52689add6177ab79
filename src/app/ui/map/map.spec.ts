import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GeolocationService } from '../../core/geolocation';
import { GlobalWindow } from '../../core/platform';
import { holdClock } from '../../../testing';
import { onePerPlace, SalePointPinsService, type YandexMap, YandexMapsService } from './index';
import type { PinnedPoint, PinOptions } from './sale-point-pins-service';

const KAZAN = { latitude: 55.79, longitude: 49.11 };

describe('delivery zones', () => {
  const prepare = (zone: Parameters<YandexMapsService['prepareDeliveryZones']>[0]) =>
    TestBed.inject(YandexMapsService).prepareDeliveryZones(zone);

  it('makes one ring of a text and one of each list, without points that lack a place', () => {
    const points = [KAZAN, { latitude: 55.8, longitude: 0 }, { latitude: 55.8, longitude: 49.2 }];
    const ring = [
      [55.79, 49.11],
      [55.8, 49.2],
    ];
    expect(prepare(JSON.stringify(JSON.stringify(points)))).toEqual([ring]);
    expect(prepare([points, []])).toEqual([ring, []]);
  });

  it('leaves an unreadable zone out with a warning', () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    expect(prepare('{ broken')).toEqual([]);
    expect(warn).toHaveBeenCalled();
  });
});

describe('the note that the position is awaited', () => {
  it('stays down for a quick answer and up from 50 ms on until a slow one, refused or not', async () => {
    const clock = holdClock('2026-03-01T12:00');
    const handleError = vi.fn();
    let refuse: (error: Error) => void;
    const requestPosition = vi
      .fn()
      .mockImplementationOnce(() => new Promise<void>((resolve) => setTimeout(resolve, 40)))
      .mockImplementationOnce(() => new Promise((_, reject) => (refuse = reject)));
    TestBed.configureTestingModule({
      providers: [
        { provide: GeolocationService, useValue: { requestPosition } },
        { provide: ErrorHandler, useValue: { handleError } },
      ],
    });
    const maps = TestBed.inject(YandexMapsService);
    const seen: boolean[] = [];
    const look = async (after: number) => {
      await clock.pass(after);
      seen.push(maps.gettingLocation);
    };
    void maps.updatePosition();
    await look(200);
    void maps.updatePosition();
    await look(49);
    await look(2);
    refuse!(new Error('refused'));
    await look(0);
    expect(seen).toEqual([false, false, true, false]);
    expect(handleError).toHaveBeenCalledOnce();
  });
});

describe('pins of sale points', () => {
  it('stands one per place, of the points that have a page', () => {
    const page = { mobile_app_content_items: [{}] };
    const points = [
      { id: 'no page', ...KAZAN },
      { id: 'first', ...KAZAN, ...page },
      { id: 'same place', ...KAZAN, ...page },
      { id: 'nowhere', ...page },
    ];
    expect(onePerPlace(points as never).map(({ id }) => id)).toEqual(['first']);
  });

  /** What each pin is made of. */
  function show(points: PinnedPoint[], options: PinOptions<PinnedPoint>): unknown[][] {
    const Placemark = vi.fn(function () {
      return { events: { add: vi.fn() } };
    });
    const Clusterer = vi.fn(function () {
      return { add: vi.fn() };
    });
    const page = Object.assign(Object.create(window), { ymaps: { Placemark, Clusterer } });
    TestBed.configureTestingModule({ providers: [{ provide: GlobalWindow, useValue: page }] });
    const map = { geoObjects: { add: vi.fn() } } as unknown as YandexMap;
    TestBed.inject(SalePointPinsService).show(map, points, options);
    return Placemark.mock.calls;
  }

  it('shows the logo of a brand, and the usual pin without one', () => {
    const points = [
      { ...KAZAN, name: 'Пекарня', brand_logo: 'loaf.svg' },
      { ...KAZAN, name: 'Киоск' },
    ];
    expect(show(points, { logos: true }).map(([, , look]) => look)).toEqual([
      expect.objectContaining({ iconLayout: 'default#image', iconImageHref: 'loaf.svg' }),
      {},
    ]);
  });

  it('shows names as written and runs nothing of a description', () => {
    const point = {
      ...KAZAN,
      name: '<img src=x onerror=hacked()>',
      address: 'Баумана <12>',
      short_description: '<b onclick="hacked()">у входа</b>',
    };
    expect(show([point, { name: 'без места' }], { balloons: true })).toEqual([
      [
        [55.79, 49.11],
        {
          balloonContentHeader: '&lt;img src=x onerror=hacked()&gt;',
          balloonContentBody: '<p>Баумана &lt;12&gt;</p><b>у входа</b>',
        },
        {},
      ],
    ]);
  });
});
