import type { Page } from '@playwright/test';
import { isDeepStrictEqual } from 'node:util';
import { DEMO_PHONE } from '../platform/guests';
import { endpointCases } from '../src/testing/endpoint-cases';
import { logIn, openApp } from './buyer';
import { expect, test } from './fixtures';

// The app with its services at hand: `ng build --configuration order-walk`.
test.use({ appFolder: 'dist/order-walk/browser' });

type Service = Record<string, (...args: unknown[]) => Promise<unknown>>;
type WithServices = Window & { services?: { api: Service; auth: Service } };
type Call = [method: string, ...args: unknown[]];

const menu = (page: Page) => page.locator('app-bottom-menu');

async function openWithServices(page: Page): Promise<void> {
  await openApp(page, { at: '#/with-services' });
  await menu(page).getByText('Профиль').waitFor();
}

/** What the app gets for these calls, one after the other. */
const ask = (page: Page, calls: Call[]) =>
  page.evaluate(async (asked) => {
    const { api } = (window as WithServices).services!;
    const replies = [];
    for (const [method, ...args] of asked) replies.push(await api[method](...args));
    return replies;
  }, calls);

test('the server gets every call as agreed, and once only where a stored reply serves the second', async ({
  page,
  stand,
}) => {
  await openWithServices(page);
  const cases = endpointCases(stand.origin, 390, 844).filter(([, , , , body]) => !(body instanceof FormData));
  await stand.reset();
  for (const [, , endpoint] of cases) await stand.answer(endpoint, { reply: { success: true } });

  await ask(
    page,
    cases.flatMap(([method, args]) => [method, method].map((name): Call => [name, ...args])),
  );

  const picture = await page.evaluate(async () => {
    const form = new FormData();
    form.append('image', new Blob(['…'], { type: 'image/png' }), 'photo.png');
    return (window as WithServices).services!.api['uploadImage'](form);
  });
  expect(picture).toHaveProperty('imageId');
  for (const [method, , endpoint, kind, body = {}] of cases) {
    const calls = await stand.calls(endpoint);
    const asAgreed = calls.filter((call) => isDeepStrictEqual(call.body, body));
    const isCached = kind === 'cached' || kind === 'offline';
    expect.soft(asAgreed, `${method}: ${JSON.stringify(calls)}`).toHaveLength(isCached ? 1 : 2);
    expect.soft(asAgreed[0]?.method, method).toBe(kind === 'get' ? 'GET' : 'POST');
  }
});

test('three calls that end the session together show one alert and start the app afresh once', async ({
  page,
  stand,
}) => {
  await openWithServices(page);
  await stand.refuse('log', 'Ошибка авторизации');
  let reloads = 0;
  page.on('load', () => reloads++);

  await page.evaluate(() => {
    const { api } = (window as WithServices).services!;
    for (let call = 0; call < 3; call++) void api['log']({});
  });
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Автоматический перезапуск произойдет через 5 секунд');
  await expect(alert).toHaveCount(1);
  expect(reloads).toBe(0);

  await expect.poll(() => reloads, { timeout: 15_000 }).toBe(1);
  await menu(page).getByText('Профиль').waitFor();
  expect(reloads).toBe(1);
  await expect(alert).toHaveCount(0);
});

test('a buyer who logs in within the hour meets nothing of the one who has logged out', async ({
  page,
  stand,
}) => {
  test.slow(); // two logins and three starts
  const logInAs = async (phone: string, name: string) => {
    await openWithServices(page);
    await stand.answer('status-data', { patch: { status: `Статус: ${name}` } });
    await menu(page).getByText('Профиль').click();
    await logIn(page, phone);
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page.locator('app-main')).toContainText(phone.slice(-2));
  };
  await stand.answer('app-start', { patch: { app_settings: { cache_ttl: 3600 } } });
  await logInAs(DEMO_PHONE, 'Арина');
  const ofArina = await whatIsKnown(page);
  const code = /"order_code":"(\d+)"/.exec(ofArina.replies)![1];
  const traces = ['Арина', 'arina@example.com', DEMO_PHONE, '220070******4417', code];
  for (const trace of traces) {
    expect(ofArina.replies).toContain(trace);
    expect(ofArina.storage).toContain(trace);
  }

  const reloaded = page.waitForEvent('load');
  await page.evaluate(async () => {
    const { api, auth } = (window as WithServices).services!;
    await api['logout']();
    await auth['logoutWithReload']();
  });
  await reloaded;
  await logInAs('79000000001', 'Тимур');

  const { replies, storage, screen } = await whatIsKnown(page);
  expect(replies).toContain('79000000001');
  for (const trace of [...traces, '+7(900)000-00-00'])
    expect(replies + storage + screen).not.toContain(trace);
});

/** All that the app shows, keeps and gets of the buyer who is logged in. */
async function whatIsKnown(page: Page) {
  const replies = await ask(page, [
    ['buyerInfo'],
    ['statusData'],
    ['mainPage', { city_id: 'kazan' }],
    ['loadAcquiringCard', { acquiring_id: 'demo-bank' }],
    ['generateCode', { card_payment: false }],
  ]);
  const [screen, storage] = await page.evaluate(() => [
    document.body.innerText,
    JSON.stringify([{ ...localStorage }, { ...sessionStorage }]),
  ]);
  return { screen, storage, replies: JSON.stringify(replies) };
}
