import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/identity';
import { OrderType } from '../../core/platform';
import { OPEN_SALE_POINT, OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import type { ShopSettings } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { OrderParamsButtonComponent } from '.';

beforeEach(() => localStorage.clear());

const HOME = { id: 'home', city: 'Казань', street: 'Баумана', house: '12' };
const WINDOW = { id: 0, start_period: '2025-12-26 10:00', end_period: '2025-12-26 12:00', is_active: true };
const WINDOWS = { delivery_type: 'interval', interval_periods: JSON.stringify([WINDOW]) } as const;

async function summary(code: number, shop: ShopSettings = {}, now = '2025-12-27T09:00') {
  vi.setSystemTime(new Date(now));
  const { get } = await startOrderEngine({
    shop: { ...OPEN_SHOP, ...shop },
    replies: { 'shop-shipping-address-list': { list: [HOME] } },
  });
  get(OrderTypeStateService).setType(new OrderType(code));
  get(OrderSalePointStateService).setDeliveryAddressId('home');
  get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  await settle();
  const fixture = TestBed.createComponent(OrderParamsButtonComponent);
  fixture.autoDetectChanges();
  const text = () => fixture.nativeElement.textContent.trim();
  if (code === 10) await vi.waitFor(() => expect(text()).toContain('Казань'));
  return text();
}

it.each<[string, ...Parameters<typeof summary>]>([
  ['Доставка, в ближ. время, Казань, Баумана 12', 10],
  ['Доставка, c 10:00 до 12:00, Казань, Баумана 12', 10, WINDOWS],
  ['Доставка, 28.12 c 10:00 до 12:00, Казань, Баумана 12', 10, WINDOWS, '2025-12-27T13:00'],
  ['Доставка, Казань, Баумана 12', 10, { is_salepoint_autodetecting: true }], // by a café without hours on record
  ['Самовывоз, На Баумана', 20, { hide_mobile_app_delivery_time: true }],
  ['Бронирование, в ближ. время, На Баумана', 40],
  ['В заведении', 50, { hide_mobile_app_delivery_time: true }],
])('sums up "%s"', async (expected, ...order) => expect(await summary(...order)).toBe(expected));

it('names the address also to a guest who logs in and chooses it while the page is open', async () => {
  const replies = { 'shop-shipping-address-list': { list: [HOME] } };
  const { get } = await startOrderEngine({ replies, isLogged: false });
  const fixture = TestBed.createComponent(OrderParamsButtonComponent);
  fixture.autoDetectChanges();
  get(AuthService).login();
  get(OrderTypeStateService).setType(new OrderType(10));
  get(OrderSalePointStateService).setDeliveryAddressId('home');
  await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Баумана 12'));
});

it('shows nothing while the order lacks its place', async () => {
  const { get } = await startOrderEngine();
  get(OrderTypeStateService).setType(new OrderType(20));
  const { nativeElement } = TestBed.createComponent(OrderParamsButtonComponent);
  await settle();
  expect(nativeElement.textContent).toBe('');
});
