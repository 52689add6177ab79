import { readFileSync } from 'node:fs';
import { JSDOM } from 'jsdom';
import { expect, it } from 'vitest';
import { capacitorSettings, faultsOf, hostingPage } from './brand.mjs';

const example = JSON.parse(readFileSync('brand.example.json', 'utf8'));

it.each([
  ['nothing of the example', {}, []],
  ['a missing title', { title: '' }, [/"title" is missing/]],
  ['no organisation', { organizations: [] }, [/"organizations" is missing/]],
  [
    'every fault at once',
    { appId: 'cafe', hosts: { ...example.hosts, api: 'https://api.cafe.ru' } },
    [/"appId" is "cafe", but must be/, /"hosts.api" .* without "https:\/\/"/],
  ],
  [
    "names that no setting has, but for the page's globals",
    {
      deploymnet: {},
      globals: { ANY: 1 },
      deployment: { taxiRouteURL: '', captchaScriptUrl: 'x', youtubeApiUrl: 'x' },
    },
    [/"deploymnet" is not known/, /"deployment.taxiRouteURL" is not known: .*taxiRouteUrl/],
  ],
  [
    'a stage proxy that the app would take for the live one',
    { hosts: { ...example.hosts, stageProxy: 'test.cafe.ru', stageApi: 'stage-api.cafe.ru' } },
    [/"hosts.stageProxy" .* contains "stage"/],
  ],
  [
    'a proxy whose calls would fall back on nothing',
    { hosts: { ...example.hosts, proxy: 'backstage.cafe.ru' } },
    [/"hosts.stageApi" is missing/],
  ],
])('the check of a brand names %s', (_case, change, faults) => {
  expect(faultsOf({ ...example, ...change })).toEqual(faults.map((fault) => expect.stringMatching(fault)));
});

it("the hosting page sets the brand's title and globals, whatever they hold", () => {
  const name = '</script><b>$&';
  const organizations = [{ ...example.organizations[0], name }];
  const page = hostingPage(readFileSync('src/index.html', 'utf8'), {
    ...example,
    title: name,
    organizations,
  });
  const { window } = new JSDOM(page, { runScripts: 'dangerously' });
  expect(window.document.title).toBe(name);
  expect(JSON.parse(window.ORGANIZATIONS)).toEqual(organizations);
  expect(window.DEPLOYMENT).toMatchObject({ apiHost: example.hosts.api, stageApiHost: '' });
});

it.each(['android', 'ios'])(
  'on %s the page in place of an app that cannot start lifts the splash screen',
  (os) => {
    const told = [];
    const bridge = { postMessage: (message) => told.push(os === 'android' ? JSON.parse(message) : message) };
    const { server } = capacitorSettings(example, 'dist');
    new JSDOM(readFileSync(`public/${server.errorPath}`, 'utf8'), {
      runScripts: 'dangerously',
      beforeParse: (window) =>
        Object.assign(
          window,
          os === 'android' ? { androidBridge: bridge } : { webkit: { messageHandlers: { bridge } } },
        ),
    });
    expect(told).toMatchObject([{ type: 'message', pluginId: 'SplashScreen', methodName: 'hide' }]);
  },
);
