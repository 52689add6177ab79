import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'code-'));
const write = (name, text) => writeFileSync(join(folder, name), text);
/** What the server answers for each file: the status of the next requests, then the file. */
let failures;
const asked = [];

beforeAll(async () => {
  write('main.mjs', readFileSync(new URL('./bring-code.js', import.meta.url), 'utf8'));
  write('chunk-a.mjs', 'import"./chunk-b.mjs";import{c}from"./chunk-c.mjs";export const a=c;');
  write('chunk-b.mjs', 'import"./chunk-a.mjs";');
  write('chunk-c.mjs', 'export const c=3;');
  vi.stubGlobal('fetch', async (url) => {
    const name = String(url).split('/').at(-1);
    asked.push(name);
    if (failures[name]?.length) {
      const status = failures[name].shift();
      if (!status) throw new TypeError('Failed to fetch');
      return new Response('', { status });
    }
    return new Response(readFileSync(new URL(url)));
  });
  await import(/* @vite-ignore */ pathToFileURL(join(folder, 'main.mjs')).href);
});
beforeEach(() => (asked.length = 0));
afterAll(() => rmSync(folder, { recursive: true }));

it('a file of code is imported only when it and what it imports have come, each asked for twice', async () => {
  failures = { 'chunk-a.mjs': [0], 'chunk-c.mjs': [503, 0] };
  await expect(globalThis.bringCode('./chunk-a.mjs')).rejects.toThrow('Failed to fetch');
  expect(asked.sort()).toEqual(['chunk-a.mjs', 'chunk-a.mjs', 'chunk-b.mjs', 'chunk-c.mjs', 'chunk-c.mjs']);

  asked.length = 0;
  expect(await globalThis.bringCode('./chunk-a.mjs')).toMatchObject({ a: 3 });
  await globalThis.bringCode('./chunk-a.mjs');
  expect(asked).toEqual(['chunk-c.mjs']);
});
