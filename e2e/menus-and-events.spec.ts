import { DEMO_PHONE } from '../platform/guests';
import { askForCode, emitNative, nativeCalls, openApp } from './buyer';
import { ANDROID, expect, test } from './fixtures';
import { atRest } from './hand';
import { closeSheet } from './steps';

test('the server says what the menus hold and where they lead', async ({ page, stand }) => {
  await stand.answer('main-menu', {
    patch: {
      bottom_menu: [
        { action: 'home', title: 'Главная', icon: 'home' },
        { action: 'menu', title: 'Ещё', icon: 'burger_menu' },
      ],
      side_menu: [
        {
          action: 'url_external',
          action_param: `${stand.origin}/empty-plate.svg`,
          title: 'О нас',
          icon: 'chat-',
        },
        { action: 'url_external', action_param: 'javascript:alert(1)', title: 'Опасно', icon: 'info' },
      ],
    },
  });
  await openApp(page);
  const tabs = page.getByRole('navigation', { name: 'Разделы' });
  await expect(tabs.getByRole('button', { name: 'Главная' })).toHaveAttribute('aria-current', 'page');

  const more = tabs.getByRole('button', { name: 'Ещё' });
  const aboutUs = page.getByRole('button', { name: 'О нас' });
  await more.click();
  const opened = page.waitForEvent('popup');
  await aboutUs.click();
  await expect(await opened).toHaveURL(/empty-plate\.svg$/);
  await expect(aboutUs).toBeHidden();

  await more.click();
  const warning = page.waitForEvent('console', (message) => /not opened/.test(message.text()));
  await page.getByRole('button', { name: 'Опасно' }).click();
  await warning;
  expect(page.context().pages()).toHaveLength(2);
});

test('the side menu opens for a guest who does not wait, with a picture for every item', async ({ page }) => {
  await openApp(page);
  await page.getByRole('button', { name: 'Открыть меню' }).click();
  await expect(page.getByRole('button', { name: 'О нас' })).toBeInViewport({ ratio: 1 });
  const withoutPicture = () =>
    page
      .locator('.side-menu-item-icon, .bottom-menu-icon')
      .evaluateAll((icons) =>
        icons
          .filter((icon) => !getComputedStyle(icon, '::before').maskImage.includes('url('))
          .map((icon) => icon.className),
      );
  await expect.poll(withoutPicture).toEqual([]);
});

test('an action shows a page inside the app or asks the guest', async ({ page, stand }) => {
  await stand.answer('main-menu', {
    patch: {
      bottom_menu: [
        {
          action: 'url_internal',
          action_param: `${stand.origin}/empty-plate.svg`,
          title: 'Доставка',
          icon: 'map',
        },
        { action: 'cart', title: 'Корзина', icon: 'cart' },
      ],
    },
  });
  await openApp(page, { as: DEMO_PHONE });
  await page.getByRole('button', { name: 'Доставка' }).click();
  const sheet = page.locator('ion-modal');
  await expect(sheet.getByRole('heading', { name: 'Доставка' })).toBeVisible();
  await sheet.getByRole('button', { name: 'Назад' }).click();
  await expect(sheet).toHaveCount(0);

  await page.getByRole('button', { name: 'Корзина' }).click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('Ваша корзина пуста');
  await question.getByRole('button', { name: 'Отмена' }).click();
  await expect(question).toHaveCount(0);
});

test('the first page of a long document can be read while the next one is drawn', async ({ page, stand }) => {
  const address = `${stand.origin}/wine.pdf`;
  const wine = { action: 'url_internal', action_param: address, title: 'Вино', icon: 'info' };
  await stand.answer('main-menu', { patch: { bottom_menu: [wine] } });
  await page.route(address, (route) => route.fulfill({ contentType: 'application/pdf', body: twoPages() }));
  await openApp(page);
  await page.getByRole('button', { name: 'Вино' }).click();
  await page.waitForFunction(() => {
    const [canvas, placeholder] = ['canvas', '.bone'].map((name) => `app-pdf-view ${name}`);
    return document.querySelectorAll(canvas).length === 1 && !document.querySelector(placeholder);
  });
});

/** An empty page, and one whose lines take a while to draw. */
function twoPages(): string {
  const lines = '0 0 m 300 400 l S\n'.repeat(60_000);
  const page = (content: string) => `<</Type/Page/Parent 2 0 R/MediaBox[0 0 300 400]${content}>>`;
  return `%PDF-1.4
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Kids[3 0 R 4 0 R]/Count 2>> endobj
3 0 obj ${page('')} endobj
4 0 obj ${page('/Contents 5 0 R')} endobj
5 0 obj <</Length ${lines.length}>> stream
${lines}endstream endobj
trailer <</Root 1 0 R>>`;
}

