import { TestBed } from '@angular/core/testing';
import type { SalePoint } from '../../core/server';
import { SalePointUtilsService } from './sale-point-utils-service';

const utils = () => TestBed.inject(SalePointUtilsService);
const point = (id: string, fields: Partial<SalePoint> = {}): SalePoint =>
  Object.freeze({ id, name: id, ...fields });
const ids = (points: SalePoint[]) => points.map(({ id }) => id);

it('puts the nearest first, and those at no known place behind them in their old order', () => {
  const at = (id: string, latitude?: number) => point(id, { latitude, longitude: 49 });
  const points = [at('nowhere'), at('far', 55.9), at('zero', 0), at('here', 55), at('near', 55.01)];
  const sorted = utils().reorderByDistance({ latitude: 55, longitude: 49 }, points);
  expect(ids(sorted)).toEqual(['here', 'near', 'far', 'nowhere', 'zero']);
  expect([sorted[1].distance, sorted[4].distance]).toEqual([expect.closeTo(1112, 0), undefined]);
  expect(ids(utils().reorderByDistance(null, points))).toEqual(['nowhere', 'far', 'zero', 'here', 'near']);
});

it('searches the description in a list, and not on a map', () => {
  const points = [
    point('У парка'),
    point('street', { address_street: 'ПАРКОВАЯ, 5' }),
    point('description', { short_description: 'Есть <b>парковка</b>' }),
    point('other'),
  ];
  expect(ids(utils().filterList(points, 'Парк '))).toEqual(['У парка', 'street', 'description']);
  expect(ids(utils().getSearchListToFilter(points, 'Парк '))).toEqual(['У парка', 'street']);
});

it.each([
  [['(37,55)', '(39, 57)', undefined, '(1,2,3)', '(,)'], { latitude: 56, longitude: 38 }],
  [[undefined, '(37)'], null],
])('finds the centre of %j, in which the longitude comes first', (places, center) => {
  const points = places.map((address_coord) => point('1', { address_coord }));
  expect(utils().getCenterBySalePointList(points)).toEqual(center);
});
