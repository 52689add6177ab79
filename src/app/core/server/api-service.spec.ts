/*
 * Checks ApiService and StatefullService by the requests that reach a fake server. A table of
 * endpoints drives one general test. The others follow single rules: when a stored reply may
 * serve, when bonuses are reported as changed, when a failure is shown, and in what order kept
 * values are sent. setUp() prepares the injector and the server for a test; `server.replies` then
 * decides what an endpoint answers, and `server.calls` holds what was asked.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AlertService } from '../alerts/alert-service';
import { provideKit } from '../kit';
import { fakeServer } from '../../../testing';
import { endpointCases } from '../../../testing/endpoint-cases';
import { AuthService } from '../identity/auth-service';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { GlobalWindow } from '../platform/global-window';
import { NetworkStatus } from '../platform/status';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { NetworkStateService } from '../network/network-state-service';
import { ApiService } from './api-service';
import { StatefullService } from './statefull-service';

const cases = endpointCases(location.origin, expect.any(Number), expect.any(Number));
const any = { any: 'record' };

/**
 * Storage is cleared first, because it outlives a single test and a reply left there could answer
 * instead of the server. The organisation is set before ApiService is created; it becomes the
 * prefix of the stored keys, as in `org_app-start`.
 */
async function setUp() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl: 60 });
  const api = TestBed.inject(ApiService);
  await api.ready();
  // Lets the table call a method by its name. `apply` keeps `api` as `this`, without which the
  // method could not reach its own fields.
  const call = (name: string, ...args: unknown[]) =>
    (api[name as keyof ApiService] as (...args: unknown[]) => Promise<unknown>).apply(api, args);
  return { server: fakeServer(), api, call };
}

// Two calls with a line and a third without one tell the kinds of endpoint apart by the number of
// requests alone.
it.each(cases)('%s', async (method, args, endpoint, kind, body) => {
  const { server, call } = await setUp();

  await call(method, ...args);
  await call(method, ...args);

  const [first, second] = server.calls;
  expect(first).toMatchObject({ endpoint, method: kind === 'get' ? 'GET' : 'POST' });
  expect(first.body).toEqual(body);
  const isCached = kind === 'cached' || kind === 'offline';
  expect(second === undefined).toBe(isCached);
  vi.spyOn(TestBed.inject(NetworkStateService), 'getNetworkStatus').mockReturnValue(NetworkStatus.Error);
  await call(method, ...args);
  // A cached or offline kind stays at 1, since the stored reply serves both repeats. The kind
  // 'anew' asks twice and falls back on the stored reply for the third call, which makes 2. The
  // rest keep nothing and reach 3.
  expect(server.calls.length).toBe(isCached ? 1 : kind === 'anew' ? 2 : 3);
  expect(localStorage.getItem(`org_${endpoint}`) !== null).toBe(kind === 'offline');
});

it('every endpoint stands in the table above', () => {
  // The private helpers of ApiService are arrow functions in fields, so they belong to the
  // instance and do not turn up on the prototype. A new endpoint method does, and fails this test
  // until it has a row in the table.
  const own = Object.getOwnPropertyNames(ApiService.prototype).filter((name) => name !== 'constructor');
  expect(cases.map(([method]) => method).sort()).toEqual(own.sort());
});

it('a start asks the server, and takes the last reply, however old, only without a network', async () => {
  const { server, call } = await setUp();
  await call('appStart', any);
  await call('appStart', any);
  expect(server.calls).toHaveLength(2);

  // Moves the clock about 115 days ahead (1e10 ms) and holds it there, far beyond the age at which
  // a stored reply would normally still serve.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 1e10);
  vi.spyOn(TestBed.inject(NetworkStateService), 'getNetworkStatus').mockReturnValue(NetworkStatus.Error);
  expect(await call('appStart', any)).toMatchObject({ success: true });
  expect(server.calls).toHaveLength(2);
});

it('without a network a list of codes is not taken from a stored reply, which does not know when they expire', async () => {
  const { server, api } = await setUp();
  vi.spyOn(TestBed.inject(NetworkStateService), 'getNetworkStatus').mockReturnValue(NetworkStatus.Error);
  // Asks twice with `force` and gives the total so far. A list is refused as a stored reply, so
  // both calls go out: 2. With the single code the first call still finds the old list and asks,
  // which makes 3; the second is served by the stored code, so it stays 3.
  const ask = async (reply: object) => {
    server.replies['order-code-generate'] = reply;
    for (let time = 0; time < 2; time++) await api.generateCode({ card_payment: false }, true);
    return server.calls.length;
  };
  expect(await ask({ list: [] })).toBe(2);
  expect(await ask({ order_code: '1' })).toBe(3);
});

it('what the guest has changed is asked for anew, although a stored reply is not old yet', async () => {
  const { server, api } = await setUp();
  const asked = () => server.calls.filter(({ endpoint }) => endpoint === 'buyer-info').length;
  await api.buyerInfo();
  await api.buyerInfo();
  expect(asked()).toBe(1);

  await api.buyerAddPhone({ phone: '79', codeId: '1', code: '0000' });
  await api.buyerInfo();
  expect(asked()).toBe(2);
  // A failed update must drop the stored buyer too, so the count still rises from 2 to 3.
  server.replies['buyer-update'] = 500;
  await api.buyerUpdate({}).catch(() => undefined);
  await api.buyerInfo();
  expect(asked()).toBe(3);
});

