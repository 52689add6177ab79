import type { SalePoint } from '../../core/server';
import { holdClock } from '../../../testing';
import { nearestFirst, toMapSalePoint } from './map-sale-point';

const pictures = (...addresses: string[]) => JSON.stringify(addresses);

it.each<[string, Partial<SalePoint>, object]>([
  [
    'its preview',
    {
      mobile_app_content_items: [
        { id: '1', content_images_preview: pictures('p', 'q'), content_images: pictures('i') },
      ],
    },
    { background: 'p' },
  ],
  [
    'its picture without a preview',
    { mobile_app_content_items: [{ id: '1', content_images_preview: '[]', content_images: pictures('i') }] },
    { background: 'i' },
  ],
  [
    'no picture when none can be read',
    { mobile_app_content_items: [{ id: '1', content_images: '{broken' }] },
    { background: undefined },
  ],
  [
    'open on its days',
    { order_time: '{"in_work":{"fri":null}}' },
    { working_today: true, order_time: { in_work: { fri: null } } },
  ],
  ['closed on others', { order_time: { in_work: { sat: true } } }, { working_today: false }],
  ['neither without a schedule', {}, { working_today: undefined }],
])('a sale point shows %s', (_, fields, expected) => {
  holdClock('2025-12-26T12:00'); // a Friday
  expect(toMapSalePoint({ id: '1', name: 'Кафе', ...fields })).toMatchObject(expected);
});

it('puts the nearest first, and those at no known place behind them in their old order', () => {
  const at = (id: string, latitude?: number) => ({ id, name: id, latitude, longitude: 49 });
  const points = [at('nowhere'), at('far', 9), at('zero', 0), at('here', 5), at('near', 6)];
  const sorted = nearestFirst(points, ({ latitude }) => Math.abs(latitude - 5));
  expect(sorted.map(({ id, distance }) => [id, distance])).toEqual([
    ['here', 0],
    ['near', 1],
    ['far', 4],
    ['nowhere', undefined],
    ['zero', undefined],
  ]);
});
