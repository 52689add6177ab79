import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { DEMO_BRAND } from '../src/deployment/brands';
import { DEPLOYMENT, type Deployment } from '../src/deployment/deployment';
import type { WidgetDeployment } from '../widget-js/deployment';
import { organizationsAbroad } from './brand/settings';
import type { Surroundings } from './control';

const PLACE = '<!-- environment -->';

/** What the widget script needs to know of this server. */
export function widgetDeployment(origin: string) {
  // The picture proxy is another host, as in real life: a browser opens six connections to each,
  // and scripts and calls must not stand in line behind pictures.
  const imageProxyUrl = `${origin.replace('//localhost', '//127.0.0.1')}/images`;
  return {
    widgetHostUrl: origin,
    kvrApiUrl: `${origin}/api/`,
    imageProxyUrl,
  } satisfies Partial<WidgetDeployment>;
}

/** The built page, told that every service it uses is this server. */
export async function hostingPage(
  appFolder: string,
  origin: string,
  { organization, globals }: Surroundings = {},
): Promise<string> {
  const page = await readFile(join(appFolder, 'index.html'), 'utf8');
  const api = `${origin}/api/`;
  const widgets = widgetDeployment(origin);
  const deployment: Partial<Deployment & WidgetDeployment> = {
    ...widgets,
    eventsUrl: `${origin}/events-processor`,
    publicApiUrl: `${origin}/public`,
    brandAssetsUrl: `${origin}/stores/brand`,
    manualAssetsUrl: `${origin}/stores/manual`,
    uploadAssetsUrl: `${origin}/stores/upload`,
    mapScriptUrl: `${origin}/scripts/map.js`,
    captchaScriptUrl: `${origin}/scripts/captcha.js`,
  };
  const organizationId = organization ?? DEMO_BRAND;
  const values = {
    API_URL: api,
    DEFAULT_API_URL: api,
    LIVERELOAD: true, // a pretended phone, too, calls this server and not the build's own
    DEPLOYMENT: deployment,
    APP_VERSION: DEPLOYMENT.appVersion,
    ORGANIZATION_ID: organizationId,
    ORGANIZATIONS: JSON.stringify([
      { id: organizationId, name: 'Россия', countryCode: 'RU' },
      ...organizationsAbroad,
    ]),
    ...globals,
  };
  // A text that closes the script element early would end the page's script.
  const json = JSON.stringify(values).replaceAll('<', '\\u003c');
  const pictures = `<link rel="preconnect" href="${widgets.imageProxyUrl}" />`;
  return page.replace(PLACE, () => `${pictures}<script>Object.assign(window, ${json});</script>`);
}
