import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { askForCode, logIn, nativeCalls, openApp } from './buyer';
import { openWithCart } from './cart';
import { expect, IPHONE, test } from './fixtures';
import { atRest } from './hand';
import { expectNoSheet } from './steps';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const tab = (page: Page, name: string) => page.locator('app-bottom-menu').getByRole('button', { name });
const tillCode = (order_code: unknown) => ({
  type: 1,
  order_code,
  expired_at: new Date(Date.now() + 600_000).toISOString(),
});

function consoleOf(page: Page): string[] {
  const lines: string[] = [];
  page.on('console', (message) => lines.push(message.text()));
  return lines;
}
/** In the page: what the device says of its network from now on. */
function tellNetwork(isThere: boolean): void {
  Object.defineProperty(navigator, 'onLine', { value: isThere, configurable: true });
  window.dispatchEvent(new Event(isThere ? 'online' : 'offline'));
}
const unhandled = (lines: string[]) => lines.filter((line) => line.startsWith('Application error'));

async function closeError(page: Page): Promise<void> {
  await page.getByRole('alertdialog').filter({ hasText: 'Ошибка' }).getByRole('button').click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

/** Starts anew, and lets the request for fresh codes fail when the offline page shows the stored ones. */
async function expectCodesUncovered(page: Page): Promise<void> {
  const lines = consoleOf(page);
  const code = page.locator('.offline__code');
  await page.route('**/api/order-code-generate', (route) => code.waitFor().then(() => route.abort()));
  const failed = page.waitForEvent('requestfailed', (request) =>
    request.url().endsWith('/order-code-generate'),
  );
  await page.reload();
  // A busy phone may show the page before it has asked for fresh codes, and then asks for none.
  await Promise.race([failed.catch(() => undefined), code.waitFor().then(() => page.waitForTimeout(2000))]);
  await page.waitForFunction(() => customElements.get('ion-alert'));
  await code.click(); // waits until nothing lies over it
  await expect(page.locator('ion-alert')).toHaveCount(0);
  expect(unhandled(lines)).toEqual([]);
}

test('an old browser, opened at an unknown address, shows the main page', async ({ page }) => {
  await page.addInitScript(() => {
    for (const name of ['canParse', 'parse']) Reflect.deleteProperty(URL, name);
    Reflect.deleteProperty(Object, 'groupBy');
    Reflect.deleteProperty(Promise, 'withResolvers');
    Reflect.deleteProperty(window, 'requestIdleCallback');
  });
  await openApp(page, { at: '#/nowhere' });
  await expect(button(page, 'Войти')).toBeVisible();
  await expect(page).toHaveURL(/#\/main$/);
});

test('a page that blocks the app has gone when it is loaded anew without a reason', async ({ page }) => {
  for (const at of ['offline', 'redirect_update_page']) {
    await page.goto('about:blank');
    await openApp(page, { at: `#/${at}` });
    await expect(button(page, 'Войти')).toBeVisible();
    await expect(page).toHaveURL(/#\/main$/);
  }
});

for (const storage of ['full', 'denied'])
  test(`with ${storage} storage a guest logs in and gets a code for the till`, async ({ page, stand }) => {
    await page.addInitScript((state) => {
      const refuse = () => {
        throw new DOMException(state);
      };
      if (state === 'full') Storage.prototype.setItem = refuse;
      else Object.defineProperty(window, 'localStorage', { get: refuse });
    }, storage);
    await stand.answer('order-code-generate', { reply: { success: true, list: [tillCode('482916')] } });
    await openApp(page);
    await button(page, 'Войти').click();
    await logIn(page);
    await button(page, 'Код').click();
    await expect(page.getByText('482916')).toBeVisible();
  });

test('the main page shows the blocks that can be read', async ({ page, stand }) => {
  const slider = { type: 'slider', slider_options: { show_slider_mode: 'all', show_slide_name: true } };
  const product = (name: string) => ({ id: name, name, price: 100 });
  const blocks = [
    { ...slider, slider_content: null, cashbox_products: [product('Ватрушка')] },
    { ...slider, cashbox_products: { 3: product('Кулебяка') } },
    { type: 'block_with_buttons', block_content: 'none' },
    null,
    { type: 'text', text_content: { text: '<a href="tg://resolve?domain=cafe">Наш канал</a>' } },
  ];
  await stand.answer('main-page', { patch: { blocks } });
  await openApp(page);
  await expect(page.getByText('Ватрушка')).toBeVisible();
  await expect(page.getByText('Кулебяка')).toBeVisible();
  await expect(page.getByText('Наш канал')).toHaveAttribute('href', 'tg://resolve?domain=cafe');
});

for (const [endpoint, patch] of [
  ['main-menu', { side_menu: null }],
  ['app-start', { style: { bottomMenu: null } }],
] as const)
  test(`the tabs show with ${JSON.stringify(patch)}`, async ({ page, stand }) => {
    await stand.answer(endpoint, { patch });
    await openApp(page);
    await expect(tab(page, 'Профиль')).toBeVisible();
  });

test('a code that comes as a number shows, and one that is null does not hold it up', async ({
  page,
  stand,
}) => {
  const list = [tillCode(null), tillCode(482916)];
  await stand.answer('order-code-generate', { reply: { success: true, list } });
  await openApp(page, { as: DEMO_PHONE });
  await button(page, 'Код').click();
  await expect(page.locator('.code-modal__code')).toHaveText(['482916']);
});

test.describe('a success without its fields is told as an error', () => {
  const reply = { success: true };

  test('the code for the login', async ({ page, stand }) => {
    await stand.answer('send-login-confirmation-code', { reply });
    await openApp(page);
    await button(page, 'Войти').click();
    await askForCode(page);
    await closeError(page);
  });

  test('the code for the till', async ({ page, stand }) => {
    await stand.answer('order-code-generate', { reply });
    await openApp(page, { as: DEMO_PHONE });
    await button(page, 'Код').click();
    await closeError(page);
  });

  test("the buyer's own page", async ({ page, stand }) => {
    await stand.answer('cross-url', { reply });
    await stand.answer('main-menu', { patch: { bottom_menu: [{ action: 'cross', title: 'Клуб' }] } });
    await openApp(page, { as: DEMO_PHONE });
    await tab(page, 'Клуб').click();
    await closeError(page);
  });
});

test('nothing covers the codes after a failure of the server', async ({ page, stand }) => {
  await stand.answer('order-code-generate', { reply: { success: true, list: [tillCode('482916')] } });
  await openApp(page, { as: DEMO_PHONE });
  await expect.poll(() => page.evaluate(() => localStorage.getItem('codeTemplateHtml'))).not.toBeNull();
  // A good answer says that the server is back: after those of the start's first steps none may come.
  await page.route(/\/api\/(?!app-start|main-menu)/, (route) => route.fulfill({ status: 500 }));
  await expectCodesUncovered(page);
});

test('nobody hears of a failure in a sheet that is closed', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  await stand.refuse('order-code-generate', 'Код не готов', { delay: 2500 });
  const showCode = button(page, 'Показать код').first();
  const answer = page.waitForResponse('**/api/order-code-generate');
  await showCode.click();
  await atRest(page.locator('ion-modal'));
  await page.keyboard.press('Escape');
  await expectNoSheet(page);
  await answer;
  await page.waitForTimeout(500); // an alert would be there
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await showCode.click();
  await expect(page.getByRole('alertdialog').filter({ hasText: 'Код не готов' })).toBeVisible();
});

test('a tunnel takes neither a sheet nor what was typed in it', async ({ page, context, stand }) => {
  await openApp(page);
  await button(page, 'Войти').click();
  await stand.answer('send-login-confirmation-code', { status: 502, times: 1 });
  await askForCode(page);
  await closeError(page);
  await context.setOffline(true);
  await page.waitForTimeout(7000);
  await context.setOffline(false);
  await page.waitForTimeout(2500);
  await expect(page.getByRole('textbox', { name: 'Номер телефона' })).toHaveValue(/\d/);
  await expect(page).toHaveURL(/main$/);
});

// After more than a second the offline page would open, had its code come before.
for (const ms of [500, 2500])
  test(`a network that comes ${ms} ms after the app was opened leaves the main page in sight`, async ({
    page,
  }) => {
    await page.addInitScript(tellNetwork, false);
    await page.route('**/chunk-*.js', (route) => route.abort());
    await Promise.all([page.waitForRequest('**/api/app-start'), openApp(page)]);
    await page.waitForTimeout(ms);
    await page.unroute('**/chunk-*.js');
    await page.evaluate(tellNetwork, true);
    await expect(button(page, 'Войти')).toBeVisible();
    await page.waitForTimeout(1500); // for the page that should not open
    await expect(page).toHaveURL(/main$/);
  });

test('a start that fails without a network says so when there is one again', async ({ page }) => {
  await page.addInitScript(tellNetwork, false);
  await page.route('**/api/app-start', (route) => route.abort());
  await Promise.all([page.waitForRequest('**/api/app-start'), openApp(page)]);
  await page.waitForTimeout(500);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await page.evaluate(tellNetwork, true);
  await expect(page.getByText('Не удалось запустить приложение')).toBeVisible();
  await expect(page).toHaveURL(/main$/);
});

test('"try again" waits for a network: without one the browser would show its own error page', async ({
  page,
  context,
}) => {
  const lost = /\/(api\/|chunk-)/;
  await page.route(lost, (route) => route.abort());
  await openApp(page);
  await context.setOffline(true);
  await button(page, 'Попробовать снова').click();
  await page.waitForTimeout(1000);
  await expect(button(page, 'Попробовать снова')).toBeVisible();
  await page.unroute(lost);
  await context.setOffline(false);
  await expect(button(page, 'Войти')).toBeVisible();
});

test('the side menu gives way to the offline page', async ({ page, context }) => {
  await openApp(page);
  await page.waitForFunction(() => ['ion-icon', 'ion-toast'].every((name) => customElements.get(name)));
  await button(page, 'Открыть меню').click();
  await expect(page.locator('app-left-menu')).toBeInViewport();
  await context.setOffline(true);
  await expect(page).toHaveURL(/offline$/);
  await expect(page.locator('app-left-menu')).not.toBeInViewport();
});

test('a question to the guest at a table gives way to the offline page', async ({ page, context }) => {
  await openApp(page, { as: DEMO_PHONE, at: '?qr-url-desk=table-7' });
  await page.locator('app-shop-category-list').getByRole('button', { name: 'Официант' }).click();
  const question = page.getByRole('dialog').getByText('Позвать официанта');
  await expect(question).toBeVisible();
  await context.setOffline(true);
  await expect(page).toHaveURL(/offline$/);
  await expect(question).toBeHidden();
});

test('the offline page is not held up by a question that may not cover it', async ({ page, stand }) => {
  const cities = { kazan: 'Казань', samara: 'Самара' };
  await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
  await stand.answer('get-state', { reply: { success: true, city_id: null }, delay: 8000 });
  const isAnswered = page.waitForResponse('**/api/get-state');
  await openApp(page);
  await expect(button(page, 'Войти')).toBeVisible();
  await page.evaluate(tellNetwork, false);
  await expect(page).toHaveURL(/offline$/);
  await isAnswered;
  await page.evaluate(tellNetwork, true);
  await button(page, 'Обновить').click();
  await expect(page.getByRole('radio', { name: 'Самара' })).toBeVisible();
});

for (const [manner, loss] of Object.entries({ 'is lost': { drop: true }, hangs: { delay: 60_000 } })) {
  test(`the first answer about the city ${manner}: a newcomer is soon asked, and who has a city is soon at the table`, async ({
    page,
    stand,
  }) => {
    const cities = { kazan: 'Казань', samara: 'Самара' };
    await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
    await stand.answer('get-state', { reply: { success: true, city_id: null } });
    await stand.answer('get-state', { ...loss, times: 1 });
    await openApp(page, { as: DEMO_PHONE });
    await page.getByRole('radio', { name: 'Самара' }).click();
    await button(page, 'Выбрать').click();
    await expect.poll(() => stand.bodies('main-menu')).toContainEqual({ city_id: 'samara' });

    await stand.answer('get-state', { reply: { success: true, city_id: 'samara' } });
    await stand.answer('get-state', { ...loss, times: 1 });
    await openApp(page, { as: DEMO_PHONE, at: '?qr-url-desk=table-7' });
    await expect(page.getByRole('heading', { name: 'Столик 7' })).toBeVisible();
  });
}

for (const [endpoint, shown] of [
  ['app-start', 'Не удалось запустить приложение'],
  ['main-page', 'Попробовать снова'],
])
  test(`a failed ${endpoint} is shown, and is no error of the app`, async ({ page, stand }) => {
    const lines = consoleOf(page);
    await stand.refuse(endpoint, 'Позже');
    await openApp(page);
    await expect(page.getByText(shown)).toBeVisible();
    await expect(tab(page, 'Профиль').or(page.getByRole('alertdialog')).first()).toBeVisible();
    expect(unhandled(lines)).toEqual([]);
  });

test('a buyer whose start fails is asked whether to try again, and nothing else', async ({ page, stand }) => {
  for (const endpoint of ['app-start', 'order-code-generate']) await stand.refuse(endpoint, 'Позже');
  const isCodeRefused = page.waitForResponse('**/api/order-code-generate');
  await openApp(page, { as: DEMO_PHONE });
  await isCodeRefused;
  await expect(page.getByText('Не удалось запустить приложение')).toBeVisible();
  await page.waitForTimeout(500); // for what should not be said
  await expect(page.locator('ion-alert')).toHaveCount(1);
});

test('a browser whose guest declines a new start offers it again, in place of a skeleton', async ({
  page,
  stand,
}) => {
  await stand.refuse('app-start', 'Позже', { times: 1 });
  await openApp(page, { at: '#/promocode' });
  await button(page, 'Нет').click();
  await button(page, 'Попробовать снова').click();
  await expect(button(page, 'Войти')).toBeVisible();
});

test('the console names the service whose start is late', async ({ page }) => {
  const lines = consoleOf(page);
  await page.clock.install();
  await page.route('**/api/app-start', () => undefined);
  await Promise.all([page.waitForRequest('**/api/app-start'), openApp(page)]);
  await page.clock.fastForward(10_000);
  await expect.poll(() => lines).toContain('AppStartService init wait');
});

test.describe('on an iPhone', () => {
  test.use(IPHONE);

  test('a start without a network shows the codes, however old the stored replies are', async ({
    page,
    stand,
  }) => {
    await stand.answer('app-start', { patch: { app_settings: { cache_ttl: 60 } } });
    await stand.answer('order-code-generate', { reply: { success: true, list: [tillCode('482916')] } });
    await page.clock.install(); // before the app: a clock that comes later cannot stop its running timers
    await openApp(page, { as: DEMO_PHONE, phone: 'ios' });
    await expect.poll(() => page.evaluate(() => localStorage.getItem('codeTemplateHtml'))).not.toBeNull();

    await page.addInitScript(
      `fakeNative.answers.Network.getStatus = { connected: false, connectionType: 'none' }`,
    );
    await page.clock.setSystemTime(Date.now() + 120_000);
    await page.route('**/api/**', (route) => route.abort());
    await expectCodesUncovered(page);
  });

  test('a link to the outside opens in a shell that has no plugin for it', async ({ page, stand }) => {
    const url = 'https://cafe.example/';
    const bottom_menu = [{ action: 'url_external', action_param: url, title: 'Сайт' }];
    await stand.answer('main-menu', { patch: { bottom_menu } });
    await openApp(page, { phone: 'ios' });
    await tab(page, 'Сайт').click();
    await expect.poll(() => nativeCalls(page, 'AppLauncher', 'openUrl')).toEqual([{ url }]);
  });
});

for (const [at, endpoint, note] of [
  ['content/list/journal', 'content-category', 'Здесь пока ничего нет'],
  ['recipes/list', 'recipes-list', 'Рецептов пока нет'],
  ['social/list', 'social-list', 'Здесь пока ничего нет'],
  ['shop/category-list', 'shop-root-category-list-page', 'В меню пока ничего нет'],
  ['shop/product-list/desserts', 'shop-product-list-page', 'Здесь пока ничего нет'],
])
  test(`${at} says that there is nothing yet`, async ({ page, stand }) => {
    await stand.answer(endpoint, { reply: { success: true } });
    await openWithCart(page, {}, { at: `#/${at}` });
    await expect(page.getByText(note)).toBeVisible();
  });
