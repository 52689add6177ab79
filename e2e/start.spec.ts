/*
 * Tests the start of the app from the first question to a usable page, in the browser and on
 * simulated phones. Each test first tells the stand how to answer or refuse, then opens the app,
 * and afterwards reads the calls the stand has recorded. On a phone the calls to native plugins
 * are read from `fakeNative` in the window, and events such as links or the back button are sent
 * in by the test. Where something must not happen, the test first waits for a sign that it would
 * have happened by then, or for a fixed time.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { emitNative, openApp, pressBack } from './buyer';
import { ANDROID, expect, IPHONE, test } from './fixtures';

const mainPage = (page: Page) => page.locator('app-main');
const restartQuestion = 'Не удалось запустить приложение. Попробовать еще раз?';

test('the first start asks for the settings as a new device, then for city and menus', async ({
  page,
  stand,
}) => {
  // Both listeners are set before the app opens, so errors from its first moments are kept for the
  // check at the end.
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  page.on('pageerror', (error) => errors.push(error.message));
  await openApp(page);
  await expect(page.locator('app-bottom-menu').getByText('Профиль')).toBeVisible();

  const [start] = await stand.calls('app-start');
  const token = start.headers['authorization'];
  // The token has the form of a UUID: groups of 8, 4, 4, 4 and 12 hexadecimal digits.
  expect(token).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
  const organizationId = await page.evaluate(() => (window as { ORGANIZATION_ID?: string }).ORGANIZATION_ID);
  // The device keeps the token under a key that begins with the organisation, and it must be the
  // one that was sent.
  expect(await page.evaluate((key) => localStorage.getItem(key), `${organizationId}_token`)).toBe(token);
  expect(start.method).toBe('POST');
  expect(start.headers).toMatchObject({
    organizationid: organizationId,
    appversion: '77.1.20',
    osplatform: 'web',
    osversion: expect.any(String),
    'content-type': 'application/json',
  });
  // Entries are compared instead of the object, so that the order of the fields counts as well as
  // their values.
  expect(Object.entries(start.body as object)).toEqual([
    ['token', token],
    ['os_platform', 'web'],
    ['os_version', start.headers['osversion']],
    ['app_version', '77.1.20'],
    ['width', 390],
    ['height', 844],
    ['browser_name', 'Chrome'],
    ['browser_version', expect.stringMatching(/^\d+$/)],
    ['is_support_command_alive', true],
  ]);

  const [state] = await stand.calls('get-state');
  expect(state).toMatchObject({ method: 'GET', headers: { authorization: token } });
  const [menu] = await stand.calls('main-menu');
  // The menus are asked for with a city, so they have to come after the answer that names it.
  expect(menu).toMatchObject({ method: 'POST', body: { city_id: 'kazan' } });
  expect(errors).toEqual([]);
});

test('a second start has its tabs before the server tells the city, and asks for them once', async ({
  page,
  stand,
}) => {
  await openApp(page);
  const tab = page.locator('app-bottom-menu').getByText('Профиль');
  await expect(tab).toBeVisible();
  let tellCity!: () => void;
  const mayTell = new Promise<void>((resolve) => (tellCity = resolve));
  // Holds back the answer with the city until `tellCity` is called, so tabs seen before that can't
  // depend on it.
  await page.route('**/api/get-state', (route) => mayTell.then(() => route.continue()));
  await page.reload();
  await expect(tab).toBeVisible();
  // Begun before the answer is let go, or a quick response could slip by unnoticed.
  const isTold = page.waitForResponse('**/api/get-state');
  tellCity();
  await isTold;
  await page.waitForTimeout(500); // for what should not be asked
  // One question for each of the two starts. If the city made the app ask again, there would be a
  // third.
  expect(await stand.bodies('main-menu')).toEqual([{ city_id: 'kazan' }, { city_id: 'kazan' }]);
});

test('the first sign stays until a page that waits for its data has opened', async ({ page, stand }) => {
  // The slow answer leaves enough time to see the sign while the app is already built but has no
  // data.
  await stand.answer('app-start', { delay: 3000 });
  await openApp(page, { as: DEMO_PHONE, at: '#/shop/cart' });
  const sign = page.getByRole('img', { name: 'Загрузка' });
  // Attached is enough: the outlet is in the document, but a sign that left at this moment would
  // be gone too early.
  await page.locator('ion-router-outlet').waitFor({ state: 'attached' });
  await expect(sign).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Корзина', exact: true })).toBeVisible();
  // Checked after the heading of the cart, since the sign has to go only when the page behind it
  // is ready.
  await expect(sign).toHaveCount(0);
});

