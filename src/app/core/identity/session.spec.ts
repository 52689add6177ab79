import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AlertController, provideKit } from '../kit';
import { fakeServer, holdClock } from '../../../testing';
import { SHELL_AREA } from '../../shell/area';
import { AREAS } from '../areas';
import { WexorService } from '../../shell/events';
import { ModalCtrlService } from '../modals/modal-ctrl-service';
import { NavService } from '../navigation/nav-service';
import { GlobalWindow } from '../platform/global-window';
import { ApiService } from '../server/api-service';
import { isRefusal } from '../server/is-refusal';
import { CacheStateService } from '../start/cache-state-service';
import { SettingsService } from '../storage/settings-service';
import { StorageService } from '../storage/storage-service';
import { MobileStorageManager } from '../storage/mobile-storage-manager';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { AppStateService } from '../store/app/app-state-service';
import { OrderStateService } from '../store/app/order-state-service';
import { AuthService } from './auth-service';

/** The app started afresh on the same phone. */
async function startApp(address = '/') {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [provideKit(), provideRouter([]), { provide: AREAS, useValue: [SHELL_AREA] }],
  });
  history.replaceState(null, '', address);
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  TestBed.inject(GlobalWindow).ORGANIZATIONS = '[{"id":"org"}]';
  const reload = vi.spyOn(TestBed.inject(NavService), 'mainWithReload').mockResolvedValue();
  const api = TestBed.inject(ApiService);
  await Promise.all([api.ready(), TestBed.inject(MobileStorageManager).load()]);
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl: 3600 });
  return { api, reload, auth: TestBed.inject(AuthService) };
}

beforeEach(() => localStorage.clear());

describe('the client', () => {
  it('has one token for good, also after a login, a logout and a restart', async () => {
    const { calls } = fakeServer();
    const first = await startApp();
    const token = first.auth.getToken();
    expect(token).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
    expect([first.auth.isLogged(), localStorage.getItem('org_isClientBuyerLogin')]).toEqual([false, 'false']);

    first.auth.login();
    await first.api.log({});
    const second = await startApp();
    expect(second.auth.isLogged()).toBe(true);
    await second.auth.logout();
    await second.api.log({});
    const third = await startApp();
    expect(third.auth.isLogged()).toBe(false);
    await third.api.log({});

    expect(calls.map(({ headers }) => headers['Authorization'])).toEqual([token, token, token]);
  });

  it('takes the token of a preview for the run, and is itself again without it and after the logout', async () => {
    const who = ({ auth }: { auth: AuthService }) => [auth.getToken(), auth.isLogged()];
    const first = await startApp();
    const own = first.auth.getToken();
    expect(who(await startApp('/?t=preview-token'))).toEqual(['preview-token', true]);
    expect(who(await startApp('/?qr-url-desk=7'))).toEqual([own, false]);

    (await startApp('/?o=5')).auth.login();
    expect(who(await startApp('/?t=preview-token'))).toEqual(['preview-token', true]);
    expect(who(await startApp('/?o=5'))).toEqual([own, true]);

    const preview = await startApp('/?t=preview-token');
    await preview.auth.logout();
    preview.auth.login(); // the server knows the preview's token by it, not the device's
    expect(who(await startApp(location.pathname + location.search))).toEqual([own, false]);
  });

  it('never sees what the server has told the buyer of a preview, nor the preview what it has told the own', async () => {
    fakeServer({ 'buyer-info': ({ headers }) => ({ name: headers['Authorization'] }) });
    const nameAt = async (address: string) => {
      const { api, auth } = await startApp(address);
      return [(await api.buyerInfo()).name, auth.getToken()];
    };
    for (const address of ['/?o=5', '/?t=one', '/?t=two', '/?o=5']) {
      const [name, token] = await nameAt(address);
      expect(name, address).toBe(token);
    }
  });

  it('is logged in only after a login that was completed', async () => {
    const { auth } = await startApp();
    const open = vi.spyOn(TestBed.inject(ModalCtrlService), 'openModal');
    const results: [unknown, boolean][] = [
      [true, true],
      [false, false],
      [undefined, false],
      [{}, false], // a login page was open already
    ];
    for (const [closedWith, expected] of results) {
      open.mockResolvedValueOnce(closedWith as boolean);
      expect(await auth.suggestLoginIfUnlogged()).toBe(expected);
    }
    auth.login();
    expect(await auth.suggestLoginIfUnlogged()).toBe(true);
    expect(open).toHaveBeenCalledTimes(results.length);
  });
});

