import { serve, type HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono, type Context } from 'hono';
import { compress } from 'hono/compress';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { basename } from 'node:path';
import { bank } from './bank';
import { Control, laidOver, type Rule, type Surroundings } from './control';
import { Refusal, type Call, type Endpoint } from './endpoint';
import { endpoints } from './endpoints';
import { events } from './events';
import { hostingPage } from './hosting-page';
import { Memory } from './memory';
import { scaledPicture, sourcePicture } from './pictures';

export interface Platform {
  /** the address to open, such as "http://localhost:4310" */
  origin: string;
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
}

type Env = { Bindings: HttpBindings };

export async function startPlatform(options: PlatformOptions): Promise<Platform> {
  const control = new Control();
  const now = () => new Date(control.surroundings.now ?? Date.now());
  const stand = { control, memory: new Memory(now), bankOrigin: '' };
  const bankServer = await listen(bank(stand), 0);
  stand.bankOrigin = address(bankServer);
  const server = await listen(platform(stand, options, now), options.port ?? 0);
  return {
    origin: address(server),
    bankOrigin: stand.bankOrigin,
    close: async () => void (await Promise.all([closed(server), closed(bankServer)])),
  };
}

interface Stand {
  control: Control;
  memory: Memory;
  bankOrigin: string;
}

function platform(
  stand: Stand,
  { appFolder, control: steerable }: PlatformOptions,
  now: () => Date,
): Hono<Env> {
  const { control } = stand;
  const app = new Hono<Env>();
  app.use(compress());
  if (steerable) {
    app.post('/control/rules', async (c) => {
      control.addRule(await c.req.json<Rule>());
      return c.json(true);
    });
    app.post('/control/surroundings', async (c) => {
      Object.assign(control.surroundings, await c.req.json<Surroundings>());
      return c.json(true);
    });
    app.get('/control/calls', (c) => c.json(control.calls));
    app.post('/control/reset', (c) => {
      control.reset();
      stand.memory = new Memory(now);
      return c.json(true);
    });
  }

  app.all('/api/:endpoint', async (c) => {
    const name = c.req.param('endpoint');
    const body = await readBody(c);
    return steered(c, control, name, body, async () => {
      const token = c.req.header('Authorization') ?? '';
      const { memory, bankOrigin } = stand;
      return answer(endpoints[name], name, {
        body,
        memory,
        token,
        device: memory.device(token),
        origin: originOf(c),
        bankOrigin,
      });
    });
  });
  app.post('/events-processor', async (c) => {
    const body = await readBody(c);
    return steered(c, control, 'events-processor', body, () => events(body));
  });
  app.get('/pictures/:file', async (c) => {
    return picture(c, 'image/svg+xml', await sourcePicture(c.req.param('file')));
  });
  app.get('/uploads/:id', (c) => {
    const upload = stand.memory.uploads.get(c.req.param('id'));
    return upload ? picture(c, upload.type, upload.data) : c.notFound();
  });
  app.get('/images/:size/*', async (c) => {
    const upload = stand.memory.uploads.get(basename(c.req.path));
    const { type, data } = upload ?? (await scaledPicture(c.req.param('size'), c.req.path));
    return picture(c, type, data);
  });

  const page = async (c: Context<Env>) =>
    c.html(await hostingPage(appFolder, originOf(c), control.surroundings));
  app.get('/', page).get('/index.html', page);
  app.use('/*', serveStatic({ root: appFolder }));
  app.onError((error, c) => {
    if ('code' in error && error.code === 'ENOENT') return c.notFound();
    console.error(error);
    return c.text(String(error), 500);
  });
  return app;
}

/** Writes the call down and lets a test's rule stand in for the answer, or come before or over it. */
async function steered(
  c: Context<Env>,
  control: Control,
  endpoint: string,
  body: unknown,
  normal: () => unknown,
): Promise<Response> {
  control.calls.push({ endpoint, method: c.req.method, headers: c.req.header(), body });
  const rule = control.take(endpoint);
  if (rule?.delay) await new Promise((done) => setTimeout(done, rule.delay));
  if (rule?.drop) {
    c.env.outgoing.destroy();
    return new Response(null);
  }
  const reply = rule?.reply ?? (await normal());
  return c.json(rule?.patch ? laidOver(reply, rule.patch) : reply, (rule?.status ?? 200) as 200);
}

async function answer(endpoint: Endpoint | undefined, name: string, call: Call): Promise<object> {
  if (!endpoint) return { success: false, error_description: `Нет такого вызова: ${name}` };
  try {
    // Each endpoint names the body it expects; the app is trusted to send it.
    return { success: true, ...(await endpoint(call as never)) };
  } catch (error) {
    if (error instanceof Refusal) return { success: false, error_description: error.message };
    throw error;
  }
}

async function readBody(c: Context): Promise<Record<string, unknown>> {
  if (c.req.header('Content-Type')?.startsWith('multipart/')) return c.req.parseBody();
  const text = await c.req.text();
  return text ? (JSON.parse(text) as Record<string, unknown>) : c.req.query();
}

function picture(c: Context, type: string, data: Buffer): Response {
  return c.body(new Uint8Array(data), 200, { 'Content-Type': type, 'Cache-Control': 'max-age=3600' });
}

function originOf(c: Context): string {
  return new URL(c.req.url).origin;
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
