/*
 * Checks that the zone of an expiry time never shifts its day, that unreadable text stays as
 * written and that null gives nothing.
 */
import { prepareBonusList } from './bonus-operations';

it.each([
  ['2024-12-31 23:30:00-11', '31.12.2024'],
  ['2024-12-31 00:30:00+14', '31.12.2024'],
  ['2024-12-31T23:59:00.5Z', '31.12.2024'],
  ['2024-03-05', '05.03.2024'],
  ['скоро', 'скоро'],
  [null, ''],
])('bonuses that expire at %s show the written day', (expire_at, expiry) => {
  expect(prepareBonusList([{ transactions_sum: '5', datetime_local: '', expire_at }])).toMatchObject([
    { expiry },
  ]);
});