it('the events service learns who has logged in, and its failure stops nobody', async () => {
  const { api, auth } = await startApp();
  fakeServer({ 'buyer-info': { id: '5', phone: '79', name: 'Anna', email: '' } });
  const authorize = vi.spyOn(TestBed.inject(WexorService).getEvents(), 'authorize').mockReturnValue();

  await auth.passLoginToWexor(api);
  expect(authorize).toHaveBeenCalledWith({
    userId: '5',
    phone: '79',
    email: null,
    firstName: 'Anna',
    lastName: null,
    secondName: null,
  });

  const consoleError = vi.spyOn(console, 'error').mockReturnValue();
  authorize.mockImplementation(() => {
    throw new Error('down');
  });
  await expect(auth.passLoginToWexor(api)).resolves.toBeUndefined();
  expect(consoleError).toHaveBeenCalledOnce();
});

it('nothing of a buyer who logs out meets the next one on the same phone', async () => {
  let buyer = 'Anna';
  const reply = () => ({ name: buyer, data: [{ id: `card of ${buyer}` }], order_code: `code of ${buyer}` });
  const personal = ['buyer-info', 'order-code-generate', 'acquiring-client-buyer-card-list', 'status-data'];
  const rest = [
    'main-page',
    'purchase-info',
    'referral-code-invite',
    'social-earn-bonus-list',
    'referral-info',
  ];
  const server = fakeServer(Object.fromEntries([...personal, ...rest].map((endpoint) => [endpoint, reply])));
  const look = (api: ApiService) =>
    Promise.all([
      api.buyerInfo(),
      api.generateCode({ card_payment: false }),
      api.loadAcquiringCard({ acquiring_id: null }),
      api.statusData(),
      api.mainPage(),
      api.purchaseInfo({ purchase_id: '1' }),
      api.inviteReferralCode(),
      api.socialEarnBonusList(),
      api.referralInfo('79'),
    ]);

  const { api, auth, reload } = await startApp();
  auth.login();
  await look(api);
  await api.salePointList();
  const settings = TestBed.inject(SettingsService);
  settings.set('cart', { for: 'Anna' });
  settings.set('lastDeliveryAddresses', { Moscow: 'Anna', Kazan: 'Anna' });
  await TestBed.inject(StorageService).set('codeTemplateHtml', ['Anna']);
  TestBed.inject(OrderStateService).setOrderId('Anna');
  TestBed.inject(CacheStateService).setCache({
    cacheId: 'buyerInfo',
    response: 'Anna',
    timeCacheSeconds: 300,
  });
  expect(JSON.stringify({ ...localStorage })).toContain('Anna');

  let answer = (_: object) => undefined as void;
  server.replies['status-data'] = () => new Promise<object>((resolve) => (answer = resolve));
  const late = api.statusData({}, true); // still under way when she logs out
  await vi.waitFor(() => expect(server.calls.at(-1)?.endpoint).toBe('status-data'));
  await auth.logoutWithReload();
  answer(reply());
  await late;
  await vi.waitFor(() => expect(reload).toHaveBeenCalled());

  expect(settings.get('cart')).toBeUndefined();
  expect(TestBed.inject(CacheStateService).checkCache(false, 'buyerInfo')).toBe(false);
  expect(JSON.stringify({ ...localStorage })).not.toContain('Anna');
  expect(Object.keys(localStorage)).toContain('org_sale-point-list_{}');

  buyer = 'Boris';
  server.replies['status-data'] = reply;
  const next = await startApp();
  next.auth.login();
  expect((await look(next.api)).map((seen) => (seen as { name?: string }).name)).toEqual(
    Array(9).fill('Boris'),
  );
});

