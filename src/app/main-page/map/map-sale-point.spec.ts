import type { SalePoint } from '../../core/server';
import { holdClock } from '../../../testing';
import { toMapSalePoint } from './map-sale-point';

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
