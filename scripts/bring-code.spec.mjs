import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'code-'));
const write = (name, text) => writeFileSync(join(folder, name), text);
/** How the next requests for each file end, before it comes at once: 0 is a broken line, another number the status. */
let failures;
/** Or the file comes in parts, with these pauses before each. */
const SILENT = [0, 1e9];
const SLOW = [0, 9000, 9000];
const LATE = [17_000];
const asked = [];
const page = new EventTarget();

beforeAll(async () => {
  write('main.mjs', readFileSync(new URL('./bring-code.js', import.meta.url), 'utf8'));
  write('chunk-a.mjs', 'import"./chunk-b.mjs";import{c}from"./chunk-c.mjs";export const a=c;');
  write('chunk-b.mjs', 'import"./chunk-a.mjs";');
  write('chunk-c.mjs', 'export const c=3;');
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page));
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
  await import(/* @vite-ignore */ pathToFileURL(join(folder, 'main.mjs')).href);
});
beforeEach(() => (asked.length = 0));
afterEach(() => vi.useRealTimers());
afterAll(() => rmSync(folder, { recursive: true }));

class FakeRequest {
  open(_method, url) {
    this.url = url;
  }

  abort() {
    this.isEnded = true;
  }

  async send() {
    const name = String(this.url).split('/').at(-1);
    asked.push(name);
    const manner = failures[name]?.shift() ?? [];
    if (manner === 0) return this.onerror();
    for (const pause of Array.isArray(manner) ? manner : []) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      if (this.isEnded) return;
      this.onprogress();
    }
    this.status = Array.isArray(manner) ? 200 : manner;
    this.response = { text: async () => readFileSync(this.url, 'utf8') };
    this.onload();
  }
}

it('a file of code is imported only when it and what it imports have come, each asked for twice', async () => {
  failures = { 'chunk-a.mjs': [0], 'chunk-c.mjs': [503, 0] };
  await expect(globalThis.bringCode('./chunk-a.mjs')).rejects.toThrow('cannot be fetched');
  expect(asked.sort()).toEqual(['chunk-a.mjs', 'chunk-a.mjs', 'chunk-b.mjs', 'chunk-c.mjs', 'chunk-c.mjs']);

  asked.length = 0;
  expect(await globalThis.bringCode('./chunk-a.mjs')).toMatchObject({ a: 3 });
  await globalThis.bringCode('./chunk-a.mjs');
  expect(asked).toEqual(['chunk-c.mjs']);
});

it('a file that stops coming is given up after 10 s, then after 30 s, and at once when the connection is back', async () => {
  vi.useFakeTimers();
  write('chunk-d.mjs', 'export const d=4;');
  failures = { 'chunk-d.mjs': [SILENT, SILENT, 0, SILENT, SLOW] };
  const failed = expect(globalThis.bringCode('./chunk-d.mjs')).rejects.toThrow('chunk-d.mjs does not come');
  await vi.advanceTimersByTimeAsync(9900);
  expect(asked).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(1000);
  expect(asked).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(30_000);
  await failed;

  const brought = globalThis.bringCode('./chunk-d.mjs');
  await vi.advanceTimersByTimeAsync(2000);
  page.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(19_000);
  expect(await brought).toMatchObject({ d: 4 });
  expect(asked).toHaveLength(5);
});

it('a file that is slow to come is waited for while others come, and by its second request', async () => {
  vi.useFakeTimers();
  write('chunk-e.mjs', 'export const e=5;');
  write('chunk-f.mjs', 'export const f=6;');
  write('chunk-g.mjs', 'export const g=7;');
  failures = { 'chunk-e.mjs': [SLOW], 'chunk-f.mjs': [LATE], 'chunk-g.mjs': [LATE, LATE] };
  const together = Promise.all([
    globalThis.bringCode('./chunk-e.mjs'),
    globalThis.bringCode('./chunk-f.mjs'),
  ]);
  await vi.advanceTimersByTimeAsync(19_000);
  expect(await together).toMatchObject([{ e: 5 }, { f: 6 }]);
  expect(asked).toEqual(['chunk-e.mjs', 'chunk-f.mjs']);

  const alone = globalThis.bringCode('./chunk-g.mjs');
  await vi.advanceTimersByTimeAsync(28_000);
  expect(await alone).toMatchObject({ g: 7 });
});
