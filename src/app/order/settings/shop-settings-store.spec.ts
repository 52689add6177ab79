import { TestBed } from '@angular/core/testing';
import { OrderStateService } from '../../core/store';
import { lastUsedCard } from '../cards/last-used-card';
import { type ShopSettings, ShopSettingsStore } from '.';

function storeWith(settings: ShopSettings): ShopSettingsStore {
  const store = TestBed.inject(ShopSettingsStore);
  store.setData(settings);
  return store;
}

it('reads the delivery windows and days, whatever is missing or broken', () => {
  const days = { monday: { available: true }, friday: { available: false }, sunday: { available: true } };
  const store = storeWith({ interval_periods: '[{"id":1}]', interval_settings: { interval_days: days } });
  expect([store.interval_periods, store.interval_settings?.interval_days]).toEqual([[{ id: 1 }], [1, 0]]);
  for (const interval_periods of ['', 'null', '{broken', undefined]) {
    expect(storeWith({ interval_periods }).interval_periods).toEqual([]);
  }
});

it('offers the order types that are on, at a table only the one there', () => {
  const codes = (store: ShopSettingsStore) => store.orderTypes.map(({ code, name }) => `${code} ${name}`);
  const store = storeWith({
    is_take_away_enabled: true,
    is_booking_enabled: true,
    is_in_institution_enabled: true,
  });
  expect(codes(store)).toEqual(['20 Самовывоз', '40 Бронирование']);
  TestBed.inject(OrderStateService).setDeskNumber('7');
  store.updateOrderTypes();
  expect(codes(store)).toEqual(['50 В заведении']);
  expect(codes(storeWith({ is_in_institution_enabled: true }))).toEqual([]);
});

it('finds the brands of a city through their showcases', () => {
  const store = storeWith({
    brands: [{ id: 'pizza' }, { id: 'sushi' }],
    showcases: [
      { id: 'old', client_organization_brand_id: 'sushi', city_ids: ['1'] },
      { id: 'new', client_organization_brand_id: 'sushi' },
    ],
  });
  expect(store.getBrandListByCity('1')).toEqual([{ id: 'sushi' }]);
  expect(store.getBrandListByCity(null).length).toBe(2);
  expect([store.getShowCaseIdByBrandId('sushi'), store.getBrandIdByShowCaseId('old')]).toEqual([
    'new',
    'sushi',
  ]);
});

it('picks the card that was used last', () => {
  const card = (id: string, last_used_at?: string) => ({
    id,
    card_type: 'MIR',
    card_number: '1',
    last_used_at,
  });
  const used = [card('a', '2025-05-01 10:00:00'), card('b', '2025-05-07 10:00:00'), card('c')];
  expect(lastUsedCard(used)?.id).toBe('b');
  expect(lastUsedCard([card('c'), ...used])?.id).toBe('c');
  expect(lastUsedCard([])).toBeNull();
});
