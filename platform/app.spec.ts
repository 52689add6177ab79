import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { startPlatform, type Platform } from './app';
import type { Rule } from './control';
import { DEMO_PHONE } from './guests';

type Reply = Record<string, unknown>;
let platform: Platform;

beforeAll(async () => {
  platform = await startPlatform({ appFolder: 'dist/app/browser', control: true });
});
afterAll(() => platform.close());
beforeEach(() => post('control/reset', {}));

async function post(path: string, body: object, token = 'phone-1'): Promise<Reply> {
  const headers = { Authorization: token, 'Content-Type': 'application/json' };
  const reply = await fetch(`${platform.origin}/${path}`, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  });
  return (await reply.json()) as Reply;
}
const api = (endpoint: string, body: object = {}, token?: string) => post(`api/${endpoint}`, body, token);
const rule = (what: Rule) => post('control/rules', what);

async function logIn(phone = DEMO_PHONE, token?: string): Promise<object> {
  const { data } = await api('send-login-confirmation-code', { type: 'phone', phone }, token);
  const { codeId } = data as { codeId: string };
  const body = { codeId, code: '0000', type: 'phone', phone };
  const reply = await api('login', body, token);
  return reply['registration_required'] ? api('registration', { ...body, name: 'Марат' }, token) : reply;
}

const balanceOf = async (token?: string) =>
  ((await api('main-page', {}, token))['card'] as Reply)['balance_total'];
const CART = {
  items: [{ id: 'cappuccino', count: 2 }],
  writeOffType: 'fix',
  promocodeText: '',
  physical_sale_point_id: 'pushkina',
};

it('takes an order: bonuses spent and earned, a number, a place in the history, a stamp for each cup', async () => {
  await logIn();
  expect(await balanceOf()).toBe(1240);
  const order = await api('shop-place-order', {
    ...CART,
    write_off_bonus: 100,
    payment_type: '100',
    date: null,
  });
  expect(order).toMatchObject({ success: true, payment_amount: 480, write_off_bonus: 100 });
  expect(await balanceOf()).toBe(1240 - 100 + Math.round(480 * 0.07));
  const { list } = (await api('order-list')) as { list: Reply[] };
  expect(list[0]).toMatchObject({ id: order['order_id'], order_code: order['order_code'], status: 1 });
  // Three stamps and two cups fill the card of five: the next cappuccino is a present.
  const gifts = ((await api('gift-list')) as { list: Reply[] }).list.map(({ id }) => id);
  expect(gifts).toContain('cappuccino');
});

it('takes no order without its sale point or address, nor for a café that does not cook it', async () => {
  await logIn();
  const order = { ...CART, write_off_bonus: 0, payment_type: '100', date: null };
  const refusal = async (place: object) =>
    (await api('shop-place-order', { ...order, ...place }))['error_description'];
  expect(await refusal({ physical_sale_point_id: null })).toBe('Выберите, где заберёте заказ');
  expect(await refusal({ brand_id: 'pantry' })).toBe('Это кафе не готовит такие заказы');
  await api('set-state', { items: { city_id: 'samara' } });
  expect(await refusal({})).toBe('Это кафе не готовит такие заказы');
  await api('set-state', { items: { type: 'delivery' } });
  expect(await refusal({})).toBe('Укажите адрес доставки');
  await api('set-state', { items: { address_id: 'address-home' } });
  expect(await refusal({})).toBe('Это кафе не привозит сюда такие заказы');
  expect(await refusal({ physical_sale_point_id: 'baumana', brand_id: 'sdobrina' })).toBeUndefined();
});

it('places an order that is paid online only when the bank has taken the money', async () => {
  await logIn();
  const order = await api('shop-place-order', {
    ...CART,
    write_off_bonus: 0,
    payment_type: '200',
    date: null,
  });
  const status = async () =>
    (await api('acquiring-payment-status', { payment_id: order['payment_id'] }))['status'];
  const isPlaced = async () =>
    ((await api('order-list')) as { list: Reply[] }).list.some(({ id }) => id === order['order_id']);
  const payAtBank = (result: string) =>
    fetch(order['payment_url'] as string, {
      method: 'POST',
      body: new URLSearchParams({ result, number: '2200' }),
    });

  expect([await status(), await isPlaced()]).toEqual([1, false]);
  await payAtBank('refuse');
  expect([await status(), await isPlaced()]).toEqual([4, false]);
  await payAtBank('pay');
  expect([await status(), await isPlaced()]).toEqual([2, true]);
});

it('registers a stranger with a welcome present and keeps two phones apart', async () => {
  await logIn();
  expect(await logIn('79120000000', 'phone-2')).toMatchObject({ success: true, bonus_amount: 200 });
  expect(await balanceOf('phone-2')).toBe(200);
  expect(await balanceOf()).toBe(1240);
});

it('keeps a table until its bill is paid', async () => {
  await logIn();
  await api('register-table', { code_qr: 'https://sdobrina.example/table/7' });
  const order = await api('shop-place-order', {
    ...CART,
    write_off_bonus: 0,
    payment_type: '200',
    date: null,
  });
  expect(order).not.toHaveProperty('continue_payment');
  expect(await api('close-table', { code_qr: 'https://sdobrina.example/table/7' })).toMatchObject({
    success: false,
    error_description: 'Невозможно закрыть стол',
  });
  await api('call-waiter', { type: 3 });
  expect(await api('get-table-status')).toMatchObject({ open: false });
});

it('answers as a test has told it, so many times, and then as ever', async () => {
  await rule({ endpoint: 'main-page', patch: { country_code: 'KZ' } });
  await rule({ endpoint: 'main-page', reply: { success: false }, times: 1 });
  expect(await api('main-page')).toEqual({ success: false });
  expect(await api('main-page')).toMatchObject({ success: true, country_code: 'KZ' });
  await rule({ endpoint: 'main-page', drop: true });
  await expect(api('main-page')).rejects.toThrow();
  await post('control/reset', {});
  expect(await api('main-page')).toMatchObject({ country_code: 'RU' });
});
