import { TestBed } from '@angular/core/testing';
import { holdClock } from '../../../testing';
import { GlobalWindow } from '../platform/global-window';
import { CacheStateService } from '../start';
import { StorageService } from '../storage/storage-service';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { ReplyCache } from './reply-cache';

async function setUp(cache_ttl: number) {
  const clock = holdClock('2026-03-01');
  localStorage.clear();
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl });
  const replies = TestBed.inject(ReplyCache);
  const keep = (endpoint: string, body: unknown) => replies.keeper(endpoint, body, false)('reply');
  const isKept = async (endpoint: string, body: unknown) => !!(await replies.find(endpoint, body));
  return { clock, keep, isKept };
}

it('a stored reply answers the same request until its lifetime ends, and a start for ever', async () => {
  const { clock, keep, isKept } = await setUp(60);
  keep('main-page', { a: 1, b: 2 });
  keep('app-start', { a: 1 });

  await clock.pass(59_000);
  expect(await isKept('main-page', { a: 1, b: 2 })).toBe(true);
  expect(await isKept('main-page', { b: 2, a: 1 })).toBe(false);
  await clock.pass(1000);
  expect(await isKept('main-page', { a: 1, b: 2 })).toBe(false);
  expect(await isKept('app-start', { a: 1 })).toBe(true);
});

it('a reply that comes after its buyer has logged out is not kept', async () => {
  const { isKept } = await setUp(60);
  const keep = TestBed.inject(ReplyCache).keeper('buyer-info', {}, false);
  TestBed.inject(CacheStateService).clearAll();
  keep('reply');
  expect(await isKept('buyer-info', {})).toBe(false);
});

it('a long reply serves at once, reaches the device when the guest rests, and never after a logout', async () => {
  const { clock, isKept } = await setUp(60);
  const keepLong = (endpoint: string) =>
    TestBed.inject(ReplyCache).keeper(endpoint, {}, false)('x'.repeat(60_000));
  const isOnDevice = (endpoint: string) => Object.keys(localStorage).some((key) => key.includes(endpoint));

  keepLong('sale-point-list');
  expect(await isKept('sale-point-list', {})).toBe(true);
  await clock.pass(2000);
  document.dispatchEvent(new Event('pointerdown'));
  await clock.pass(2000);
  expect(isOnDevice('sale-point-list')).toBe(false);
  await clock.pass(1100);
  expect(isOnDevice('sale-point-list')).toBe(true);

  keepLong('buyer-info');
  await TestBed.inject(StorageService).clearBuyerData();
  await clock.pass(4000);
  expect([await isKept('buyer-info', {}), isOnDevice('buyer-info')]).toEqual([false, false]);
});

it('an unreadable entry counts as none, with a warning', async () => {
  const { isKept } = await setUp(60);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  localStorage.setItem('org_main-page_{}', '{"cacheStart":');
  expect(await isKept('main-page', undefined)).toBe(false);
  expect(warn).toHaveBeenCalledOnce();
});

it('what has expired leaves the device some seconds after the start, and nothing else does', async () => {
  const { clock, keep } = await setUp(60);
  const old = JSON.stringify({ cacheStart: Date.now() - 61_000, response: {} });
  const others = {
    org_last_order_payment_type: '100',
    org_cart: '{}',
    'org_buyer-info': '{}',
    AppState: '{}',
  };
  Object.entries({
    ...others,
    'org_referral-info_{"phone":"79"}': old,
    'org_app-start_{"height":1}': old,
  }).forEach(([key, text]) => localStorage.setItem(key, text));
  keep('app-start', { height: 2 });
  keep('main-page', {});

  await clock.pass(11_000);

  expect(Object.keys(localStorage).sort()).toEqual(
    [...Object.keys(others), 'org_app-start_{"height":2}', 'org_main-page_{}'].sort(),
  );
});
