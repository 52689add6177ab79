import { readFileSync } from 'node:fs';
import { JSDOM } from 'jsdom';
import { expect, it } from 'vitest';
import { capacitorSettings, faultsOf, hostingPage, warningsOf } from './brand.mjs';

const example = JSON.parse(readFileSync('brand.example.json', 'utf8'));
const guid = '7c0e8a52-91f4-4e0b-8a4c-2f6f1f0c9d13';
/** The example with every value filled in. */
const brand = {
  ...example,
  title: 'Кофейня',
  appId: 'ru.cafe.app',
  organizations: [{ ...example.organizations[0], id: guid }],
  hosts: Object.fromEntries(Object.keys(example.hosts).map((name) => [name, `${name}.cafe.ru`])),
  keys: { map: guid, mapSuggest: guid, taxi: '1234567890123456789' },
};

it.each([
  ['nothing of a file that is filled in', {}, []],
  ['a missing title', { title: '' }, [/"title" is missing/]],
  ['no organisation', { organizations: [] }, [/"organizations" is missing/]],
  [
    'every fault at once',
    {
      appId: 'cafe',
      hosts: { ...brand.hosts, api: 'https://api.cafe.ru' },
      keys: { ...brand.keys, taxi: 'cafe-7' },
    },
    [
      /"appId" is "cafe", but must be/,
      /"hosts.api" .* without "https:\/\/"/,
      /"keys.taxi" .* number at the taxi/,
    ],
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
    { hosts: { ...brand.hosts, stageProxy: 'test.cafe.ru', stageApi: 'stage-api.cafe.ru' } },
    [/"hosts.stageProxy" .* contains "stage"/],
  ],
  [
    'a proxy whose calls would fall back on nothing',
    { hosts: { ...brand.hosts, proxy: 'backstage.cafe.ru' } },
    [/"hosts.stageApi" is missing/],
  ],
  [
    'a public page that is none, or a phone app that would be a page',
    { globals: { WEB_MO: 'false' } },
    [/"globals.WEB_MO" is "false", but must be true/],
  ],
  [
    'a secret that a public page would show',
    { globals: { WEB_MO: true, VK_ID_CLIENT_SECRET: 's' } },
    [/"globals.VK_ID_CLIENT_SECRET" is for phones only/],
  ],
])('the check of a brand names %s', (_case, change, faults) => {
  expect(faultsOf({ ...brand, ...change })).toEqual(faults.map((fault) => expect.stringMatching(fault)));
});

it('the check of a brand names each value that was never filled in', () => {
  const { hosts, keys } = example;
  const named = ['title', 'appId', 'organizations[0].id'].concat(
    Object.keys(hosts).map((name) => `hosts.${name}`),
    Object.keys(keys).map((name) => `keys.${name}`),
  );
  expect(faultsOf(example)).toEqual(
    named.map((name) => expect.stringContaining(`"${name}" is still an example`)),
  );
});

it('a global that the app does not know is only warned of: it may be for a script of the brand', () => {
  const globals = { WEB_M0: true, VK_ID_CLIENT_ID: '5', WEB_MO: true };
  expect(faultsOf({ ...brand, globals })).toEqual([]);
  expect(warningsOf({ ...brand, globals })).toEqual([
    expect.stringMatching(/"globals.WEB_M0" is not known: .*\bWEB_MO\b/),
  ]);
});

it("the hosting page sets the brand's title and globals, whatever they hold", () => {
  const name = '</script><b>$&';
  const organizations = [{ ...brand.organizations[0], name }];
  const page = hostingPage(readFileSync('src/index.html', 'utf8'), {
    ...brand,
    title: name,
    organizations,
  });
  const { window } = new JSDOM(page, { runScripts: 'dangerously' });
  expect(window.document.title).toBe(name);
  expect(JSON.parse(window.ORGANIZATIONS)).toEqual(organizations);
  expect(window.DEPLOYMENT).toMatchObject({ apiHost: brand.hosts.api, stageApiHost: '' });
});

it.each(['android', 'ios'])(
  'on %s the page in place of an app that cannot start lifts the splash screen',
  (os) => {
    const told = [];
    const bridge = { postMessage: (message) => told.push(os === 'android' ? JSON.parse(message) : message) };
    const { server } = capacitorSettings(brand, 'dist');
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
