// A brand's values (`brand.example.json`): checked, and turned into the hosting page and the phone app's settings.
import { readFileSync } from 'node:fs';

const GUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;
const HOST = /^[a-z\d-]+(\.[a-z\d-]+)+(:\d+)?$/i;
const HOSTS = [
  'proxy',
  'api',
  'events',
  'widgets',
  'images',
  'brandAssets',
  'manualAssets',
  'uploadAssets',
  'taxi',
];
/** Only a brand that tries its changes on a second platform has them. */
const STAGE_HOSTS = ['stageProxy', 'stageApi', 'stageEvents'];
/** What a brand's file may say. */
const KNOWN = {
  '': ['title', 'appId', 'appVersion', 'organizations', 'hosts', 'keys', 'globals', 'deployment'],
  organizations: ['id', 'name', 'countryCode'],
  hosts: [...HOSTS, ...STAGE_HOSTS],
  keys: ['map', 'mapSuggest', 'taxi'],
  deployment: entriesOf('src/deployment/deployment.ts', 'widget-js/deployment.ts'),
};
/** The globals that the app reads. A brand's own scripts may read others. */
const GLOBALS = { globals: entriesOf('src/app/core/platform/global-window.ts') };
const EXAMPLE = JSON.parse(readFileSync(new URL('../../brand.example.json', import.meta.url), 'utf8'));
const DEMO_CAFE = [EXAMPLE.title, EXAMPLE.appId, EXAMPLE.organizations[0].id];
/** The README names it too. */
const OLDEST_WEB_VIEW = 111;
/** The stand-in platform writes its own globals after this mark, so a brand's build can be tried against it. */
const PLACE = '<!-- environment -->';

/** All that is missing or wrong, a sentence each. */
export function faultsOf(brand) {
  const faults = [];
  const need = (name, value, form, example) => {
    if (value === undefined || value === null || value === '')
      faults.push(`"${name}" is missing: ${example}`);
    else if (typeof value !== 'string' || !form.test(value))
      faults.push(`"${name}" is ${JSON.stringify(value)}, but must be ${example}`);
    else if (isOfExample(value)) faults.push(`"${name}" is still an example: ${JSON.stringify(value)}`);
  };
  need('title', brand?.title, /\S/, "the app's name");
  need('appId', brand?.appId, /^[a-z]\w*(\.[a-z]\w*)+$/i, 'an id such as "ru.cafe.app"');
  need('appVersion', brand?.appVersion, /^\d+\.\d+\.\d+$/, 'a version such as "77.1.20"');
  const organizations = Array.isArray(brand?.organizations) ? brand.organizations : [];
  if (!organizations.length)
    faults.push('"organizations" is missing: a list with one entry for each country');
  organizations.forEach((organization, at) => {
    need(`organizations[${at}].id`, organization?.id, GUID, "the organisation's id on the platform");
    need(`organizations[${at}].name`, organization?.name, /\S/, "the country's name");
    need(`organizations[${at}].countryCode`, organization?.countryCode, /^[A-Z]{2}$/, 'a code such as "RU"');
  });
  for (const name of HOSTS)
    need(`hosts.${name}`, brand?.hosts?.[name], HOST, 'a host name without "https://"');
  for (const name of STAGE_HOSTS.filter((host) => brand?.hosts?.[host]))
    need(`hosts.${name}`, brand.hosts[name], HOST, 'a host name without "https://", or left out');
  // By this word in its name the app knows which API stands behind a proxy.
  const { proxy, stageProxy, stageApi } = brand?.hosts ?? {};
  if (stageProxy) need('hosts.stageProxy', stageProxy, /stage/, 'a host name that contains "stage"');
  if (/stage/.test(`${proxy} ${stageProxy}`))
    need('hosts.stageApi', stageApi, HOST, 'the API behind a proxy with "stage" in its name');
  for (const name of ['map', 'mapSuggest'])
    need(`keys.${name}`, brand?.keys?.[name], GUID, 'a key of the map service');
  need('keys.taxi', brand?.keys?.taxi, /^\d+$/, "the app's number at the taxi service, in quotes");
  const { WEB_MO, VK_ID_CLIENT_SECRET } = brand?.globals ?? {};
  // To the app each text means yes, "false" too.
  if (![undefined, true, false].includes(WEB_MO))
    faults.push(
      `"globals.WEB_MO" is ${JSON.stringify(WEB_MO)}, but must be true, without quotes, or left out`,
    );
  if (isPublicPage(brand) && VK_ID_CLIENT_SECRET)
    faults.push('"globals.VK_ID_CLIENT_SECRET" is for phones only: a public page would show it to everybody');
  return [...faults, ...strangersOf(brand, KNOWN)];
}