test('a guest who is logged in asks for their messages', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  await expect.poll(() => stand.calls('unread-messages')).not.toEqual([]);
});

test('a failed start asks whether to try again, and starts after a yes', async ({ page, stand }) => {
  // Only the first question is refused, so the one after the yes starts the app.
  await stand.refuse('app-start', 'Сервер не отвечает', { times: 1 });
  await openApp(page);
  await expect(page.getByText(restartQuestion)).toBeVisible();
  await page.getByRole('button', { name: 'Да' }).click();
  await expect(page.getByText(restartQuestion)).toBeHidden();
  // Exactly two: the refused start and the repeated one.
  await expect.poll(async () => (await stand.calls('app-start')).length).toBe(2);
  await expect(mainPage(page)).toBeVisible();
});

test('an app that is too old is offered nothing but its update', async ({ page, stand }) => {
  // The app calls itself 77.1.20 in these tests, so a major version of 78 makes it too old.
  await stand.answer('app-start', {
    patch: { app_settings: { major_app_version: 78, google_play_id: 'example.app' } },
  });
  await openApp(page);
  const update = page.getByRole('heading', { name: 'КРИТИЧЕСКОЕ ОБНОВЛЕНИЕ' });
  await expect(update).toBeVisible();
  await page.evaluate(() => history.back());
  await page.waitForTimeout(1000); // a page needs half a second to slide out
  // A page that has slid aside can still count as visible; being in the viewport shows that it has
  // not moved away.
  await expect(update).toBeInViewport();

  // The route is set on the context because the store opens in a new page, which a route of this
  // page would not cover. The empty reply keeps the test off the network.
  await page.context().route('https://play.google.com/**', (route) => route.fulfill({ body: '' }));
  // The wait for the popup has to stand before the tap that opens it.
  const store = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Установить' }).click();
  await expect(await store).toHaveURL(
    'https://play.google.com/store/apps/details?id=example.app&hl=ru&gl=US',
  );
});

test('the side menu opens also where the main page cannot be loaded', async ({ page, stand }) => {
  // Refused without a number of times, so the main page never loads during this test.
  await stand.refuse('main-page', 'Сервер не отвечает');
  await stand.answer('main-menu', {
    patch: {
      bottom_menu: [{ action: 'menu', title: 'Ещё', icon: 'burger_menu' }],
      side_menu: [{ action: 'feedback', title: 'Написать нам', icon: 'chat-' }],
    },
  });
  await openApp(page);
  // The whole step is repeated until the item is seen, because a tap may come before the app can
  // open the menu. The short time limits let a failed round end soon and another begin.
  await expect(async () => {
    const item = page.getByRole('button', { name: 'Написать нам' });
    // A menu that has opened late covers the button.
    if (await item.isHidden()) await page.getByRole('button', { name: 'Ещё' }).click({ timeout: 1000 });
    await expect(item).toBeVisible({ timeout: 1000 });
  }).toPass();
});

test('a brand of several countries asks for the country before it asks the server anything', async ({
  page,
  stand,
}) => {
  // The global holds the organisations as JSON text, not as a list.
  const ORGANIZATIONS = JSON.stringify([
    { id: 'organisation-ru', name: 'Россия', countryCode: 'RU' },
    { id: 'organisation-kz', name: 'Казахстан', countryCode: 'KZ' },
  ]);
  await stand.surround({ globals: { ORGANIZATIONS } });
  // The address carries both a table and a page, and each of them has to outlast the question of
  // the country.
  await openApp(page, { at: '?qr-url-desk=table-7#/sale_point/list' });
  const confirm = page.getByRole('button', { name: 'Подтвердить' });
  const kazakhstan = page.getByRole('radio', { name: 'Казахстан' });
  await expect(confirm).toBeDisabled();
  await kazakhstan.click();
  await expect(confirm).toBeEnabled();
  // A second tap on the same country takes the choice back, so the button is disabled again.
  await kazakhstan.click();
  await expect(confirm).toBeDisabled();
  // Countries have been tapped but none confirmed, and the server has still heard nothing.
  expect(await stand.calls('app-start')).toEqual([]);

  await kazakhstan.click();
  await confirm.click();
  await expect(page.locator('app-sale-point-list')).toBeVisible();
  await expect.poll(() => stand.calls('app-start')).toHaveLength(1);
  const [start] = await stand.calls('app-start');
  // The chosen country decides which organisation the start speaks for.
  expect(start.headers['organizationid']).toBe('organisation-kz');
  await expect(page).toHaveURL(/\?qr-url-desk=table-7/); // the guest still sits there
});