it('bonuses count as changed after all but a refusal; after a lost answer once there is a connection', async () => {
  const { server, api } = await setUp();
  const changed = vi.fn();
  TestBed.inject(MainPageUpdateStateService).updateMainPageEvent$.subscribe(changed);
  const network = TestBed.inject(NetworkStateService);
  const send = () => api.activatePromocode('FOOD').catch(() => undefined);

  server.replies['activate-promocode'] = { success: false };
  await send();
  // The fake clock must run before the failing call, because the wait for a settled connection
  // starts its timer from there.
  vi.useFakeTimers();
  server.replies['activate-promocode'] = 504;
  await send();
  network.updateNetworkStatus(false, false);
  // 900 ms is longer than the 500 ms for which a status has to stand, so silence here comes from
  // the missing line and not from a wait that is still running.
  await vi.advanceTimersByTimeAsync(900);
  expect(changed).not.toHaveBeenCalled();
  network.updateNetworkStatus(true, false);
  await vi.advanceTimersByTimeAsync(900);
  expect(changed).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('tells of a broken line, but not to a guest who has left the page meanwhile and comes back', async () => {
  const { server, api } = await setUp();
  const tell = vi.spyOn(TestBed.inject(AlertService), 'alert').mockResolvedValue(true);
  const alerts = TestBed.inject(AlertService);
  const ask = () => api.salePointList({}).catch((failure: unknown) => alerts.error(failure));
  // The page is left while the call is pending, and only then does the line break. The same
  // failure without `pagehide` is shown below, which proves that leaving made the difference.
  server.replies['sale-point-list'] = async () => {
    await Promise.resolve(); // the call is on its way
    window.dispatchEvent(new Event('pagehide'));
    return 0;
  };
  await ask();
  expect(tell).not.toHaveBeenCalled();
  server.replies['sale-point-list'] = 0;
  await ask();
  expect(tell).toHaveBeenCalledOnce();
});

it('a record that its caller changes after the call is sent as it was', async () => {
  const { server, api } = await setUp();
  const request: { city_id?: string } = { city_id: '5' };
  const reply = api.salePointList(request);
  // Runs before the method gets past its first `await`, so the test fails if the copy is taken any
  // later.
  request.city_id = '6';
  await reply;
  expect(server.calls[0].body).toEqual({ city_id: '5' });
});

it('the values kept on the server are sent alone, and read whole', async () => {
  const { server } = await setUp();
  server.replies['get-state'] = { city_id: '5' };
  const state = TestBed.inject(StatefullService);
  await state.set({ type: null });
  expect(server.calls[0]).toMatchObject({ endpoint: 'set-state', body: { items: { type: null } } });
  expect(await state.get()).toMatchObject({ city_id: '5' });
});

it('a kept value is never overtaken by its earlier one, also when that fails; others wait for nothing', async () => {
  const { server } = await setUp();
  const answers: ((reply: object) => void)[] = [];
  // Keeps each sending open until the test answers it, so that the order in which they leave can
  // be seen.
  server.replies['set-state'] = () => new Promise<object>((answer) => answers.push(answer));
  const state = TestBed.inject(StatefullService);
  const sent = () => server.calls.map(({ body }) => (body as { items: object }).items);
  state.set({ type: 'takeaway' }).catch(() => undefined);
  void state.set({ type: 'delivery' });
  void state.set({ address_id: 'home' });
  // 'delivery' is missing here because 'takeaway' for the same key is still unanswered, while
  // `address_id` is another key and goes at once. The refusal below ends the wait, and 'delivery'
  // follows as the third.
  await vi.waitFor(() => expect(sent()).toEqual([{ type: 'takeaway' }, { address_id: 'home' }]));
  answers[0]({ success: false });
  await vi.waitFor(() => expect(sent()[2]).toEqual({ type: 'delivery' }));
});

it('the kept values are asked for once by all who wait, but anew after a change and after the answer', async () => {
  const { server } = await setUp();
  const state = TestBed.inject(StatefullService);
  const questions = () => server.calls.filter(({ endpoint }) => endpoint === 'get-state').length;
  await Promise.all([state.get(), state.get()]);
  expect(questions()).toBe(1);
  // The first get() asks anew, because the shared question has been answered: 2. The second one
  // comes after a set() and may not share a question asked before it: 3.
  await Promise.all([state.get(), state.set({ type: null }), state.get()]);
  expect(questions()).toBe(3);
});

it.each<[string, number, (state: StatefullService) => unknown]>([
  ['nothing has happened since', 0, () => undefined],
  ['something was posted', 1, (state) => state.set({ type: null })],
  ['somebody has logged in', 1, () => TestBed.inject(AuthService).login()],
  ['it was lost', 1, (state) => state.get().catch(() => undefined)],
])('who needs the kept values once takes the last answer: where %s, %s more is asked', async (...args) => {
  const [, more, happens] = args;
  const { server } = await setUp();
  const state = TestBed.inject(StatefullService);
  const questions = () => server.calls.filter(({ endpoint }) => endpoint === 'get-state').length;
  await state.get();
  // Only a get() made by the case itself meets this broken line. The working reply is back before
  // getOnce(), and `before` is counted after the case, so a lost question is not taken for the one
  // that getOnce() sends.
  server.replies['get-state'] = 0;
  await happens(state);
  server.replies['get-state'] = {};
  const before = questions();
  await state.getOnce();
  expect(questions() - before).toBe(more);
});
