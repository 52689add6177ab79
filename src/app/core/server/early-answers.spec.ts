import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { fakeServer, holdClock } from '../../../testing';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { ApiSettingsService } from '../environment/api-settings-service';
import { provideKit } from '../kit';
import { AuthService } from '../identity/auth-service';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { MobileStorageManager } from '../storage/mobile-storage-manager';
import { StorageService } from '../storage/storage-service';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { ApiHelperService } from './api-helper-service';
import { EarlyAnswers } from './early-answers';
import { HttpService } from './http-service';

const TOKEN = '0f0e0d0c-0000-0000-0000-000000000001';
type Change = (question: string) => string;

/** A start whose hosting page has asked for the main page already. */
async function setUp(
  answer: (line: AbortController) => Promise<Response>,
  change: Change = (question) => question,
) {
  localStorage.clear();
  localStorage.setItem('org_token', TOKEN);
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  const sent: Record<string, object> = {};
  Object.assign(TestBed.inject(GlobalWindow), {
    API_URL: 'http://localhost/api/',
    ORGANIZATION_ID: 'org',
    ORGANIZATIONS: '[{"id":"org"}]',
    APP_VERSION: '2.0.0',
    EARLY: { page: 'this page', sent },
  });
  const server = fakeServer({ 'main-page': { from: 'the server' } });
  const api = TestBed.inject(ApiHelperService);
  await api.ready();
  const question = JSON.stringify({
    method: 'POST',
    url: 'http://localhost/api/main-page',
    headers: {
      Authorization: TOKEN,
      OrganizationId: 'org',
      AppVersion: '2.0.0',
      OsPlatform: 'web',
      OsVersion: TestBed.inject(PlatformService).version,
      'Content-Type': 'application/json',
    },
    body: '{"city_id":"kazan"}',
  });
  const line = new AbortController();
  sent['main-page'] = { question: change(question), line, answer: answer(line), sentAt: Date.now() };
  const ask = () => api.post<{ success: true; from?: string }>('main-page', { city_id: 'kazan' });
  return { server, ask, line };
}

const early = async () => Response.json({ success: true, from: 'the early answer' });
afterEach(() => Reflect.deleteProperty(window, 'EARLY'));

it("an early answer serves the start's own first question, and no other", async () => {
  const { ask, server } = await setUp(early);
  expect((await ask()).from).toBe('the early answer');
  expect(server.calls).toEqual([]);
  expect((await ask()).from).toBe('the server');
});

describe('the app asks itself where the early answer', () => {
  const replaced = (from: string, to: string) => (question: string) => question.replace(from, to);
  it.each<[string, () => Promise<Response>, Change?]>([
    ['is for an older version', early, replaced('2.0.0', '1.9.0')],
    ['is for another organisation', early, replaced('"org"', '"other"')],
    ['is for another client', early, replaced(TOKEN, 'somebody')],
    ['is for another city', early, replaced('kazan', 'samara')],
    ['is a failure', async () => new Response('', { status: 502 })],
    ['is a refusal', async () => Response.json({ success: false, error_description: 'Ошибка авторизации' })],
    ['is empty', async () => new Response('')],
    ['has got lost', () => Promise.reject(new TypeError('Failed to fetch'))],
  ])('%s', async (_, answer, change) => {
    const { ask } = await setUp(answer, change);
    expect((await ask()).from).toBe('the server');
  });

  it.each<[string, () => void]>([
    ['a login', () => TestBed.inject(AuthService).login()],
    ['an order', () => TestBed.inject(MainPageUpdateStateService).bonusesChanged()],
    ['the first page', () => TestBed.inject(AppLoadingStateService).setMainPageLoadedState()],
    ['a start that failed', () => TestBed.inject(EarlyAnswers).drop()],
    ['an hour in which the phone slept', () => void vi.setSystemTime(Date.now() + 3_600_000)],
  ])('is from before %s', async (_, happen) => {
    const { ask, line } = await setUp(early);
    happen();
    expect((await ask()).from).toBe('the server');
    expect(line.signal.aborted).toBe(true);
  });

  it('is from before a logout', async () => {
    const { ask } = await setUp(early);
    vi.spyOn(TestBed.inject(AuthService), 'logout').mockResolvedValue(); // what it does beside this is not the point
    vi.useFakeTimers(); // no reload
    await TestBed.inject(AuthService).logoutWithReload();
    vi.useRealTimers();
    expect((await ask()).from).toBe('the server');
  });
});

it('an early answer that never comes fails like any other, half a minute after the app has asked', async () => {
  const { ask, server } = await setUp(
    ({ signal }) => new Promise((_, fail) => signal.addEventListener('abort', fail)),
  );
  const clock = holdClock('2026-03-01');
  const ended = vi.fn();
  void TestBed.inject(EarlyAnswers).areThere();
  await clock.pass(20_000); // another question comes before it
  ask().catch(ended);
  await clock.pass(29_000);
  expect(ended).not.toHaveBeenCalled();
  await clock.pass(2000);
  expect(ended).toHaveBeenCalledOnce();
  expect(server.calls).toEqual([]);
});

it.each<[string, boolean, () => Promise<Response>]>([
  ['there', true, early],
  ['still on its way', false, () => new Promise(() => undefined)],
  ['lost', false, () => Promise.reject(new TypeError('Failed to fetch'))],
])(
  'the first drawing hears whether the early answer is %s, and leaves it to the app',
  async (_, is, answer) => {
    const { ask } = await setUp(answer);
    expect(await TestBed.inject(EarlyAnswers).areThere()).toBe(is);
    if (is) expect((await ask()).from).toBe('the early answer');
  },
);

it('the next start finds the question on the device, without the token', async () => {
  const { ask } = await setUp(early);
  await ask();
  const { value } = await TestBed.inject(StorageService).get('lastStart');
  expect(JSON.parse(String(value))).toEqual({
    page: 'this page',
    questions: [['main-page', expect.stringContaining('"Authorization":"{token}"')]],
  });
  expect(value).not.toContain(TOKEN);
});

it.each<[string, () => Promise<void>]>([
  ['a logout', () => TestBed.inject(AuthService).logout()],
  ['a move to another country', () => TestBed.inject(MobileStorageManager).clear()],
])('the next start finds no question from before %s', async (_, leave) => {
  const { ask, server } = await setUp(early);
  server.replies['main-page'] = () => new Promise((answer) => setTimeout(answer, 300, {}));
  await ask();
  const isAnswered = ask(); // the answer comes when the guest has left
  await leave();
  await isAnswered;
  expect((await TestBed.inject(StorageService).get('lastStart')).value).toBeNull();
});

it('the next start asks the proxy, although it has failed and the server itself has answered', async () => {
  const { server } = await setUp(early);
  const url = `https://${DEPLOYMENT.proxyHost}${DEPLOYMENT.proxyPath}/main-page`;
  vi.spyOn(TestBed.inject(ApiSettingsService), 'getUrl').mockReturnValue(url.replace('main-page', ''));
  server.replies['main-page'] = (call) => (call.url === url ? 502 : {});
  await TestBed.inject(HttpService).post({ url, data: {}, headers: { Authorization: TOKEN } });
  expect((await TestBed.inject(StorageService).get('lastStart')).value).toContain(url);
});