test('a guest at a table finds the waiter in the place of the profile', async ({ page }) => {
  await page.addInitScript(() =>
    localStorage.setItem('OrderState', JSON.stringify({ deskNumber: '12', deskQrUrl: 'qr' })),
  );
  await openApp(page);
  await expect(page.getByRole('button', { name: 'Официант' })).toBeVisible();
});

test('the events service hears of the guest and may show a widget', async ({ page, stand }) => {
  await stand.answer('events-processor', {
    reply: { visitor_id: 'v', actions: [{ action: 'widget', params: { hash: 'summer', showId: '7' } }] },
  });
  const runtime = 'ecom.widget = { show: (hash, showId) => console.log("widget", hash, showId) }';
  await page.route('**/widget-js/bundle.js', (route) => route.fulfill({ body: runtime }));
  await page.clock.install();
  const shown = page.waitForEvent('console', (message) => message.text() === 'widget summer 7');
  await openApp(page, { as: DEMO_PHONE });
  await expect(page.getByRole('navigation', { name: 'Разделы' })).toBeVisible();
  const online = { ecom_event_name: 'ecom_online', ecom_app_name: 'Мобильное приложение' };
  const batches = async () => (await stand.calls('events-processor')).map(({ body }) => body);
  await page.clock.fastForward(6000); // the presence event comes every 5 s and takes along what waits
  await shown;
  await page.clock.fastForward(6000);
  await expect
    .poll(async () => (await batches()).flat())
    .toContainEqual(expect.objectContaining({ ...online, ecom_visitor_id: 'v' }));

  const token = (await stand.calls('main-page'))[0].headers['authorization'];
  expect(token).toMatch(/^[\w-]{36}$/);
  expect(JSON.stringify(await batches())).not.toContain(token);
  const [{ headers }] = await stand.calls('events-processor');
  expect(headers).not.toHaveProperty('authorization');
});

test('a popup waits until the code for the till is put away, and goes when its button leads to the menu', async ({
  page,
  stand,
}) => {
  const link = { type: 'link', link: '#/shop/category-list' };
  const toMenu = { id: '1', elementType: 'button', title: 'Новинки', label: 'Новинки', buttonAction: link };
  const settings = { elementsProps: [{ ...toMenu, size: { width: 300, height: 60 } }] };
  await stand.answer('widgets', { reply: { settings } });
  await stand.answer('main-page', { patch: { blocks: [{ type: 'balance' }] } }); // no widget of its own
  const actions = [{ action: 'widget', params: { hash: 'news', showId: '7' } }];
  await stand.answer('events-processor', { reply: { visitor_id: 'v', actions }, delay: 1000, times: 1 });
  const answered = page.waitForResponse('**/events-processor');
  await openApp(page, { as: DEMO_PHONE });
  await page.getByRole('navigation').getByRole('button', { name: 'Код' }).click();
  await answered;
  const popup = page.getByRole('button', { name: 'Новинки' });
  await page.waitForTimeout(2000); // it would be there by now
  await expect(popup).toBeHidden();
  await closeSheet(page);
  await popup.click();
  await expect(popup).toBeHidden();
  await page.getByRole('button', { name: 'Завтраки' }).click();
});

test('a form that is sent without a line arrives once, after the next start', async ({
  page,
  context,
  stand,
}) => {
  const forms = async () =>
    (await stand.calls('events-processor')).filter(({ body }) =>
      JSON.stringify(body).includes('ecom_popup_submit'),
    );
  await openApp(page, { as: DEMO_PHONE });
  await page.waitForFunction('window.ecom?.widget');
  await expect.poll(() => stand.calls('events-processor')).not.toEqual([]);
  await page.evaluate('ecom.widget.show("visit-form")');
  await page.getByLabel('Как вас зовут?').fill('Алсу');
  await page.getByRole('button', { name: 'Дальше' }).click();
  await page.getByLabel('Телефон').click();
  await page.keyboard.type('9001234567');
  await page.getByLabel('Согласен на обработку данных').locator('..').click();
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Отправить' }).click();
  await expect(page).toHaveURL(/offline$/);
  expect(await forms()).toEqual([]);
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Обновить' }).last().click();
  await expect.poll(forms, { timeout: 30_000 }).toHaveLength(1);
  await page.waitForTimeout(6000); // the next presence event
  expect(await forms()).toHaveLength(1);
  expect(JSON.stringify(await forms())).toContain('Алсу');
});

