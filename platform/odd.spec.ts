import { afterAll, beforeAll, expect, it } from 'vitest';
import { firstReaders } from '../src/app/core/server/first-readers';
import { laterReaders } from '../src/app/core/server/later-readers';
import { startPlatform, type Platform } from './app';
import { DEMO_PHONE } from './guests';
import { writtenOddly } from './odd';

const readers = { ...firstReaders, ...laterReaders };
let platform: Platform;
beforeAll(async () => {
  platform = await startPlatform({ appFolder: 'dist/app/browser', control: true });
  const phone = { type: 'phone', phone: DEMO_PHONE };
  const { data } = (await api('send-login-confirmation-code', phone)) as { data: { codeId: string } };
  await api('login', { ...phone, codeId: data.codeId, code: '0000' });
});
afterAll(() => platform.close());

async function api(endpoint: string, body: object = {}): Promise<object> {
  const reply = await fetch(`${platform.origin}/api/${endpoint}`, {
    method: 'POST',
    headers: { Authorization: 'phone-1', 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });
  return (await reply.json()) as object;
}

/** Delivery zones are long, and who starts the app needs none. Nobody reads the counts. */
const NOT_AT_THE_START = ['delivery_zone', 'delivery_zones', 'payment_type_count'];

/** An empty list may be told as a missing one. */
const whatCounts = (reply: unknown, leftOut: string[] = []): unknown =>
  JSON.parse(JSON.stringify(reply), (name, value: unknown) =>
    leftOut.includes(name) || (Array.isArray(value) && !value.length) ? undefined : value,
  );

const CUPS = { id: 'cappuccino', count: 2, modifiers: { single: {}, groups: { 'milk-oat': 1 } } };
const CART = { items: [CUPS, { id: 'morning-set', count: 1 }], writeOffType: 'fix', promocodeText: '' };

it.each<[endpoint: string, body?: object, leftOut?: string[]]>([
  ['app-start', {}, NOT_AT_THE_START],
  ['main-menu'],
  ['main-page'],
  ['get-state'],
  ['buyer-info'],
  ['order-code-generate'],
  ['shop-calc-cart', CART],
])('the app reads an oddly written answer of %s like a plain one', async (endpoint, body, leftOut) => {
  const reply = await api(endpoint, body);
  expect(reply).toMatchObject({ success: true });
  const read = (sent: unknown) => whatCounts(readers[endpoint](sent), leftOut);
  expect(read(writtenOddly(reply))).toEqual(read(reply));
});