test('a shop in several cities asks for one in a sheet that closes only after a choice', async ({
  page,
  stand,
}) => {
  const cities = { kazan: 'Казань', samara: 'Самара' };
  await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
  // The server knows of no city for this guest, which together with the two cities above leads to
  // the question.
  await stand.answer('get-state', { reply: { success: true, city_id: null } });
  await openApp(page);
  const samara = page.getByRole('radio', { name: 'Самара' });
  const choose = page.getByRole('button', { name: 'Выбрать' });
  await expect(choose).toBeDisabled();

  // The heading serves as the handle for pulling the sheet down.
  const title = await page.getByRole('heading', { name: 'Выберите ваш город' }).boundingBox();
  await page.mouse.move(195, title!.y);
  await page.mouse.down();
  // Drags from the heading almost to the bottom of a window 844 high, in steps, so that the sheet
  // sees a movement and not a jump.
  await page.mouse.move(195, 800, { steps: 10 });
  await page.mouse.up();
  // Then taps near the top edge, outside the sheet. Neither the pull nor this tap may close it.
  await page.mouse.click(195, 20);
  await expect(samara).toBeVisible();

  await samara.click();
  await stand.refuse('set-state', 'Сервер не отвечает', { times: 1 }); // the menus are the new city's all the same
  // Two quick taps must count as one choice; the number of cities told below would otherwise be 2.
  await choose.dblclick();
  await expect(samara).toBeHidden();
  const told = JSON.stringify(await stand.bodies('set-state'));
  // All bodies are searched as one text, so the city is found wherever it stands in them. Without
  // a match the result is null, and the check fails as well.
  expect(told.match(/"city_id":"samara"/g)).toHaveLength(1);
  await expect.poll(async () => (await stand.bodies('main-menu')).at(-1)).toEqual({ city_id: 'samara' });
});

test('a shop in several cities that has entered none yet asks for none', async ({ page, stand }) => {
  // Several cities are switched on, but the list is empty, and here it is an array where the
  // filled one is an object with ids as keys.
  await stand.answer('app-start', {
    patch: { shop_settings: { is_multi_cities_enabled: true, cities: [] } },
  });
  await stand.answer('get-state', { reply: { success: true, city_id: null } });
  const menus = page.waitForResponse('**/api/main-menu'); // they come when the question of the city is settled
  await openApp(page);
  await menus;
  // The tap works only if no sheet with a question lies over the page.
  await page.getByRole('button', { name: 'Войти' }).click();
  await expect(page.locator('app-login-page')).toBeVisible();
});

test('texts and style come from their own service where the brand keeps them there', async ({
  page,
  stand,
}) => {
  // Two switches: a boolean among the settings for the texts, and the text 'true' among the
  // variables for the style.
  await stand.answer('app-start', {
    patch: {
      app_settings: { use_tessival_variables: true },
      app_variables: { 'mobile.use-gql.styles': 'true' },
    },
  });
  let textCalls = 0;
  await page.route('**/public/style?*', (route) => route.fulfill({ status: 500 }));
  // The first question for texts fails and every later one is answered, so a single restart is
  // enough.
  await page.route('**/public/lang?*', (route) =>
    ++textCalls === 1
      ? route.fulfill({ status: 500 })
      : route.fulfill({ json: { data: { data: { appmetrica: { key: 'from the text service' } } } } }),
  );
  await openApp(page);
  // Without its texts the app asks in English, so this is not the question held in
  // `restartQuestion`.
  await page.getByText('Restart the application').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => textCalls).toBe(2);
  // The yes repeats the whole start: app-start is asked again along with the texts.
  await expect.poll(() => stand.calls('app-start')).toHaveLength(2);
  await expect(page.getByText(restartQuestion)).toBeHidden();
  // the style service has failed: the reply's own style colours the app
  await expect(page.locator('html')).toHaveCSS('--app-element-background-color', '#2440a8');
});