/** What may be wrong, and may be meant: a sentence each. */
export const warningsOf = (brand) => strangersOf(brand, GLOBALS);

/** By this global the app refuses what a link to the page could change: the server, or whose session it is. */
export const isPublicPage = (brand) => brand?.globals?.WEB_MO === true;

const isOfExample = (value) =>
  DEMO_CAFE.includes(value) || /\.example(:\d+)?$/i.test(value) || /^[0-]+$/.test(value);

/** A mistyped name would else ship the app's own default without a word. */
function strangersOf(brand, names) {
  const parts = Object.entries(names).flatMap(([part, known]) =>
    [part ? brand?.[part] : brand].flat().map((record) => ({ part, known, record })),
  );
  return parts.flatMap(({ part, known, record }) =>
    Object.keys(record ?? {})
      .filter((name) => !known.includes(name))
      .map((name) => `"${part && `${part}.`}${name}" is not known: expected ${known.join(', ')}`),
  );
}

/** The names in settings records, each on a line of its interface. */
function entriesOf(...files) {
  const sources = files.map((file) => readFileSync(new URL(`../../${file}`, import.meta.url), 'utf8'));
  return [
    ...new Set(
      [...sources.join().matchAll(/^ {2}(\w+)\??: (?:string|boolean|unknown);$/gm)].map(([, name]) => name),
    ),
  ];
}

/** The built page with the brand's title and globals. */
export function hostingPage(page, brand) {
  // A text that closes the script element early would end the page's script.
  const globals = JSON.stringify(globalsOf(brand)).replaceAll('<', '\\u003c');
  // The first pictures are asked for long after the first script: by then their host is connected.
  const pictures = `<link rel="preconnect" href="https://${brand.hosts.images}" />`;
  const title = brand.title.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return page
    .replace(/<title>.*?<\/title>/, () => `<title>${title}</title>`)
    .replace(PLACE, () => `${pictures}<script>Object.assign(window, ${globals});</script>${PLACE}`);
}

export function capacitorSettings({ appId, title }, webDir) {
  return {
    appId,
    appName: title,
    webDir,
    // An older web view, or one that could not load the app, shows this page.
    android: { minWebViewVersion: OLDEST_WEB_VIEW },
    server: { errorPath: 'not-started.html' },
    plugins: { SplashScreen: { launchAutoHide: false } }, // the app lifts it when its first page is there
  };
}

function globalsOf({ organizations, appVersion, hosts, keys, globals, deployment }) {
  return {
    ORGANIZATION_ID: organizations[0].id,
    ORGANIZATIONS: JSON.stringify(organizations),
    APP_VERSION: appVersion,
    ...globals,
    DEPLOYMENT: {
      proxyHost: hosts.proxy,
      apiHost: hosts.api,
      stageProxyHost: hosts.stageProxy ?? '',
      stageApiHost: hosts.stageApi ?? '',
      stageEventsHost: hosts.stageEvents ?? '',
      publicApiUrl: `https://${hosts.api}/api/public`,
      kvrApiUrl: `https://${hosts.api}/api/`,
      eventsUrl: `https://${hosts.events}/events-processor`,
      widgetHostUrl: `https://${hosts.widgets}`,
      imageProxyUrl: `https://${hosts.images}`,
      brandAssetsUrl: `https://${hosts.brandAssets}`,
      manualAssetsUrl: `https://${hosts.manualAssets}`,
      uploadAssetsUrl: `https://${hosts.uploadAssets}`,
      mapScriptUrl: `https://api-maps.yandex.ru/2.1/?lang=ru_RU&apikey=${keys.map}&suggest_apikey=${keys.mapSuggest}`,
      taxiRouteUrl: `https://${hosts.taxi}/route`,
      taxiTrackingId: keys.taxi,
      ...deployment,
    },
  };
}