describe('an answer that ends the session', () => {
  const alerts = () => [...document.querySelectorAll('ion-alert')];

  async function failTogether(error: object | number) {
    const { api, auth, reload } = await startApp();
    fakeServer({ log: error });
    auth.login();
    await TestBed.inject(AlertController).load(); // no held clock waits for its code
    const clock = holdClock(new Date());
    const settled = vi.fn();
    for (let call = 0; call < 3; call++) void api.log({}).finally(settled);
    await clock.pass(1000);
    return { clock, auth, reload, settled };
  }

  it.each([
    ['"Ошибка авторизации"', { success: false, error_description: 'Ошибка авторизации' }],
    ['the status 401', 401],
  ])('with %s, three times at once, shows one alert and reloads once after 5.5 s', async (_, error) => {
    const { clock, auth, reload, settled } = await failTogether(error);
    expect(alerts().map((alert) => alert.header)).toEqual(['Ошибка']);

    await clock.pass(4300);
    expect(reload).not.toHaveBeenCalled();
    await clock.pass(1000);
    expect(reload).toHaveBeenCalledOnce();
    await clock.pass(20_000);
    expect(reload).toHaveBeenCalledOnce();
    expect(auth.isLogged()).toBe(false);
    expect(settled).not.toHaveBeenCalled();
    expect(alerts()).toEqual([]);
  });

  it('reloads half a second after the guest has read the alert, in the same country', async () => {
    const { clock, reload } = await failTogether({
      success: false,
      error_description: 'Требуется очистка кеша',
    });
    await TestBed.inject(AppStateService).setOrganizationId('kz');
    void alerts()[0].dismiss();
    await clock.pass(1000);
    expect(reload).toHaveBeenCalledOnce();
    expect(localStorage.getItem('AppState')).toContain('"organizationId":"kz"');
  });
});

it('an answer of a GET, and a 401 for a guest, only fail the call', async () => {
  const refusal = { success: false, error_description: 'Ошибка авторизации' };
  fakeServer({ 'city-list': refusal, log: 401 });
  const { api, reload } = await startApp();

  await expect(api.profileCityList()).rejects.toEqual(refusal);
  await expect(api.log({})).rejects.toEqual({
    error_description: 'Проверьте стабильность подключения к интернету',
    url: expect.stringMatching(/\/log$/),
    status: 401,
  });
  expect(document.querySelector('ion-alert')).toBeNull();
  expect(reload).not.toHaveBeenCalled();
});

it.each([
  ['Кухня закрыта', 'Кухня закрыта'],
  ['<p>Кухня&nbsp;закрыта.</p><p>Позвоните <b>нам</b></p>', 'Кухня закрыта.\nПозвоните нам'],
  [{ phone: ['Номер занят'], name: ['Имя не заполнено'] }, 'Номер занят\nИмя не заполнено'],
  ['', 'Произошла ошибка, попробуйте позже'],
  [null, 'Произошла ошибка, попробуйте позже'],
  [undefined, 'Произошла ошибка, попробуйте позже'],
])('a refusal with the reason %j tells the guest %j', async (error_description, told) => {
  fakeServer({ 'main-menu': { success: 'true', error_description } });
  const { api } = await startApp();
  await expect(api.mainMenu()).rejects.toEqual({ success: 'true', error_description: told });
});

it('a server error tells what the server has written about it', async () => {
  const { api } = await startApp();
  vi.stubGlobal('fetch', async () => Response.json({ error_description: 'Кухня закрыта' }, { status: 500 }));
  await expect(api.mainMenu()).rejects.toMatchObject({ error_description: 'Кухня закрыта', status: 500 });
});

it('a refusal with a status of its own is one, while nobody knows what a server in trouble has done', async () => {
  const { api } = await startApp();
  const refusal = { success: false, error_description: 'Кухня закрыта' };
  const isRefused = async (status: number) => {
    vi.stubGlobal('fetch', async () => Response.json(refusal, { status }));
    return isRefusal(await api.mainMenu().catch((failure: unknown) => failure));
  };
  expect([await isRefused(422), await isRefused(500)]).toEqual([true, false]);
});

it('an empty reply fails like a broken connection, and so does a silence of half a minute', async () => {
  const { api } = await startApp();
  const clock = holdClock(new Date());
  const failed = vi.fn();
  vi.stubGlobal('fetch', async () => new Response(''));
  api.log({}).catch(failed);
  vi.stubGlobal('fetch', (_url: string, { signal }: { signal: AbortSignal }) => {
    return new Promise((_answer, fail) => signal.addEventListener('abort', fail));
  });
  api.logout().catch(failed);
  api.uploadImage(new FormData()).catch(failed);

  const failedAfter = async (ms: number) => {
    await clock.pass(ms);
    return failed.mock.calls.map(([{ url }]) => url.split('/').at(-1));
  };
  expect(await failedAfter(29_000)).toEqual(['log']);
  expect(await failedAfter(2000), 'a photo has more time').toEqual(['log', 'logout']);
  expect(await failedAfter(90_000)).toEqual(['log', 'logout', 'upload-image']);
});
