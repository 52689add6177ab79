/*
 * Checks the main page against a stand that answers for the server: its card, blocks, widgets and
 * pictures, the map that can take its place, and the move to another country. What the server will
 * say is set before the app opens or before the gesture that makes it ask. Of several rules for
 * one endpoint the last added goes first until its `times` are used up, and the tests of late or
 * failed pages rest on that. The start asks for the page twice, first without a city and then with
 * one, so a rule meant for a pull has to wait for both.
 */
import type { Page } from '@playwright/test';
import { PANTRY } from '../platform/brand/sale-points';
import { twoBrands } from '../platform/brand/variants';
import { pictures } from '../platform/endpoint';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { expect, test } from './fixtures';
import { answerAlert, closeSheet } from './steps';

const card = (page: Page) => page.locator('block-card-default');
const blocks = (page: Page) => page.locator('main-page-blocks');

test('a guest is asked to log in; a buyer sees the balance and finds the code for the till', async ({
  page,
}) => {
  await openApp(page);
  await expect(card(page).getByRole('button')).toHaveText('Войти');
  await expect(page.getByRole('button', { name: 'Казань' })).toBeVisible();
  await expect(blocks(page).getByRole('heading', { name: 'Рекомендуем приобрести' })).toBeVisible();
  await expect(page.getByText('Кофе в подарок')).toBeHidden();

  await openApp(page, { as: DEMO_PHONE });
  await expect(card(page).getByRole('button', { name: '1240' })).toBeVisible();
  await card(page).getByRole('button', { name: 'Показать код' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('the page of the city comes behind the first one, which stays where it is', async ({ page, stand }) => {
  await stand.answer('main-page', { delay: 1500, patch: { logo_raw: '' } });
  // Serves the first request at once; the rule above then holds for the second, which comes 1.5 s
  // late and without a logo.
  await stand.answer('main-page', { times: 1 });
  await openApp(page);
  const logo = card(page).locator('.logo');
  await expect(logo).toBeVisible();
  await expect.poll(async () => (await stand.calls('main-page')).map(({ body }) => body)).toHaveLength(2);
  // The logo has to be there still while the second answer is on its way; the next line then waits
  // until that answer takes it away.
  await expect(logo).toBeVisible();
  await expect(logo).toBeHidden();
  expect((await stand.calls('main-page'))[1].body).toEqual({ city_id: 'kazan' });
});

test('the first page stays where that of the city cannot be had', async ({ page, stand }) => {
  await stand.refuse('main-page', 'Кафе закрыто', { delay: 500 });
  await stand.answer('main-page', { times: 1 });
  const failure = page.waitForEvent('console', (message) => message.text().includes('Кафе закрыто'));
  await openApp(page);
  await failure;
  // Lets a frame and one more task go by after the failure. An error page would be drawn by then,
  // while a check made at once could pass too early.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
  await expect(card(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Попробовать снова' })).toBeHidden();
});

test('a failed page can be tried again, and then follows the city as ever', async ({ page, stand }) => {
  const cities = { kazan: 'Казань', samara: 'Самара' };
  await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
  await stand.refuse('main-page', 'Кафе закрыто', { times: 1 });
  await openApp(page);
  await page.getByRole('button', { name: 'Попробовать снова' }).click();
  await expect(card(page)).toBeVisible();

  await page.getByRole('button', { name: 'Казань' }).click();
  await page.getByRole('radio', { name: 'Самара' }).click();
  await page.getByRole('button', { name: 'Выбрать' }).click();
  await expect.poll(async () => (await stand.calls('main-page')).at(-1)?.body).toEqual({ city_id: 'samara' });
});

test('a pulled page loads again without going away', async ({ page, stand }) => {
  await openApp(page);
  await expect(card(page)).toBeVisible();
  // Both requests of the start have to be out first: the rule below is for the pull, and the third
  // call is then the pull's.
  await expect.poll(() => stand.calls('main-page')).toHaveLength(2);
  await stand.answer('main-page', { delay: 800, patch: { blocks: [{ type: 'balance' }] } });
  await page.getByRole('button', { name: 'Обновить' }).dispatchEvent('click');
  await expect.poll(() => stand.calls('main-page')).toHaveLength(3);
  // With 800 ms of delay the old block has to be seen while the new page loads; then it goes,
  // because the new page holds nothing but the balance.
  await expect(blocks(page).locator('main-page-block-with-buttons')).toBeVisible();
  await expect(blocks(page).locator('main-page-block-with-buttons')).toBeHidden();
  await expect(card(page)).toBeVisible();
});

test('a pull embeds a widget anew', async ({ page, stand }) => {
  await stand.answer('main-page', { patch: { blocks: [{ type: 'widget', widget_hash: 'evening-bread' }] } });
  await openApp(page);
  await expect.poll(() => stand.calls('main-page')).toHaveLength(2);
  const widget = page.getByText('Вечером хлеб дешевле');
  // Changes the text by hand in the drawn widget. If the pull kept the old node, this mark would
  // remain; the server's text coming back shows that the widget was built again.
  await widget.evaluate((node) => (node.textContent = 'Вчерашний'));
  await page.getByRole('button', { name: 'Обновить' }).dispatchEvent('click');
  await expect(widget).toBeVisible();
  await expect(page.getByText('Вчерашний')).toBeHidden();
});

test('the blocks below a widget stay where they are when it comes again, and move up when it is switched off', async ({
  page,
  stand,
}) => {
  const next = { type: 'text', text_content: { text: 'Ждём вас' } };
  const embedded = { type: 'widget', widget_hash: 'evening-bread' };
  await stand.answer('main-page', { patch: { blocks: [{ type: 'balance' }, embedded, next] } });
  const widget = page.getByText('Вечером хлеб дешевле');
  const placeBelow = async () => (await page.getByText('Ждём вас').boundingBox())?.y;
  await openApp(page);
  await expect(widget).toBeVisible();
  const place = await placeBelow();
  await stand.answer('widgets', { delay: 1000 });
  await page.reload();
  await page.getByText('Ждём вас').waitFor();
  // The text is there ahead of the widget, and already as low as before: the height must have been
  // kept from the last run.
  await expect(widget).toBeHidden();
  expect(await placeBelow()).toBe(place);
  await expect(widget).toBeVisible();
  expect(await placeBelow()).toBe(place);

  // A dropped answer and an empty one both leave the gap as it is in the run where they come. The
  // dropped one leaves it for the next start too; after the empty one the next start draws the
  // text higher.
  for (const rule of [{ drop: true }, { reply: {} }]) {
    await stand.answer('widgets', rule);
    const nothingCame = page.waitForEvent('console', (message) =>
      message.text().includes('Widget properties'),
    );
    await page.reload();
    await nothingCame;
    expect(await placeBelow()).toBe(place);
  }
  await page.reload();
  await expect.poll(placeBelow).toBeLessThan(place!);
});

test('a banner stays until its widget has come, which never opens by itself', async ({ page, stand }) => {
  const image = { image: 'x.svg', image_param: { width: 400, height: 200 }, title: 'Позовите друга' };
  const widget = { action: 'wexor_widget', action_param: 'invite-friend' };
  const block = { type: 'image_with_buttons', ...image, ...widget };
  await stand.answer('main-page', { patch: { blocks: [{ type: 'balance' }, block] } });
  // Kept in a variable, because `unroute` has to be given the same function that `route` got.
  const isLost = (url: URL) => url.pathname.endsWith('/widget-js/bundle.js');
  await page.route(isLost, (route) => route.abort());
  await openApp(page);
  const banner = blocks(page).getByRole('button', { name: 'Позовите друга' });
  await banner.click();
  await answerAlert(page, 'Не удалось открыть', 'Нет');
  await page.unroute(isLost);
  // No tap lies between the unblocking and this wait, so the script has to come by itself. The
  // earlier tap, answered with 'Нет', must not open the popup now.
  await page.waitForFunction('window.ecom.widget');
  const popup = page.getByText('По круассану на двоих');
  await page.waitForTimeout(1000); // a widget that opened by itself would be there
  await expect(popup).toBeHidden();

  await stand.answer('widgets', { delay: 1000, times: 2 });
  const late = page.waitForResponse(/widgets\/invite-friend/);
  await banner.click();
  await page.getByRole('button', { name: 'Войти' }).click();
  await late;
  await page.waitForTimeout(500);
  await expect(popup).toBeHidden(); // the guest has turned to the login
  await closeSheet(page);
  await banner.click();
  await expect(popup).toBeVisible();
  await expect(banner).toBeHidden();
});

test('a first page that fails says sorry; a failed pull says why, and takes nothing away', async ({
  page,
  stand,
}) => {
  const errors: string[] = [];
  page.on('console', (message) => /TypeError/.test(message.text()) && errors.push(message.text()));
  const sorryText = '<b style="color: rgb(1, 2, 3)">Простите</b>';
  await stand.answer('app-start', { patch: { app_variables: { 'errorPageOffline.sorryText': sorryText } } });
  await stand.refuse('main-page', 'Кафе закрыто', { times: 1 });
  await openApp(page);
  const again = page.getByRole('button', { name: 'Попробовать снова' });
  await expect.poll(async () => (await again.boundingBox())?.x).toBeGreaterThan(8);
  // A soft check is reported but lets the test go on, so a lost colour does not hide what the
  // retry and the pull do.
  await expect.soft(page.getByText('Простите')).toHaveCSS('color', 'rgb(1, 2, 3)');
  await again.click();
  await expect(card(page)).toBeVisible();
  await page.waitForTimeout(2000); // the page of the city has come by then
  // Armed this late because the request for the city's page would otherwise use up the single
  // refusal before the pull.
  await stand.refuse('main-page', 'Кафе закрыто', { times: 1 });
  await page.getByRole('button', { name: 'Обновить' }).dispatchEvent('click');
  await answerAlert(page, 'Кафе закрыто');
  await expect(card(page)).toBeVisible();
  await expect.soft(page.locator('.pull-to-refresh-material__icon')).toHaveCSS('display', 'block');
  expect(errors).toEqual([]);
});

test('a guest who comes back to the page again and again leaves no old one in memory', async ({ page }) => {
  const text = page.locator('main-page-block-text');
  // A round trip: the text blocks have to be gone before the way back, and the last block drawn
  // before a visit counts as finished.
  const visit = async () => {
    await page.evaluate(() => (location.hash = '#/content/list/journal'));
    await expect(text).toHaveCount(0);
    await page.evaluate(() => (location.hash = '#/main'));
    await text.getByText('Позовите друга').waitFor(); // the last block
  };
  const browser = await page.context().newCDPSession(page);
  const countNodes = async () => {
    // Garbage is collected first, so that the count holds nodes something still refers to. The
    // session speaks Chromium's own protocol, so the test needs that browser.
    await browser.send('HeapProfiler.collectGarbage');
    return (await browser.send('Memory.getDOMCounters')).nodes;
  };
  await openApp(page);
  // Two visits warm the app up, so what it loads once and keeps is not taken for a leak. Two more
  // may then add fewer than 250 nodes.
  for (let i = 0; i < 2; i++) await visit();
  const nodes = await countNodes();
  for (let i = 0; i < 2; i++) await visit();
  await expect.poll(countNodes).toBeLessThan(nodes + 250); // less than one page has
});

// Each row gives the fill of the picture, the colour of the page behind it and the colour the
// heading must get. The dark picture calls for white text though the page is white, the light one
// for dark text though the page is dark; where the picture is clear, the page decides.
for (const [picture, page, text] of [
  ['#101018', '#ffffff', 'rgb(255, 255, 255)'],
  ['#fff8ee', '#141414', 'rgb(29, 27, 26)'],
  ['none', '#ffffff', 'rgb(29, 27, 26)'], // clear, as between the beans of a pattern
])
  test(`texts can be read on a picture of ${picture} before a page of ${page}`, async ({
    page: app,
    stand,
  }) => {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path fill="${picture}" d="M0 0h9v9H0"/></svg>`;
    // Without the encoding, the '#' of the fill would start a URL fragment and cut the picture
    // short.
    const backgroundImage = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    await stand.answer('app-start', { patch: { style: { backgroundImage, mainPageBackgroundColor: page } } });
    await openApp(app);
    await expect(blocks(app).getByRole('heading', { name: 'Рекомендуем приобрести' })).toHaveCSS(
      'color',
      text,
    );
  });

test('a recommended product without a picture keeps its place', async ({ page, stand }) => {
  const cashbox_products = [
    { id: '1', name: 'Раф', images_url: [`${stand.origin}/pictures/raf.svg`] },
    { id: '2', name: 'Пакет' },
  ];
  // Two slides to a view put both products side by side, so their names can be compared in height.
  const slider_options = { show_slider_mode: 'all', slides_per_view: '2' };
  await stand.answer('main-page', {
    patch: { blocks: [{ type: 'slider', slider_options, cashbox_products }] },
  });
  await openApp(page);
  const top = async (name: string) => (await blocks(page).getByText(name).boundingBox())!.y;
  await expect.poll(async () => (await top('Раф')) - (await top('Пакет'))).toBeCloseTo(0, 0);
});

for (const [width, deviceScaleFactor] of [
  [390, 3],
  [800, 1],
]) {
  test.describe(`at ${width} px of ${deviceScaleFactor} dots each`, () => {
    test.use({ viewport: { width, height: 800 }, deviceScaleFactor });

    test('the picture of the balance card has a dot for each', async ({ page }) => {
      await openApp(page);
      const sharpness = () =>
        card(page)
          .locator('.logo')
          .evaluate(async ({ currentSrc, clientWidth }: HTMLImageElement) => {
            // The `naturalWidth` of an image chosen from a srcset is corrected for its density, so
            // the file is loaded again on its own to learn its true width. At 3 dots a logo 100 px
            // wide needs a file of 300: 300 / (100 * 3) = 1.
            const file = Object.assign(new Image(), { src: currentSrc });
            await file.decode().catch(() => undefined);
            return file.naturalWidth / (clientWidth * devicePixelRatio);
          });
      await expect.poll(sharpness).toBeGreaterThan(0.95);
    });
  });
}

test.describe('on a screen of 400 px', () => {
  test.use({ viewport: { width: 400, height: 800 } });

  test('a picture keeps its proportions between the margins', async ({ page, stand }) => {
    const block = {
      type: 'image_with_buttons',
      image: `${stand.origin}/pictures/promo-1.svg`,
      image_param: { width: 600, height: 300 },
      style: { marginHorizontal: '10', borderWidthHorizontal: null, borderColor: 'red' }, // as odd servers write it
    };
    await stand.answer('main-page', { patch: { blocks: [block] } });
    await openApp(page);
    const { width, height } = (await page.locator('#main-page-block-image .block').boundingBox())!;
    // 400 less two margins of 10 is 380, and 380 * 300 / 600 is 190. The border without a width
    // adds nothing, in spite of its colour.
    expect([width, height]).toEqual([380, 190]);
  });
});

test('a shop that shows its places instead finds them by a part of their address', async ({
  page,
  stand,
}) => {
  await stand.answer('app-start', { patch: { app_settings: { main_page_type: 3 } } });
  await openApp(page);
  const places = page.locator('main-page-map .sale-point');
  await expect(places.first()).toContainText('Доставка');
  await expect(page.locator('yandex-map > *').first()).toBeVisible();
  const search = page.getByPlaceholder('Улица, метро, название ресторана');
  expect(await places.count()).toBeGreaterThan(3);
  // Scrolled to the end on purpose: a search has to bring the first match back into view. Lower or
  // upper case in the searches must make no difference.
  await places.last().scrollIntoViewIfNeeded();
  await search.fill('сдобрина');
  await expect(places.first()).toBeInViewport({ ratio: 0.9 });
  await search.fill('ПУШКИНА');
  await expect(places).toHaveCount(1);
  await search.fill('пушкина 100');
  await expect(page.getByText('Ничего не найдено')).toBeInViewport();
});

test('the map follows a city that the server names late, though it may have no café', async ({
  page,
  stand,
}) => {
  await stand.answer('app-start', { patch: { app_settings: { main_page_type: 3 } } });
  // The `!` is for the compiler, which can't see that the promise runs its function at once and
  // sets `nameCity` before it is called.
  let nameCity!: () => void;
  const isTime = new Promise<void>((resolve) => (nameCity = resolve));
  // Holds back the request whose answer names the city until `nameCity` is called, so the map is
  // first drawn for no city.
  await page.route('**/get-state*', (route) => isTime.then(() => route.continue()));
  await openApp(page);
  const places = page.locator('main-page-map .sale-point');
  await expect(places.first()).toBeVisible();
  // Set before the city is named, so that the second request meets it. A list of null has to clear
  // the map, not leave the old places.
  await stand.answer('sale-point-list', { patch: { sale_point_list: null } });
  nameCity();
  await expect
    .poll(async () => (await stand.calls('sale-point-list')).map(({ body }) => body))
    .toEqual([{}, { city_id: 'kazan' }]);
  await expect(places).toHaveCount(0);
});

test('after a restart the map shows the cafés of the brand whose dish is in the cart', async ({
  page,
  stand,
}) => {
  const patch = { app_settings: { main_page_type: 3 }, shop_settings: twoBrands(pictures(stand.origin)) };
  await stand.answer('app-start', { patch });
  const bottom_menu = [{ action: 'shop', action_param: PANTRY, title: 'Лавка' }];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
  await page.locator('app-bottom-menu').getByRole('button', { name: 'Лавка' }).click();
  await page.getByRole('button', { name: 'К чаю' }).click();
  const box = page.getByRole('article', { name: 'Большая коробка' });
  await box.getByRole('button', { name: 'Добавить' }).click();
  await page.getByRole('radio', { name: 'Самовывоз' }).click();
  await page.getByRole('button', { name: 'Выбрать адрес самовывоза' }).click();
  await page.getByRole('button', { name: 'Лавка на Татарстане' }).click();
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expect(page.getByRole('button', { name: 'Оформить заказ' })).toBeVisible();
  // A change of the hash alone keeps the document, so the reload is what makes this a real start.
  await page.goto(page.url().replace(/#.*/, '#/main'));
  await page.reload();
  const places = page.locator('main-page-map .sale-point');
  await expect(places).toContainText(['Лавка на Кремлёвской', 'Лавка на Татарстане']);
});

test('the app moves to another country, and starts there afresh', async ({ page, stand }) => {
  const organizations = [
    { id: 'organisation-ru', name: 'Россия', countryCode: 'RU' },
    { id: 'organisation-kz', name: 'Казахстан', countryCode: 'KZ' },
  ];
  await stand.surround({ globals: { ORGANIZATIONS: JSON.stringify(organizations) } });
  await openApp(page);
  await page.getByRole('radio', { name: 'Россия' }).click();
  await page.getByRole('button', { name: 'Подтвердить' }).click();

  await page.getByRole('button', { name: 'Россия' }).click();
  const choose = page.getByRole('button', { name: 'Выбрать' });
  await expect(choose).toBeDisabled();
  await page.getByRole('radio', { name: 'Казахстан' }).click();
  // A refused logout has to stop the move; the choice stays made, so the next try needs no new tap
  // on the country.
  await stand.refuse('logout', 'Попробуйте позже', { times: 1 });
  await choose.click();
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await answerAlert(page, 'Попробуйте позже');
  // Unlike the logout, a `set-state` that keeps failing must not hold up the move.
  await stand.refuse('set-state', 'Сбой');
  await choose.click();
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await expect(page.getByRole('button', { name: 'Казахстан' })).toBeVisible();
  expect(await stand.calls('logout')).toHaveLength(2);
  // The page's frame is drawn while the first question is still on its way.
  const askedFor = async () => (await stand.calls('app-start')).at(-1)?.headers['organizationid'];
  await expect.poll(askedFor).toBe('organisation-kz');
});
