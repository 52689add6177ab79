import { TestBed } from '@angular/core/testing';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow, type AppWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { StorageService } from '../storage/storage-service';
import { ApiSettingsService } from './api-settings-service';
import { PreviewContextService } from './preview-context-service';
import { UrlParseService } from './url-parse-service';

const { proxyHost, stageProxyHost, proxyPath, eventsUrl, stageEventsHost } = DEPLOYMENT;
let page: AppWindow;

/** A new start of the app at this address, on the same phone. */
function open(address: string, globals: Partial<AppWindow> = {}): void {
  TestBed.resetTestingModule();
  page = TestBed.inject(GlobalWindow);
  history.replaceState(null, '', address);
  Object.assign(page, {
    ORGANIZATION_ID: undefined,
    ORGANIZATIONS: undefined,
    WEB_MO: undefined,
    ...globals,
  });
}

beforeEach(() => localStorage.clear());
afterEach(() => open('/'));

describe('what the page and its address tell', () => {
  const start = async () => {
    const preview = TestBed.inject(PreviewContextService);
    await preview.ready();
    return preview;
  };

  it('names the organisation and the preview token, also for later starts without a query', async () => {
    open('/?o=5&t=abc#/main');
    expect((await start()).envParams.t).toBe('abc');

    open('/#/main');
    expect((await start()).envParams.t).toBe('abc');
    expect(page.ORGANIZATION_ID).toBe('5');
    expect(JSON.parse(page.ORGANIZATIONS!)).toEqual([{ id: '5', name: 'Россия', countryCode: 'RU' }]);

    open('/?o=5');
    expect((await start()).envParams.t).toBeUndefined();
  });

  it('does not change the organisation that the page was made for', async () => {
    open('/?o=5', { ORGANIZATION_ID: '1', ORGANIZATIONS: '[{"id":"1"}]' });
    await start();
    expect([page.ORGANIZATION_ID, page.ORGANIZATIONS]).toEqual(['1', '[{"id":"1"}]']);
  });

  it('sends events only to an events service of this deployment', async () => {
    const stage = `https://${stageEventsHost}/e`;
    const cases = [
      [stage, stage],
      ['https://evil.example/e', eventsUrl],
      [`https://${stageEventsHost}@evil.example/e`, eventsUrl],
      ['javascript:alert(1)', eventsUrl],
    ];
    for (const [asked, used] of cases) {
      localStorage.clear();
      open(`/?wexor_api_url=${asked}`);
      await start();
      expect(page.WEXOR_API_URL).toBe(used);
    }
  });

  it('takes no events address and no token on the public page, from a link or from an earlier run', async () => {
    for (const [address, WEB_MO] of [
      ['/?wexor_api_url=http://localhost:1/e&t=abc', undefined],
      ['/?wexor_api_url=http://localhost:1/e&t=abc', true],
      ['/', true],
    ] as const) {
      open(address, { WEB_MO });
      expect((await start()).envParams.t).toBe(WEB_MO ? undefined : 'abc');
      expect(page.WEXOR_API_URL).toBe(WEB_MO ? eventsUrl : 'http://localhost:1/e');
    }
  });

  it('loses the preview token for good when it is removed', async () => {
    const href = '/?o=5&t=abc#/main?t=abc&a=1';
    document.head.append(Object.assign(document.createElement('base'), { href }));
    open(href);
    (await start()).removeToken();
    await TestBed.inject(StorageService).clearBuyerData();

    expect(location.href).toMatch(/\/\?o=5#\/main\?a=1$/);
    expect(document.baseURI).toBe(location.href);
    open('/');
    expect((await start()).envParams.t).toBeFalsy();
    document.querySelector('base')!.remove();
  });
});

describe('the address of the server', () => {
  const own = `https://${proxyHost}${proxyPath}/`;
  const stage = encodeURIComponent(stageProxyHost + '/api');

  it.each([
    ['', own],
    ['?p=ftp', own],
    ['?p=http', `http://${proxyHost}${proxyPath}/`],
    [`?h=${stage}`, `https://${stageProxyHost}/api/`],
    ['?h=localhost&port=4310&p=http', 'http://localhost:4310/'],
    ['?port=8443', `https://${proxyHost}:8443${proxyPath}/`],
    ['?h=evil.example', own],
    [`?h=${proxyHost}%40evil.example`, own],
    [`?h=evil.example%2F${proxyHost}`, own],
    ['?port=%40evil.example', own],
    ['?h=%E0%A4%A', own],
  ])('with the query "%s" is %s', async (query, url) => {
    open(`/${query}`);
    vi.spyOn(TestBed.inject(PlatformService), 'isFromLocalWeb', 'get').mockReturnValue(false);
    const settings = TestBed.inject(ApiSettingsService);
    await settings.prepareApiSettings();
    expect(settings.getUrl()).toBe(url);
  });

  it("keeps the port of an earlier run, but on the public page nothing of a link, and is the page's own in development", async () => {
    const prepare = async () => {
      const local = vi.spyOn(TestBed.inject(PlatformService), 'isFromLocalWeb', 'get').mockReturnValue(false);
      const settings = TestBed.inject(ApiSettingsService);
      await settings.prepareApiSettings();
      return { settings, local };
    };
    open('/?port=8443');
    await prepare();
    open('/');
    expect((await prepare()).settings.getUrl()).toBe(`https://${proxyHost}:8443${proxyPath}/`);

    open(`/?h=${stage}&port=1&defh=${stage}&defp=http`, { WEB_MO: true, API_URL: 'http://localhost:1/api/' });
    const { settings, local } = await prepare();
    expect([settings.getUrl(), settings.getDefaultUrl()]).toEqual([own, own]);

    local.mockReturnValue(true);
    expect(settings.getUrl()).toBe('http://localhost:1/api/');
  });
});

it("the page's query is read by name, in pieces and whole", () => {
  const read = () => TestBed.inject(UrlParseService);
  open('/?a=%D1%8F&a=2&b#/x?c=3');
  expect([read().getQueryParam('a'), read().getQueryParam('c')]).toEqual(['я', null]);
  expect(read().getParamsList()).toEqual(['a=%D1%8F', 'a=2', 'b']);
  expect([...read().getSearchParamsMap()]).toEqual([
    ['a', ['я', '2']],
    ['b', ['']],
  ]);
  open('/');
  expect(read().getParamsList()).toEqual(['']);
});

it('an address names what the guest is about to do until that has ended, and no older wish', async () => {
  open('/?a=1&table=7#/x?table=7');
  const address = TestBed.inject(UrlParseService);
  let end = () => {};
  const ended = address.withParam('table', 'b/4', new Promise<void>((resolve) => (end = resolve)));
  expect(location.href).toMatch(/\/\?a=1&table=b%2F4#\/x$/);
  expect(['a', 'table'].map((name) => address.getLinkParam(name))).toEqual(['1', null]);
  end();
  await ended;
  expect(location.href).toMatch(/\/\?a=1#\/x$/);
});
