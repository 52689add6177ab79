import { TestBed } from '@angular/core/testing';
import { Network } from '@capacitor/network';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { fakeServer, holdClock } from '../../../testing';
import { ApiSettingsService } from '../environment/api-settings-service';
import { NetworkStatus } from '../platform/status';
import { HttpService } from '../server/http-service';
import { NetworkStateService } from './network-state-service';

const { proxyHost, proxyPath, apiHost, stageProxyHost, stageApiHost } = DEPLOYMENT;
const proxy = `https://${proxyHost}${proxyPath}/`;

beforeAll(async () => void (await Network.getStatus())); // fetches the plugin's part for browsers

function setUp(apiUrl = proxy) {
  vi.spyOn(TestBed.inject(ApiSettingsService), 'getUrl').mockReturnValue(apiUrl);
  const http = TestBed.inject(HttpService);
  const network = TestBed.inject(NetworkStateService);
  const post = (endpoint: string, base = apiUrl) => http.post({ url: base + endpoint, data: { a: 1 } });
  return { post, status: () => network.getNetworkStatus() };
}

describe('the network status', () => {
  const answersAfter = (ms: number) => () => new Promise<object>((done) => setTimeout(done, ms, {}));

  it('is slow from the third second of a call to the server until another one is quick', async () => {
    const clock = holdClock('2026-03-01');
    fakeServer({ quick: answersAfter(1000), slow: answersAfter(4000), other: answersAfter(9000) });
    const { post, status } = setUp();
    const after = async (ms: number) => {
      await clock.pass(ms);
      return status();
    };

    void post('quick');
    expect(await after(1500)).toBe(NetworkStatus.Ok);
    void post('other', 'https://events.example/');
    expect(await after(9000)).toBe(NetworkStatus.Ok);
    void post('slow');
    expect(await after(2900)).toBe(NetworkStatus.Ok);
    expect(await after(200)).toBe(NetworkStatus.Slow);
    expect(await after(2000)).toBe(NetworkStatus.Slow);
    void post('quick');
    expect(await after(1100)).toBe(NetworkStatus.Ok);
  });

  it('is an error for a moment after a failure of the server, and while the phone has no network', async () => {
    const clock = holdClock('2026-03-01');
    fakeServer({ broken: 503, 'acquiring-payment-status': 503 });
    const { post, status } = setUp('https://no-proxy.example/');
    post('broken').catch(() => undefined);
    await clock.pass(900);
    expect(status()).toBe(NetworkStatus.Error);
    await clock.pass(200);
    expect(status()).toBe(NetworkStatus.Ok);
    post('acquiring-payment-status').catch(() => undefined); // the bank's failure, not the line's
    await clock.pass(900);
    expect(status()).toBe(NetworkStatus.Ok);

    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    window.dispatchEvent(new Event('offline'));
    await clock.pass(0);
    expect(status()).toBe(NetworkStatus.Error);
  });
});

describe('a call that failed at the proxy', () => {
  const send = async (endpoint: string, status: number, apiUrl = proxy) => {
    const server = fakeServer({ [endpoint]: ({ url }) => (url.startsWith(apiUrl) ? status : {}) });
    const { post } = setUp(apiUrl);
    const outcome = await post(endpoint).catch((failure: { status: number }) => failure.status);
    return { urls: server.calls.map(({ url }) => url), outcome, calls: server.calls };
  };

  it.each([
    ['main-page', 404, true],
    ['main-page', 502, true],
    ['main-page', 400, false],
    ['main-page', 0, false],
    ['shop-place-order', 404, true],
    ['shop-place-order', 502, false],
    ['shop-edit-order', 500, false],
    ['present-bonus', 503, false],
    ['activate-promocode', 504, false],
    ['sign-up', 504, false],
    ['login', 504, true],
  ])('"%s" with status %i is sent again: %s', async (endpoint, status, isSentAgain) => {
    const { urls, outcome } = await send(endpoint, status);
    expect(urls).toEqual([proxy + endpoint, ...(isSentAgain ? [`https://${apiHost}/${endpoint}`] : [])]);
    expect(outcome).toEqual(isSentAgain ? { success: true } : status);
  });

  it('goes to the stage host from the stage proxy, unchanged but for the address', async () => {
    const { urls, calls } = await send('main-page', 404, `https://${stageProxyHost}${proxyPath}/`);
    expect(urls[1]).toBe(`https://${stageApiHost}/main-page`);
    expect({ ...calls[1], url: '' }).toEqual({ ...calls[0], url: '' });
  });
});
