import { createHash } from 'node:crypto';
import { mkdir, readdir, readFile, rename, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';

/** The little that we use of the drawing library. */
interface Drawing {
  metadata(): Promise<{ width?: number; height?: number }>;
  resize(width: number | null, height: number | null, options: { fit: 'inside' | 'cover' }): Drawing;
  webp(options: { quality: number }): Drawing;
  toBuffer(): Promise<Buffer>;
}
type Draw = (picture: Buffer, options?: { density: number }) => Drawing;

export interface Picture {
  type: 'image/webp' | 'image/svg+xml';
  data: Buffer;
}

const SOURCES = join(__dirname, 'brand', 'pictures');
const CACHE = join('.cache', 'pictures');
/** The side of the largest square that a phone asks for. A wide picture gets as many dots, and so fills a dense screen. */
const MASTER_SIDE = 800;
const SVG_DENSITY = 72;
/** "400x300", "400x300,fit", "400x0.jpg" */
const SIZE = /^(\d+)x(\d+)(,fit)?(?:\.\w+)?$/;

// Loaded by name: where the library has no binary for the machine, the browser draws the pictures itself.
const library: string = 'sharp';
const draw = import(library).then(
  (module: { default: Draw }) => module.default,
  () => undefined,
);
const pictures = new Map<string, Promise<Buffer>>();
/** The ends of two queues. */
const lastDrawings: (Promise<Buffer> | undefined)[] = [undefined, undefined];

export function sourcePicture(address: string): Promise<Buffer> {
  return readFile(join(SOURCES, basename(address)));
}

/** The picture at the size that its address asks for: filling it, or whole inside it. */
export async function scaledPicture(size: string, address: string): Promise<Picture> {
  const svg = await sourcePicture(address);
  const [, width, height, fit] = SIZE.exec(size) ?? [];
  const drawn = await draw;
  if (!width || !drawn) return { type: 'image/svg+xml', data: svg };
  const data = await kept(size, svg, async () =>
    drawn(await master(svg, drawn))
      .resize(Number(width) || null, Number(height) || null, { fit: fit ? 'inside' : 'cover' })
      .webp({ quality: 84 })
      .toBuffer(),
  );
  return { type: 'image/webp', data };
}

/** Draws everything before somebody asks for it, one by one, so that whoever asks meanwhile is not held up. */
export async function drawAhead(): Promise<void> {
  const drawn = await draw;
  if (!drawn) return;
  for (const file of await readdir(SOURCES)) await master(await sourcePicture(file), drawn);
}

/** Drawing an SVG takes up to two seconds, so each is drawn once, large. */
function master(svg: Buffer, drawn: Draw): Promise<Buffer> {
  return kept('master', svg, async () => {
    const { width = MASTER_SIDE, height = width } = await drawn(svg).metadata();
    const density = (SVG_DENSITY * MASTER_SIDE) / Math.sqrt(width * height);
    return inTurn(() => drawn(svg, { density }).webp({ quality: 92 }).toBuffer());
  });
}

/** Node reads files on the four threads that also draw: with all of them taken, the app's scripts would not come. */
function inTurn(drawing: () => Promise<Buffer>): Promise<Buffer> {
  const drawn = Promise.allSettled([lastDrawings.shift()]).then(drawing);
  lastDrawings.push(drawn);
  return drawn;
}

/** Takes a picture from the cache folder, or makes it and puts it there. */
function kept(use: string, svg: Buffer, make: () => Promise<Buffer>): Promise<Buffer> {
  const file = join(CACHE, `${createHash('sha1').update(use).update(svg).digest('hex')}.webp`);
  const known = pictures.get(file);
  if (known) return known;
  const picture = readFile(file).catch(async () => {
    const made = await make();
    await mkdir(CACHE, { recursive: true });
    // Another server may look for it at this moment: it finds the whole file or none.
    const unfinished = `${file}.${process.pid}`;
    await writeFile(unfinished, made);
    await rename(unfinished, file);
    return made;
  });
  pictures.set(file, picture);
  picture.catch(() => pictures.delete(file));
  return picture;
}
