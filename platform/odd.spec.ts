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

/** Delivery zones are long, and only the map of an address needs them. Nobody reads the counts. */
const UNREAD = ['delivery_zone', 'delivery_zones', 'payment_type_count'];
/** The lines of an old order are shown as they come, and a list of orders tells more than anybody reads. */
const LINES = ['price', 'quantity', 'amount', 'count', 'modifiers'];
const ORDERS = [...LINES, 'items', 'discount', 'order_type', 'write_off_bonus'];

/** An empty list may be told as a missing one. */
const whatCounts = (reply: unknown, leftOut: string[] = []): unknown =>
  JSON.parse(JSON.stringify(reply), (name, value: unknown) =>
    leftOut.includes(name) || (Array.isArray(value) && !value.length) ? undefined : value,
  );

const CUPS = { id: 'cappuccino', count: 2, modifiers: { single: {}, groups: { 'milk-oat': 1 } } };
const CART = { items: [CUPS, { id: 'morning-set', count: 1 }], writeOffType: 'fix', promocodeText: '' };

it.each<[endpoint: string, body?: object, leftOut?: string[]]>([
  ['app-start', {}, UNREAD],
  ['main-menu'],
  ['main-page'],
  ['get-state'],
  ['get-login-settings'],
  ['send-login-confirmation-code', { type: 'phone', phone: DEMO_PHONE }],
  ['buyer-info'],
  ['buyer-update', { name: 'Арина' }],
  ['transaction-package-list'],
  ['order-code-generate'],
  ['acquiring-client-buyer-card-list'],
  ['shop-shipping-address-list'],
  ['iiko-city-list'],
  ['iiko-street-list', { name: '' }],
  ['city-list'],
  ['sale-point-list'],
  ['self-sale-point-list'],
  ['sale-point-info', { sale_point_id: 'pushkina' }, UNREAD],
  ['get-nearest-sale-point', { address_id: 'address-home' }, UNREAD],
  ['shop-root-category-list-page'],
  ['shop-product-list-page', { category_id: 'coffee' }],
  ['shop-product-search-list-page', { product_name: 'утро' }],
  ['product-list-no-auth-hierarchical'],
  ['related-products-recommendation', { products_ids: ['cappuccino'] }],
  ['shop-calc-cart', CART],
  [
    'shop-place-order',
    { ...CART, write_off_bonus: 100, payment_type: '100', physical_sale_point_id: 'pushkina' },
  ],
  ['delivery-intervals'],
  ['gift-list'],
  ['order-list', {}, ORDERS],
  ['purchase-list', {}, LINES],
  ['register-table', { code_qr: 'table-7' }, UNREAD],
  ['get-table-status'],
  ['content-category', { id: 'promotions' }],
  ['content-item', { id: 'place-pushkina' }],
  ['recipes-list'],
  ['signup-page'],
  ['get-brand-rating-list'],
  ['push-notification-list'],
  ['unread-messages'],
  ['max-bonus-for-present', { phone: '79000000001' }],
  ['present-bonus', { awarded_phone: '79000000001', bonus_amount: 10 }],
  ['referral-info', { phone: '79000000001' }],
  ['referral-code-invite'],
  ['social-list'],
  ['social-earn-bonus-list'],
  ['social-earn-bonus-item', { social_id: 'vk' }],
])('the app reads an oddly written answer of %s like a plain one', async (endpoint, body, leftOut) => {
  const reply = await api(endpoint, body);
  expect(reply).toMatchObject({ success: true });
  const read = (sent: unknown) => whatCounts(readers[endpoint](sent), leftOut);
  expect(read(writtenOddly(reply))).toEqual(read(reply));
});