for (const opener of ['Войти', 'Открыть меню']) {
  test(`a widget takes what the guest types and closes first, though "${opener}" has opened something under it`, async ({
    page,
  }) => {
    await openApp(page);
    await page.getByRole('button', { name: opener, exact: true }).first().click();
    await page.locator('ion-modal.show-modal, ion-menu.show-menu').waitFor();
    await page.waitForFunction(
      'window.ecom?.widget && !document.getAnimations().some((one) => one.effect.getTiming().iterations === 1 && one.playState === "running")',
    );
    await page.evaluate('ecom.widget.show("visit-form")');
    const name = page.getByLabel('Как вас зовут?');
    await name.click();
    await page.keyboard.type('Ал');
    await page.evaluate(() => {
      // as a sheet does that opens now
      (document.activeElement as HTMLElement).blur();
      document.querySelector<HTMLElement>('ion-modal button, ion-menu button')?.focus();
    });
    await page.keyboard.type('су');
    await expect(name).toHaveValue('Алсу');
    await page.keyboard.press('Escape');
    await expect(name).toBeHidden();
    await expect(page.locator('ion-modal.show-modal, ion-menu.show-menu')).toBeVisible();
  });
}

test.describe('on an Android phone', () => {
  test.use(ANDROID);

  test('a link into the app shows its page, whatever lay open', async ({ page }) => {
    const tapLink = (path: string) =>
      emitNative(page, 'App', 'appUrlOpen', { url: `https://cafe.example${path}` });
    const sheet = page.locator('ion-modal');
    await openApp(page, { as: DEMO_PHONE, phone: 'android' });
    await page.getByRole('button', { name: 'Сообщения' }).click();
    await expect(sheet).toBeInViewport({ ratio: 1 });
    await tapLink('/promocode');
    await expect(sheet).toHaveCount(0);
    await expect(page.locator('app-promocode-page')).toBeInViewport();

    await emitNative(page, 'PushNotifications', 'pushNotificationActionPerformed');
    await expect(sheet).toBeInViewport({ ratio: 1 });
    await tapLink('/main');
    await expect(sheet).toHaveCount(0);
    await page.getByRole('button', { name: 'Открыть меню' }).last().click();
    await atRest(page.locator('ion-menu').getByRole('button', { name: 'О нас' }));
    await tapLink('/shop/product-list/breakfast');
    await expect(page.locator('ion-menu')).not.toHaveClass(/show-menu/);
    await expect(page.locator('app-shop-product-list')).toBeInViewport({ ratio: 1 });
  });

  test('a table’s link takes away the sheet that asks where the order goes', async ({ page }) => {
    const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
    await openApp(page, { as: DEMO_PHONE, phone: 'android' });
    await press('Меню');
    await press('Десерты');
    await page.getByRole('article', { name: 'Медовик' }).getByRole('button', { name: 'Добавить' }).click();
    await page.getByRole('radio', { name: 'Самовывоз' }).click();
    await emitNative(page, 'App', 'appUrlOpen', { url: 'https://cafe.example/main?qr-url-desk=table-7' });
    await expect(page.locator('app-shop-category-list')).toContainText('Столик 7');
    await expect(page.locator('ion-modal')).toHaveCount(0);
  });

  test('a tapped notification waits for the login in which a code is being typed', async ({ page }) => {
    const code = page.getByRole('textbox', { name: 'Код', exact: true });
    await openApp(page, { phone: 'android' });
    await expect.poll(() => nativeCalls(page, 'PushNotifications', 'register')).toHaveLength(1);
    await page.getByRole('button', { name: 'Войти' }).click();
    await askForCode(page);
    await code.pressSequentially('00');
    await emitNative(page, 'PushNotifications', 'pushNotificationActionPerformed');
    await code.pressSequentially('00');
    await page.getByRole('button', { name: 'Войти', exact: true }).click();
    await expect(page.locator('app-messages-list')).toBeInViewport();
  });

  test('a notification is announced over a sheet that still closes, and the server knows where to send the next', async ({
    page,
    stand,
  }) => {
    await openApp(page, { phone: 'android' });
    await expect.poll(() => nativeCalls(page, 'PushNotifications', 'register')).toHaveLength(1);
    await emitNative(page, 'PushNotifications', 'registration', { value: 'push-token' });
    await page.getByRole('button', { name: 'Войти' }).click();
    await expect(page.getByRole('dialog')).toBeInViewport({ ratio: 1 });
    await emitNative(page, 'PushNotifications', 'pushNotificationReceived');
    await expect(page.locator('ion-toast')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog'), 'the notice does not keep the sheet open').toHaveCount(0);
    await expect.poll(() => stand.calls('add-push-device')).toHaveLength(1);
    const [{ body }] = await stand.calls('add-push-device');
    expect(body).toMatchObject({ id: 'push-token', platform: 'android', version: '15' });
  });
});
