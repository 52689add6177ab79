import type { Context } from 'hono';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.png': 'image/png',
  '.webp': 'image/webp',
};
/** The build gives such a file a new name when it changes. */
const HASHED = /(-[A-Z0-9]{8}\.\w+|(main|chunk)-[\w-]{8}\.js)$/;
const zip = promisify(gzip);

/** The files of the built app, as a web server would send them. Each is packed once, since every test asks for them all. */
export class AppFiles {
  private readonly packed = new Map<string, { changed: number; data: Promise<Buffer> }>();

  constructor(private readonly folder: string) {}

  async send(c: Context, address = c.req.path): Promise<Response> {
    // Normalised as an absolute path, an address can't climb out of the folder.
    const path = join(this.folder, normalize(`/${decodeURIComponent(address)}`));
    const { mtimeMs } = await stat(path);
    let file = this.packed.get(path);
    if (file?.changed !== mtimeMs) {
      file = { changed: mtimeMs, data: readFile(path).then((data) => zip(data)) };
      this.packed.set(path, file);
    }
    return c.body(new Uint8Array(await file.data), 200, {
      'Content-Type': TYPES[extname(path)] ?? 'application/octet-stream',
      'Content-Encoding': 'gzip',
      'Cache-Control': HASHED.test(path) ? 'max-age=31536000, immutable' : 'no-cache',
    });
  }
}
