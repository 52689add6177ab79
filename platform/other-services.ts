import type { Context, Hono } from 'hono';
import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { storedFile } from './asset-stores';
import { serverTexts } from './brand/content';
import { styleRecord } from './brand/settings';
import { pictures } from './endpoint';
import { addJournalMedia } from './journal-media';
import { scaledPicture, sourcePicture } from './pictures';
import { originOf, reply, type Env, type Stand } from './stand';
import { widget } from './widgets';

/** The services beside the platform: events, texts and styles, widgets, pictures, and the scripts of map and captcha. */
export function addOtherServices(app: Hono<Env>, stand: Stand): void {
  app.post('/events-processor', (c) =>
    reply(c, stand, 'events-processor', () => ({
      visitor_id: 'demo-visitor',
      session_key: 'demo-session',
      actions: [],
    })),
  );

  app.get('/public/style', (c) =>
    reply(c, stand, 'style', () => ({ data: { value: styleRecord(pictures(originOf(c))) } })),
  );
  app.get('/public/lang', (c) => reply(c, stand, 'lang', () => ({ data: { data: nested(serverTexts) } })));

  app.post('/widgets/register', (c) =>
    reply(c, stand, 'widgets', () => ({ widgetShowId: `show-${stand.memory.nextNumber()}` })),
  );
  app.get('/widgets/:hash', (c) =>
    reply(c, stand, 'widgets', () => widget(c.req.param('hash'), pictures(originOf(c))) ?? {}),
  );

  app.get('/scripts/:file', async (c) => {
    const script = await readFile(join(__dirname, 'scripts', basename(c.req.param('file'))));
    return file(c, 'text/javascript; charset=utf-8', script);
  });

  addJournalMedia(app);
  app.get('/pictures/:file', async (c) => {
    return file(c, 'image/svg+xml', await sourcePicture(c.req.param('file')));
  });
  app.get('/uploads/:id', (c) => {
    const upload = stand.memory.uploads.get(c.req.param('id'));
    return upload ? file(c, upload.type, upload.data) : c.notFound();
  });
  app.get('/stores/*', async (c) => file(c, ...(await storedFile(c.req.path))));
  app.get('/images/:size/*', async (c) => {
    if (c.req.path.includes('/stores/'))
      return file(c, ...(await storedFile(c.req.path, c.req.param('size'))));
    const upload = stand.memory.uploads.get(basename(c.req.path));
    const { type, data } = upload ?? (await scaledPicture(c.req.param('size'), c.req.path));
    return file(c, type, data);
  });
  app.get('/images', async (c) => {
    c.header('Access-Control-Allow-Origin', '*'); // without it no browser takes a picture as a mask
    return file(c, 'image/svg+xml', await sourcePicture(c.req.query('url') ?? ''));
  });
}

function file(c: Context, type: string, data: Buffer): Response {
  return c.body(new Uint8Array(data), 200, { 'Content-Type': type, 'Cache-Control': 'max-age=3600' });
}

type Texts = { [segment: string]: string | Texts };

/** This service keeps its texts in a tree, with names in camel case. */
function nested(flat: Record<string, string>): Texts {
  const tree: Texts = {};
  for (const [key, text] of Object.entries(flat)) {
    const segments = key.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase()).split('.');
    const last = segments.pop() as string;
    const branch = segments.reduce((at, segment) => (at[segment] ??= {}) as Texts, tree);
    branch[last] = text;
  }
  return tree;
}
