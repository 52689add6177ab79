import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { fakeServer } from '../../../testing';
import { provideKit } from '../kit';
import { GlobalWindow } from '../platform/global-window';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { ApiCachedService } from './api-cached-service';
import { ApiService } from './api-service';

async function setUp(replies: Parameters<typeof fakeServer>[0]) {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl: 60 });
  const api = TestBed.inject(ApiService);
  await api.ready();
  return { api, server: fakeServer(replies) };
}

it.each<[what: string, sent: object, read: object]>([
  ['a number as text', { purchaseAmount: '150.50' }, { purchaseAmount: 150.5 }],
  [
    'no number where one may be',
    { paymentAmount: null, writeOffBonus: '' },
    { paymentAmount: null, writeOffBonus: '' },
  ],
  ['a flag as text', { canOrder: '0' }, { canOrder: false }],
  [
    'a list as a map with a gap',
    { errorMessages: { 0: null, 4: 'Нет', 7: 'Дорого' } },
    { errorMessages: ['Нет', 'Дорого'] },
  ],
  [
    "a block's flags as text",
    { blocks: [{ hide_block_on_main: '0', slider_options: { loop: '0', pager: '1' } }] },
    { blocks: [{ hide_block_on_main: false, slider_options: { loop: false, pager: true } }] },
  ],
  ['an id as a number', { items: [{ product: { id: 7 } }] }, { items: [{ product: { id: '7' } }] }],
  ['null for an empty list', { errorMessages: null }, { errorMessages: [] }],
  [
    'ids of digits, and flags by id in place of modifiers',
    {
      items: { 1: { count: '2', product: { id: '007', price: '90', modifiers: { single: { 12: true } } } } },
    },
    { items: [{ count: 2, product: { id: '007', price: 90, modifiers: { single: { 12: true } } } }] },
  ],
])('reads %s in a calculated cart', async (_, sent, read) => {
  const { api } = await setUp({ 'shop-calc-cart': sent });
  const cart = await api.shopCalcCart({} as never);
  expect(cart).toMatchObject(read);
  expect(cart).not.toHaveProperty('maxWriteOffBonus');
});

it('reads a fresh reply, a stored one and the copy for a time without a network alike', async () => {
  const { api, server } = await setUp({ 'buyer-info': { id: '7', balance_total: '1240' } });
  const replies = [
    await api.buyerInfo(),
    await api.buyerInfo(),
    await TestBed.inject(ApiCachedService).buyerInfo(),
  ];
  expect(replies).toEqual(Array(3).fill({ success: true, id: '7', balance_total: 1240 }));
  expect(server.calls).toHaveLength(1);
});

it('a start without shop settings has empty ones, and groups of cafés may come as maps', async () => {
  const groups = {
    3: { takeaway: '1', sale_point_ids: { 5: 'centre' }, condition: { takeaway: { cash: '0' } } },
  };
  const { api, server } = await setUp({
    'app-start': { app_settings: { main_page_type: '1' }, shop_settings: null },
  });
  expect(await api.appStart({} as never)).toMatchObject({
    app_settings: { main_page_type: 1 },
    shop_settings: { sale_points: [], brands: [], delivery_payment_groups: [] },
  });
  server.replies['app-start'] = { shop_settings: { delivery_payment_groups: groups } };
  expect((await api.appStart({} as never)).shop_settings['delivery_payment_groups']).toMatchObject([
    { takeaway: true, sale_point_ids: ['centre'], condition: { takeaway: { cash: false } } },
  ]);
});
