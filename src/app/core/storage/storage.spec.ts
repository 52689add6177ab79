import { TestBed } from '@angular/core/testing';
import { GlobalWindow } from '../platform/global-window';
import { AppState } from '../store/app/app-state';
import { OrderActions, OrderState } from '../store/app/order-state';
import { Store } from '../store/store';
import { CacheService } from './cache-service';
import { MobileStorageManager } from './mobile-storage-manager';
import { SettingsService } from './settings-service';
import { StorageService } from './storage-service';

const stored = () => ({ ...localStorage });

beforeEach(() => {
  localStorage.clear();
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
});

describe('the device storage', () => {
  it('moves the keys of earlier versions to their present names, one step a run', async () => {
    Object.entries({
      token: 'abc',
      cart: JSON.stringify('{"count":1}'),
      '.country': 'RU',
      '.isFirstEnter': 'true',
      cityId: '5',
    }).forEach(([key, value]) => localStorage.setItem(key, value));

    await TestBed.inject(StorageService).keys();
    const first = { org_token: 'abc', org_cart: '{"count":1}', country: 'RU', cityId: '5' };
    expect(stored()).toEqual({ ...first, isFirstEnter: 'true' });

    TestBed.resetTestingModule();
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
    await TestBed.inject(StorageService).keys();
    expect(stored()).toEqual({ ...first, org_isFirstEnter: 'true' });
  });

  it('gives back booleans and texts, and the text of a record', async () => {
    const storage = TestBed.inject(StorageService);
    const cases: [unknown, unknown][] = [
      ['1', '1'],
      ['true', true],
      [false, false],
      [{ a: 1 }, '{"a":1}'],
    ];
    for (const [value, expected] of cases) {
      await storage.set('country', value);
      expect((await storage.get('country')).value).toBe(expected);
    }
    expect((await storage.get('cityId')).value).toBeNull();
  });

  it('goes on in memory while the device is full, and forgets there too', async () => {
    const storage = TestBed.inject(StorageService);
    await storage.set('cityId', 'old');
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full');
    });
    void storage.set('cityId', 'new');
    expect((await storage.get('cityId')).value).toBe('new');
    await storage.set('codeTemplateHtml', 'code');
    await storage.clearBuyerData();
    expect((await storage.get('codeTemplateHtml')).value).toBeNull();
    expect(log).toHaveBeenCalledTimes(2);

    write.mockRestore();
    await storage.set('cityId', 'newest');
    expect((await storage.get('cityId')).value).toBe('newest');
  });

  it('keeps the client token, and it alone, when it is cleared', async () => {
    const storage = TestBed.inject(StorageService);
    await Promise.all(
      ['org_token', 'org_cart', 'token_of_another', 'AppState'].map((key) => storage.set(key as never, 'x')),
    );
    await storage.clear();
    expect(stored()).toEqual({ org_token: 'x' });
  });
});

it('the cache stores what has a text, and the empty text for the rest', async () => {
  const cache = TestBed.inject(CacheService);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const loop: Record<string, unknown> = {};
  loop['self'] = loop;
  const cases: [unknown, string][] = [
    [[1], '[1]'],
    ['text', 'text'],
    [7, '7'],
    [null, ''],
    [false, ''],
    [undefined, ''],
    [loop, ''],
  ];
  for (const [value, text] of cases) {
    await cache.set('key', value);
    expect(localStorage.getItem('org_key')).toBe(text);
  }
  expect(warn).toHaveBeenCalledOnce();
});

it('settings are read at once, and written behind the prefix', async () => {
  localStorage.setItem('org_isClientBuyerLogin', 'true');
  const settings = TestBed.inject(SettingsService);
  await settings.ready();
  expect([settings.get('isClientBuyerLogin'), settings.get('cart')]).toEqual([true, null]);

  settings.set('cart', '{}');
  expect(settings.get('cart')).toBe('{}');
  await vi.waitFor(() => expect(localStorage.getItem('org_cart')).toBe('{}'));
});

it('a value that changes with every tap is written when the taps pause, or at once when the guest leaves', async () => {
  const settings = TestBed.inject(SettingsService);
  await settings.ready();
  vi.useFakeTimers();
  const make = vi.fn((lines: number) => `${lines} lines`);
  const tap = async (lines: number) => {
    settings.setSoon('cart', () => make(lines), 300);
    await vi.advanceTimersByTimeAsync(200);
  };
  await tap(1);
  await tap(2);
  expect([make.mock.calls.length, localStorage.getItem('org_cart')]).toEqual([0, null]);
  await vi.advanceTimersByTimeAsync(200);
  expect([settings.get('cart'), localStorage.getItem('org_cart')]).toEqual(['2 lines', '2 lines']);

  await tap(3);
  expect(await settings.catchUp('cart')).toBe(false); // the older copy on the device is not another tab's
  expect(make).toHaveBeenCalledOnce();
  await tap(4);
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.advanceTimersByTimeAsync(0);
  expect(localStorage.getItem('org_cart')).toBe('4 lines');
});

describe('the states kept on the device', () => {
  const table = { deskNumber: '7', orderId: '12' };

  it.each([
    ['as a record', JSON.stringify(table)],
    ['as the text of a text, as earlier versions wrote it', JSON.stringify(JSON.stringify(table))],
  ])('come back when stored %s, and follow every change from then on', async (_, text) => {
    localStorage.setItem('OrderState', text);
    const store = TestBed.inject(Store);
    const manager = TestBed.inject(MobileStorageManager);

    await store.dispatch(new OrderActions.SetDeskTitle('too early to be written'));
    expect(localStorage.getItem('OrderState')).toBe(text);
    await Promise.all([manager.load(), manager.load()]);
    expect(store.record(OrderState)).toMatchObject(table);

    await store.dispatch(new OrderActions.SetDeskNumber('8'));
    await vi.waitFor(() => expect(localStorage.getItem('OrderState')).toContain('"deskNumber":"8"'));
  });

  it('go with all the rest when the organisation changes, and nothing of it is written again', async () => {
    localStorage.setItem('org_cart', 'of the last organisation');
    const settings = TestBed.inject(SettingsService);
    await TestBed.inject(MobileStorageManager).clear();
    expect([settings.get('cart'), stored()]).toEqual([undefined, {}]);
  });

  it('are ignored when unreadable: the app starts all the same', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    localStorage.setItem('AppState', '{"organizationId":');
    localStorage.setItem('OrderState', '5');

    await TestBed.inject(MobileStorageManager).load();

    expect(TestBed.inject(Store).record(AppState).organizationId).toBe('');
    expect(warn).toHaveBeenCalledTimes(2);
  });
});