test('the network goes and comes back: the codes for the till, then the app again', async ({
  page,
  context,
  stand,
}) => {
  // One hour ahead, 3,600,000 milliseconds, so the first two codes are still good during the test.
  const expired_at = new Date(Date.now() + 3_600_000).toISOString();
  // Two codes of different types share one number; the third ran out in 2020 and must not be
  // shown.
  const list = [
    { type: 1, order_code: '482916', expired_at },
    { type: 3, order_code: '482916', expired_at },
    { type: 1, order_code: '111111', expired_at: '2020-01-01T00:00:00Z' },
  ];
  await stand.answer('order-code-generate', { reply: { success: true, list } });
  await openApp(page, { as: DEMO_PHONE });
  // What the offline page needs has to be in the storage before the network goes, as it can't be
  // fetched afterwards.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('codeTemplateHtml'))).not.toBeNull();
  // the offline page, with its icon, and the toast come a moment after the first screen, unasked
  await page.waitForFunction(() => ['ion-icon', 'ion-toast'].every((name) => customElements.get(name)));

  await context.setOffline(true);
  await expect(page.getByRole('heading', { name: 'Нет соединения' })).toBeVisible();
  // The two codes that are still good; the expired one is left out.
  await expect(page.locator('.offline__code')).toHaveCount(2);
  // Both codes have this number, but it is written only once: one expected text demands one
  // element.
  await expect(page.locator('.offline__code_number')).toHaveText('482916');
  await expect(page.getByRole('img', { name: '482916' })).toBeVisible();
  const refresh = page.locator('app-offline-page').getByRole('button', { name: 'Обновить' });
  // A tap without a network leaves the guest on the offline page. The same button brings the app
  // back further down, once there is a network.
  await refresh.click();
  await expect(page.getByRole('heading', { name: 'Нет соединения' })).toBeVisible();

  await context.setOffline(false);
  await refresh.click();
  await expect(mainPage(page)).toBeVisible();
  await expect(page.getByText('Нет соединения')).toBeHidden();
});

/**
 * The part of the simulated phone that these tests use: `calls` records what the app asked of the
 * plugins, and `emit` plays an event of a plugin to the app.
 */
interface FakeNative {
  calls: { plugin: string; method: string; options?: Record<string, unknown> }[];
  emit(plugin: string, event: string, data: object): void;
}
type PhoneWindow = typeof window & { fakeNative: FakeNative };

/** What the app has asked one plugin of the phone, in order. */
const phoneCalls = (page: Page, plugin: string) =>
  page.evaluate(
    (name) =>
      (window as unknown as PhoneWindow).fakeNative.calls
        .filter((call) => call.plugin === name)
        .map(({ method, options }) => [method, options]),
    plugin,
  );

