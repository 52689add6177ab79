import { serve } from '@hono/node-server';
import { Hono } from 'hono';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { BRANDS } from '../src/deployment/brands';
import { AppFiles } from './app-files';
import { bank } from './bank';
import { addControl, Control } from './control';
import { hostingPage } from './hosting-page';
import { addLoyaltyApi } from './loyalty-api';
import { addOtherServices } from './other-services';
import { addSocialPages } from './social-pages';
import { originOf, Stand, type Env } from './stand';
import { widgetPage } from './widget-page';

/** The widget service gives out the same styles as the app, for what stands outside the page's own. */
const WIDGET_STYLES = '/widget-js/assets/styles/widgetBundle.css';

export interface Platform {
  /** the address to open, such as "http://localhost:4310" */
  origin: string;
  /** the bank's pages, on an origin of their own as in real life */
  bankOrigin: string;
  close(): Promise<void>;
}

export interface PlatformOptions {
  /** the built app */
  appFolder: string;
  /** any free port when absent */
  port?: number;
  /** lets tests steer the server at /control */
  control?: boolean;
  /** hears what a guest would get by SMS */
  tell?: (line: string) => void;
}

export async function startPlatform(options: PlatformOptions): Promise<Platform> {
  const stand = new Stand(options.control ? new Control() : undefined, options.tell ?? (() => undefined));
  const bankServer = await listen(bank(stand), 0);
  stand.bankOrigin = address(bankServer);
  const server = await listen(platform(stand, options.appFolder), options.port ?? 0);
  return {
    origin: address(server),
    bankOrigin: stand.bankOrigin,
    close: async () => void (await Promise.all([closed(server), closed(bankServer)])),
  };
}

function platform(stand: Stand, appFolder: string): Hono<Env> {
  const app = new Hono<Env>();
  const files = new AppFiles(appFolder);
  app.onError((error, c) => {
    // No such file, or a folder.
    if ('code' in error && /ENOENT|EISDIR/.test(String(error.code))) return c.notFound();
    console.error(error);
    return c.text(String(error), 500);
  });
  if (stand.control) {
    addControl(app, stand, stand.control);
    app.get('/control/widget-page', (c) => c.html(widgetPage(originOf(c))));
  }
  addSocialPages(app, stand);
  addLoyaltyApi(app, stand);
  addOtherServices(app, stand);
  app.get('/', async (c) => {
    const brand = c.req.query('brand');
    const organization = Object.entries(BRANDS).find(([key]) => key === brand)?.[1];
    if (brand && !organization) return c.text(`The brands are: ${Object.keys(BRANDS).join(', ')}`, 404);
    const surroundings = { ...stand.control?.surroundings, ...(organization && { organization }) };
    return c.html(await hostingPage(appFolder, originOf(c), surroundings));
  });
  app.get('/bundle/widgetBundle/style/widgetCss', (c) => files.send(c, WIDGET_STYLES));
  app.get('/*', (c) => files.send(c));
  return app;
}

function listen(app: Hono<Env>, port: number): Promise<Server> {
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: app.fetch, hostname: '127.0.0.1', port }, () => resolve(server as Server));
    server.once('error', reject);
  });
}

function address(server: Server): string {
  return `http://localhost:${(server.address() as AddressInfo).port}`;
}

function closed(server: Server): Promise<void> {
  server.closeAllConnections();
  return new Promise((done) => server.close(() => done()));
}