test.describe('on an Android phone', () => {
  test.use(ANDROID);

  test('the splash screen stays until the main page is there, and the back button leaves from it', async ({
    page,
    stand,
  }) => {
    await openApp(page, { phone: 'android' });
    // Only the last call counts, since the splash screen is shown before it is hidden.
    await expect.poll(async () => (await phoneCalls(page, 'SplashScreen')).at(-1)?.[0]).toBe('hide');
    // With `autoHide` off the splash screen does not go by itself, so it is the app that must hide
    // it.
    expect(await phoneCalls(page, 'SplashScreen')).toContainEqual(['show', { autoHide: false }]);
    await expect(mainPage(page)).toBeVisible();
    const [start] = await stand.calls('app-start');
    expect(start.body).toMatchObject({ os_platform: 'android', os_version: '15' });
    await expect
      .poll(() => phoneCalls(page, 'StatusBar'))
      .toContainEqual(['setBackgroundColor', { color: '#2440a8' }]);

    // Pressing is repeated until the app has asked to leave; a press before anything listens has
    // no effect.
    await expect(async () => {
      await pressBack(page); // the kit listens to the button a moment after the first page
      expect(await phoneCalls(page, 'App')).toContainEqual(['exitApp', undefined]);
    }).toPass();
  });

  test('where the menu is the main page, the back button leaves from it also after a tap on its tab', async ({
    page,
    stand,
  }) => {
    // With this setting the app opens on the list of categories in place of the usual main page.
    await stand.answer('app-start', { patch: { app_settings: { main_page_type: 2 } } });
    await openApp(page, { phone: 'android', as: DEMO_PHONE });
    const menu = page.locator('app-shop-category-list');
    await menu.locator('app-bottom-menu').getByRole('button', { name: 'Меню' }).click();
    // The tap has led to an address with a query. The back button must still take this for the
    // main page and leave, not go back to the address before.
    await expect(page).toHaveURL(/category-list\?/);
    await expect(async () => {
      await pressBack(page);
      expect(await phoneCalls(page, 'App')).toContainEqual(['exitApp', undefined]);
    }).toPass();
  });

  test('the back button closes an alert first', async ({ page, stand }) => {
    // Every start is refused here, so the question stays until the back button closes it.
    await stand.refuse('app-start', 'Сервер не отвечает');
    await openApp(page, { phone: 'android' });
    await expect(page.getByText(restartQuestion)).toBeVisible();
    await expect(async () => {
      await pressBack(page); // the kit listens to the button a moment after the first page
      await expect(page.getByText(restartQuestion)).toBeHidden({ timeout: 1000 });
    }).toPass();
    // Closing the alert must use up the press: the app has not been told to exit.
    expect((await phoneCalls(page, 'App')).map(([method]) => method)).not.toContain('exitApp');
  });

  test('while no city is chosen, the back button leaves the app from that question, and closes other sheets', async ({
    page,
    stand,
  }) => {
    const cities = { kazan: 'Казань', samara: 'Самара' };
    await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
    // The five seconds give time to open the login page and close it again before the question of
    // the city appears.
    await stand.answer('get-state', { reply: { success: true, city_id: null }, delay: 5000 });
    await openApp(page, { phone: 'android' });
    await page.getByRole('button', { name: 'Войти' }).click();
    await expect(page.locator('app-login-page')).toBeVisible();
    await pressBack(page);
    // The login page is closed by the press while the app stays open, because that sheet may be
    // left.
    await expect(page.locator('app-login-page')).toHaveCount(0);

    await expect(page.getByRole('radio', { name: 'Самара' })).toBeVisible();
    // The same button now meets the question of the city, and leaves the app instead of closing
    // the sheet.
    await expect(async () => {
      await pressBack(page);
      expect(await phoneCalls(page, 'App')).toContainEqual(['exitApp', undefined]);
    }).toPass();
    // The question still stands after the press; it can't be got rid of without a choice.
    await expect(page.getByRole('radio', { name: 'Самара' })).toBeVisible();
  });

  test('a link that opens the app leaves the question of the city in its place', async ({ page, stand }) => {
    const cities = { kazan: 'Казань', samara: 'Самара' };
    await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
    await stand.answer('get-state', { reply: { success: true, city_id: null } });
    await openApp(page, { phone: 'android', as: DEMO_PHONE });
    await expect(page.getByRole('radio', { name: 'Самара' })).toBeVisible();
    // The link is sent only after the app has begun to listen for links, or it would be lost.
    await expect
      .poll(() => phoneCalls(page, 'App'))
      .toContainEqual(['addListener', { eventName: 'appUrlOpen' }]);
    // The link arrives while the question is open. Its page is wanted, but the question has to be
    // answered first.
    await emitNative(page, 'App', 'appUrlOpen', { url: 'https://cafe.example/feedback/list' });
    await page.getByRole('radio', { name: 'Самара' }).click();
    await page.getByRole('button', { name: 'Выбрать' }).click();
    // After the choice the guest is on the page of the link, so it was not forgotten in the
    // meantime.
    await expect(page.locator('app-feedback')).toBeVisible();
    expect(await phoneCalls(page, 'App')).not.toContainEqual(['exitApp', undefined]);
  });

  test('an update comes in the background and is installed when the guest agrees', async ({
    page,
    stand,
  }) => {
    // The value is text with spaces around the zero, and still has to count as a no: the update
    // then runs in the background.
    await stand.answer('app-start', { patch: { app_variables: { 'app-update-immediate': ' 0 ' } } });
    const getAppUpdateInfo = {
      currentVersionCode: '100',
      availableVersionCode: '101',
      updateAvailability: 2,
      flexibleUpdateAllowed: true,
    };
    await openApp(page, { phone: 'android', answers: { AppUpdate: { getAppUpdateInfo } } });
    await expect.poll(() => phoneCalls(page, 'AppUpdate')).toContainEqual(['startFlexibleUpdate', undefined]);
    // The simulated phone downloads nothing, so the test itself reports the state after which the
    // app offers to install.
    await page.evaluate(() =>
      (window as unknown as PhoneWindow).fakeNative.emit('AppUpdate', 'onFlexibleUpdateStateChange', {
        installStatus: 11,
      }),
    );
    await expect(page.getByText('Установить обновление')).toBeVisible();
    await page.getByRole('button', { name: 'Да' }).click();
    // Installing is asked of the phone only after the guest's yes.
    await expect
      .poll(() => phoneCalls(page, 'AppUpdate'))
      .toContainEqual(['completeFlexibleUpdate', undefined]);
  });
});

test.describe('on an iPhone', () => {
  test.use(IPHONE);

  test('no swipe, link or notification leads out of an app that is too old', async ({ page, stand }) => {
    await stand.answer('app-start', { patch: { app_settings: { major_app_version: 78 } } });
    await openApp(page, { phone: 'ios', as: DEMO_PHONE });
    const update = page.getByRole('heading', { name: 'КРИТИЧЕСКОЕ ОБНОВЛЕНИЕ' });
    await expect(update).toBeVisible();
    // The side menu has to be in the document before the swipe, or the swipe could not show that
    // it stays shut.
    await page.locator('ion-menu').waitFor({ state: 'attached' });
    await page.locator('app-main.ion-page-hidden').waitFor({ state: 'attached' }); // it no longer slides in
    // The swipe begins 5 pixels from the left edge, where both the way back and the side menu are
    // pulled from, and moves right in small steps like a finger.
    await page.mouse.move(5, 300);
    await page.mouse.down();
    await page.mouse.move(340, 300, { steps: 20 });
    await page.mouse.up();
    // The link carries a table. If the app followed it, the stand would be asked for
    // register-table, which is checked below.
    await emitNative(page, 'App', 'appUrlOpen', { url: 'https://cafe.example/main?qr-url-desk=table-7' });
    await emitNative(page, 'PushNotifications', 'pushNotificationActionPerformed');
    await page.waitForTimeout(1000); // a page that is swiped away slides out for half a second
    expect(await stand.calls('register-table')).toEqual([]);
    await expect(page.locator('ion-modal')).toHaveCount(0);
    // After all three attempts the update page is still the one in sight, not merely somewhere in
    // the document.
    await expect(update).toBeInViewport();
    await expect(page.locator('app-left-menu')).not.toBeInViewport();
    await expect(page).toHaveURL(/redirect_update_page$/);
  });

  test('a link opened with the app leads to its page, and a new version to the store', async ({
    page,
    stand,
  }) => {
    await stand.answer('app-start', { patch: { app_variables: { 'app-update-immediate': '1' } } });
    const getAppUpdateInfo = { currentVersionCode: '100', updateAvailability: 2 };
    // `openAppStore` gets an answer too, because the app is expected to call it.
    await openApp(page, { phone: 'ios', answers: { AppUpdate: { getAppUpdateInfo, openAppStore: null } } });
    await expect(mainPage(page)).toBeVisible();
    // As on Android, the event may be sent only once the app listens for it.
    await expect
      .poll(() => phoneCalls(page, 'App'))
      .toContainEqual(['addListener', { eventName: 'appUrlOpen' }]);
    await page.evaluate(() =>
      (window as unknown as PhoneWindow).fakeNative.emit('App', 'appUrlOpen', {
        url: 'https://cafe.example/redirect_update_page?from=mail',
      }),
    );
    // The path of the link becomes the page after the #, and its query is dropped.
    await expect(page).toHaveURL(/#\/redirect_update_page$/);
    await expect
      .poll(() => phoneCalls(page, 'AppUpdate'))
      .toContainEqual(['openAppStore', { appId: '0000000000' }]);
  });

  test('the newest version does not lead to the store', async ({ page, stand }) => {
    await stand.answer('app-start', { patch: { app_variables: { 'app-update-immediate': '1' } } });
    // The only difference from the answer in the test before is the 1 in place of the 2, and with
    // it the store must stay closed.
    const getAppUpdateInfo = { currentVersionCode: '100', updateAvailability: 1 };
    await openApp(page, { phone: 'ios', answers: { AppUpdate: { getAppUpdateInfo, openAppStore: null } } });
    await expect.poll(() => phoneCalls(page, 'PushNotifications')).toContainEqual(['register', undefined]); // the last thing that the start does
    // The full list is compared: the app has asked about the version once and wanted nothing more
    // of this plugin.
    expect(await phoneCalls(page, 'AppUpdate')).toEqual([['getAppUpdateInfo', undefined]]);
  });
});
