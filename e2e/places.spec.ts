/*
 * Drives the app in a browser through the choice of a place: a delivery address that is typed,
 * picked on the map or put together from lists, a take-away café, and the pages of the cafés. A
 * test first sets the answers on `stand` and any stubs the page must start with, then opens the
 * app, acts through the visible Russian names, and compares the screen with the requests that the
 * stand has recorded. Faults in the maps service are made later, by replacing functions of `ymaps`
 * in the running page. The clock is shared by stand and page, so opening hours come out the same
 * on each run.
 */
import type { Locator, Page } from '@playwright/test';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { answerAlert, fromMenu, typeWhileSending } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

/**
 * The expected hours hang on this weekday: at this hour the café on Ершова is closed for the day,
 * and 24 hours later it has hours again.
 */
const MONDAY_NOON = '2025-12-22T12:00:00+03:00';

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: MONDAY_NOON });
  // Installed before the app opens, so that its timers run on this clock; `runFor` and
  // `fastForward` in the tests depend on it.
  await page.clock.install({ time: MONDAY_NOON });
});

/**
 * A string name matches any part of the accessible name, so 'на Ершова' finds a whole row with its
 * hours. A click fails if two buttons match, so names must be long enough to tell them apart.
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name });
/**
 * Sheets can lie over one another; the last in the document is taken as the one on top.
 */
const sheet = (page: Page) => page.locator('ion-modal').last();
const pins = (page: Page) => page.locator('yandex-map').getByRole('button', { name: 'Точка на карте' });
/**
 * Gives the bodies in the order of the calls. `toMatchObject` also compares the length of an
 * array, so the expectations on this list count the requests too: one call too many fails the
 * test.
 */
const saved = async (stand: Stand) =>
  (await stand.calls('shop-shipping-address-add')).map(({ body }) => body);

/** From the order page; `start` is laid over the café's settings. */
async function addAddress(page: Page, stand: Stand, start = {}): Promise<void> {
  // Has to be set before the app opens, or the start would be answered without the patch.
  await stand.answer('app-start', { patch: start });
  await openWithCart(page, { syrniki: 2 }, { at: '#/shop/order', place: DELIVERY });
  await button(page, 'Выбрать адрес').click();
  await button(page, 'Добавить адрес').click();
}

/** The pin, which was in the centre, then stands on another street. */
async function moveMap(page: Page): Promise<void> {
  // Mouse coordinates are those of the viewport, so the map's own corner is added. The map must
  // already be on the screen: without a box, `map.x` throws.
  const map = (await page.locator('yandex-map').boundingBox())!;
  await page.mouse.move(map.x + 250, map.y + 100);
  await page.mouse.down();
  // Drags by 20 pixels in four moves, so that the map sees a drag and not one jump. Nothing here
  // waits for the new address; the caller does that, or saves before it has come.
  await page.mouse.move(map.x + 250, map.y + 120, { steps: 4 });
  await page.mouse.up();
}

/** The phone finds itself only with `findPhone()`. */
async function findPhoneLater(page: Page, [latitude, longitude]: [number, number]): Promise<void> {
  // An init script runs at the next page load, so this must be called before the app opens.
  // Callbacks are queued and none is answered until `findPhone()`; the error callback and the
  // timeout are dropped, so the app hears of no failure either. The queue is not emptied: a second
  // `findPhone()` would answer the same callbacks again.
  await page.addInitScript(`{
    const coords = { latitude: ${latitude}, longitude: ${longitude}, accuracy: 5 };
    const asked = [];
    navigator.geolocation.getCurrentPosition = (found) => asked.push(found);
    window.findPhone = () => asked.forEach((found) => found({ coords, timestamp: Date.now() }));
  }`);
}

test('an address is picked on the map and chosen; one outside the zones is saved, and told so', async ({
  page,
  stand,
}) => {
  await addAddress(page, stand);
  const line = page.getByRole('textbox', { name: 'Адрес' });
  await expect(line).toHaveValue(/Казань, улица Баумана/); // where the guest is
  await expect(page.locator('yandex-map [data-area]')).toHaveCount(3);

  await moveMap(page);
  await expect(line).toHaveValue(/Чистопольская/);

  await line.fill('пушкина 12к2с1');
  await button(page, 'Казань, улица Пушкина, 12к2с1').click();
  await page.getByLabel('Квартира').fill('5');
  await button(page, 'Сохранить').click();
  const pushkin = page.getByRole('radio', { name: 'улица Пушкина 12к2с1, кв. 5' });
  await expect(pushkin).not.toBeChecked();
  // The typed '12к2с1' must arrive split: house 12, `bld` 2, `str` 1.
  expect(await saved(stand)).toMatchObject([{ city: 'Казань', house: '12', bld: '2', str: '1' }]);

  await button(page, 'Добавить адрес').click();
  // The second form starts again from where the guest is, not from the address saved before.
  await expect(line).toHaveValue(/Баумана/);
  await line.fill('лесная 5');
  // Holds back each answer of the search by 1.5 seconds, so that the tap on save comes before it.
  // The original is kept in a constant first, or the replacement would call itself.
  await page.evaluate(`{
    const { geocode } = ymaps;
    ymaps.geocode = (...request) => new Promise((found) => setTimeout(() => found(geocode(...request)), 1500));
  }`);
  await button(page, 'Мирный, Лесная улица, 5').click();
  await button(page, 'Сохранить').click(); // before the house is found
  await page.getByRole('radio', { name: 'Лесная' }).click();
  await answerAlert(page, 'По этому адресу мы пока не доставляем');
  // `slice(1)` leaves out the address on Пушкина. Exactly two more requests must follow, in this
  // order, and the two spaces in the second city are compared as they stand.
  expect((await saved(stand)).slice(1)).toMatchObject([{ city: 'Мирный' }, { city: 'Казань,  Мирный' }]);

  await button(page, 'Выбрать адрес').click();
  await pushkin.click();
  await expect(button(page, 'Выбрать адрес')).toContainText('улица Пушкина 12к2с1');
});

test('the house under the pin is saved, though the line was broken when the pin came there', async ({
  page,
  stand,
}) => {
  await addAddress(page, stand);
  // Waits for the first address before the search is broken; otherwise that first lookup could
  // fail too, and the test would begin from another state.
  await expect(page.getByRole('textbox', { name: 'Адрес' })).toHaveValue(/Баумана/);
  await page.evaluate(`{
    const { geocode } = ymaps;
    ymaps.geocode = () => Promise.reject(new Error('offline'));
    window.mendLine = () => (ymaps.geocode = geocode);
  }`);
  await moveMap(page);
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'Проверьте стабильность подключения');
  await page.evaluate('mendLine()');
  await button(page, 'Сохранить').click();
  // One address on this street is in the list beforehand, so the new one makes two.
  await expect(page.getByRole('radio', { name: 'Чистопольская' })).toHaveCount(2);
  // One request in all: the save that ended in the alert has sent none.
  expect(await saved(stand)).toMatchObject([{ street: expect.stringContaining('Чистопольская') }]);
});

test('the house at which the map comes to rest is saved, though it still rolled on at the tap', async ({
  page,
  stand,
}) => {
  await addAddress(page, stand);
  await expect(page.getByRole('textbox', { name: 'Адрес' })).toHaveValue(/Баумана/);
  // Each search now waits until `answerSearch()` is called, and a newer search overwrites that
  // function with its own. `setCenter` is wrapped to get hold of the map object; it is a plain
  // function and not an arrow because it needs the map as `this`.
  await page.evaluate(`{
    const { geocode } = ymaps;
    const { setCenter } = ymaps.Map.prototype;
    ymaps.geocode = async (...request) => {
      await new Promise((answer) => (window.answerSearch = answer));
      return geocode(...request);
    };
    ymaps.Map.prototype.setCenter = function (...place) {
      window.map = this;
      return setCenter.apply(this, place);
    };
  }`);
  await moveMap(page);
  await button(page, 'Сохранить').click();
  // The first search's release is kept before 'actionend' is fired, since a search begun by that
  // event replaces `answerSearch`. Then the outdated search is answered while the newer one still
  // waits.
  await page.evaluate(`{
    const first = answerSearch;
    map.events.fire('actionend');
    first();
  }`);
  // A request that must not come can't be waited for, so the test gives it 300 ms to show up.
  // Without the pause the empty list would prove nothing.
  await page.waitForTimeout(300);
  expect(await saved(stand)).toEqual([]);
  await page.evaluate('answerSearch()');
  // Polled, because nothing on the screen is awaited here that would show the request has been
  // recorded.
  await expect.poll(() => saved(stand)).toMatchObject([{ street: expect.stringContaining('Чистопольская') }]);
});

test('the address is the one that the guest has chosen or typed, and not where the phone finds itself later', async ({
  page,
  stand,
}) => {
  // Before `addAddress`, which opens the page: the stub works from the next load on.
  await findPhoneLater(page, [55.79, 49.11]);
  await addAddress(page, stand);
  const line = page.getByRole('textbox', { name: 'Адрес' });
  await line.fill('пушкина 12');
  await button(page, 'Казань, улица Пушкина, 12').click();
  await expect(line).toHaveValue('Казань, улица Пушкина, 12');
  await page.evaluate('findPhone()');
  // Lets the timers of one second fire, so that a late move to the phone's place would be seen.
  // Without it the next check could pass before the app had reacted.
  await page.clock.runFor(1000);
  await expect(line).toHaveValue('Казань, улица Пушкина, 12');

  await line.fill('чистопольская 7к1, кв 48');
  await button(page, 'Сохранить').click(); // another house than under the pin: the guest sees it first
  await expect(line).toHaveValue('Казань, улица Чистопольская, 7к1');
  await button(page, 'Сохранить').click();
  await expect(page.getByRole('radio', { name: 'улица Чистопольская 7к1, кв. 48' })).toBeVisible();
  // The first tap on save only put the found house into the line; a request from it would make two
  // here. The flat, 48, is gone from the line but kept for the address.
  expect(await saved(stand)).toMatchObject([{ house: '7', bld: '1' }]);
});

test("an address is made of the till's city and street, without the maps service", async ({
  page,
  stand,
}) => {
  // Long enough to show whether the whole list gets drawn; a street without an `id` is added at
  // its end.
  const streets = Array.from({ length: 5000 }, (_, id) => ({ id, name: `Линия ${id}` }));
  await page.route('**/map.js*', (route) => route.abort());
  await stand.answer('iiko-city-list', {
    patch: {
      list: [
        { id: 1, name: 'Арск' },
        { id: 2, name: 'Казань' },
      ],
    },
  });
  await stand.answer('iiko-street-list', { patch: { list: [...streets, { name: 'Малый проспект' }] } });
  await addAddress(page, stand, {
    app_settings: { add_address_type: 1 },
    shop_settings: { is_iiko_integration: true },
  });
  const [city, street] = ['Выберите город', 'Выберите улицу'].map((name) =>
    page.getByRole('combobox', { name }),
  );
  // Exact, since a label that merely contains these letters would match as well.
  const house = page.getByLabel('Дом', { exact: true });

  await city.click();
  await page.getByRole('option', { name: 'Арск' }).click();
  // The streets open by themselves once the city is chosen. Exact, because 'Линия 1' is also part
  // of 'Линия 10' and 'Линия 100'.
  await page.getByRole('option', { name: 'Линия 1', exact: true }).click();
  await expect(house).toBeFocused();
  await house.fill('7');

  await city.click();
  await page.getByRole('option', { name: 'Казань' }).click();
  await expect(page.getByRole('option', { name: 'Линия 2', exact: true })).toBeVisible();
  // Another city takes the street away, and the house field with it. The 7 typed before is kept,
  // though: it is not typed again, yet stands in the saved address.
  await expect(house).toHaveCount(0);
  // Of 5001 streets fewer than 30 may be in the document. `count()` does not wait, so the visible
  // option above has to come first.
  expect(await page.getByRole('option').count()).toBeLessThan(30);
  await street.fill('пр');
  await page.getByRole('option', { name: 'Малый проспект' }).click();
  await button(page, 'Сохранить').click();
  await page.getByRole('radio', { name: 'Казань, Малый проспект 7' }).click();
  await expect(button(page, 'Выбрать адрес')).toContainText('Малый проспект 7');
});

test('an address whose answer was lost stands in the list once, with all that was typed', async ({
  page,
  stand,
}) => {
  // The first answer is lost after a second, which leaves `typeWhileSending` time to act while the
  // request is under way. From the second request on, the stand answers as usual.
  await stand.answer('shop-shipping-address-add', { lose: true, delay: 1000, times: 1 });
  // Without `is_iiko_integration` city and street are plain text fields and not lists.
  await addAddress(page, stand, { app_settings: { add_address_type: 1 } });
  const flat = page.getByLabel('Квартира');
  await page.getByLabel('Город').fill('Казань');
  await page.getByLabel('Улица').fill('Пушкина');
  await page.getByLabel('Дом', { exact: true }).fill('12');
  await flat.fill('5');
  await typeWhileSending(flat, button(page, 'Сохранить'));
  await answerAlert(page, 'Проверьте стабильность подключения');
  await expect(flat).toHaveValue('5');
  await button(page, 'Сохранить').click();
  await expect(page.getByRole('radio', { name: 'Пушкина 12, кв. 5' })).toHaveCount(1);
  expect(await saved(stand)).toMatchObject([{ apartment: '5' }]);
});

test('a take-away point is chosen from the list, and another from the map', async ({ page }) => {
  await openWithCart(page, { syrniki: 2 }, { at: '#/shop/order' });
  await button(page, 'Выбрать адрес').click();
  const rows = page.locator('app-sale-point-rows .row');
  await expect(rows.first()).toContainText(/на Баумана.*253 м/);
  await page.getByRole('searchbox', { name: 'улица, название' }).fill('окошко');
  await expect(rows).toHaveCount(1);
  await button(rows, 'на Декабристов').click();
  await expect(rows).toHaveCount(0);
  await expect(button(page, 'Выбрать адрес')).toContainText('на Декабристов');

  await button(page, 'Выбрать адрес').click();
  await button(page, 'На карте').click();
  await expect(pins(page)).toHaveCount(6); // five with a page of their own, and the guest
  await page.getByRole('searchbox', { name: 'улица, название' }).fill('побед');
  // The search leaves one café of five, and the guest's own pin stays: two. The café's pin comes
  // first, so `first()` opens its sheet.
  await expect(pins(page)).toHaveCount(2);
  await pins(page).first().click();
  await expect(sheet(page)).toContainText('Открыто с 08:30 до 21:30');
  await button(sheet(page), 'Выбрать').click();
  await expect(page.locator('yandex-map')).toHaveCount(0);
  await expect(button(page, 'Выбрать адрес')).toContainText('на Победы');
});

test('no café moves under a finger when the phone finds itself late, and of two taps the later one counts', async ({
  page,
  stand,
}) => {
  await findPhoneLater(page, [55.754, 49.207]);
  await openWithCart(page, { syrniki: 2 }, { at: '#/shop/order' });
  const place = button(page, 'Выбрать адрес');
  const rows = page.locator('app-sale-point-rows .row');
  await place.click();
  await expect(rows.first()).toContainText('на Баумана');
  // `tap()` would press and release at once. Raw touch events, which need Chromium, let the phone
  // be found while the finger is still down.
  const finger = await page.context().newCDPSession(page);
  const { x, y } = (await button(page, 'на Ершова').boundingBox())!;
  await finger.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + 20, y: y + 5 }],
  });
  await page.evaluate('findPhone()');
  // The distance in the last row shows that the position has reached the list. Победы is still
  // last here, though it is the nearest: the rows are sorted anew at the next opening.
  await expect(rows.last()).toContainText(/на Победы.*\d м/);
  expect(await button(page, 'на Ершова').boundingBox()).toMatchObject({ x, y });
  // The end of a touch carries no points; the tap counts for the button on which it began.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect(place).toContainText('на Ершова');

  // Three seconds, so that the first choice is still being sent when the second tap comes one
  // second later.
  await stand.answer('set-state', { delay: 3000 });
  await place.click();
  await expect(rows.first()).toContainText('на Победы'); // the nearest
  await button(rows, 'на Декабристов').tap();
  await expect(rows.getByLabel('Загрузка')).toBeVisible();
  await page.waitForTimeout(1000);
  await button(rows, 'на Пушкина').tap();
  await expect(rows).toHaveCount(0);
  await expect(place).toContainText('на Пушкина');
  // The last request must carry the later choice, wherever in its body the name stands.
  expect(JSON.stringify((await stand.bodies('set-state')).at(-1))).toContain('pushkina');
});

test('the map form says that the maps service is missing, and works once it has come; so do the lists', async ({
  page,
  stand,
}) => {
  await page.route('**/map.js*', (route) => route.abort());
  await addAddress(page, stand);
  const line = page.getByRole('textbox', { name: 'Адрес' });
  await line.fill('пушкина 12');
  await button(page, 'Сохранить').dblclick();
  await answerAlert(page, 'Проверьте стабильность подключения');
  await expect(page.locator('yandex-map')).toHaveText('Карта не загрузилась');

  // The page is not loaded again: the app has to ask for the maps script anew by itself.
  await page.unroute('**/map.js*');
  // Misspelt on purpose: the service now answers but finds nothing, which must give another
  // message than a lost connection.
  await line.fill('пушкена 12');
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'Адрес не найден. Выберите его из подсказок или на карте.');
  await line.fill('пушкина 12');
  // The first save puts the found house into the line for the guest to see, the second one stores
  // it.
  await button(page, 'Сохранить').click();
  await expect(line).toHaveValue('Казань, улица Пушкина, 12');
  await page.getByLabel('Квартира').fill('5');
  await button(page, 'Сохранить').click();
  await expect(page.getByRole('radio', { name: 'улица Пушкина 12, кв. 5' })).toBeVisible();
  await page.getByRole('radio', { name: 'Чистопольская' }).click();
  await expect(button(page, 'Выбрать адрес')).toContainText('Чистопольская');

  await page.getByRole('radio', { name: 'Самовывоз' }).click();
  await button(page, 'Выбрать адрес самовывоза').click();
  await button(page, 'На карте').click();
  await button(page, 'Списком').click();
  await button(sheet(page), 'на Декабристов').click();
  await expect(button(page, 'Выбрать адрес')).toContainText('на Декабристов');
});

test('the menu leads to the cafés, with the same hours at each visit, and a pin to the page of one', async ({
  page,
}) => {
  await openApp(page);
  // The second round comes back to the same list, where hours added twice would show. The text of
  // the next element follows '23:00' without a space, so the match also proves that nothing stands
  // after the last interval.
  for (let visit = 0; visit < 2; visit++) {
    if (visit) await button(page, 'Назад').click();
    await fromMenu(page, 'Кафе рядом');
    await expect(button(page, 'на Декабристов')).toContainText(
      'Открыто с 07:00 до 20:00, с 21:00 до 23:00Сдобрина',
    );
  }
  await expect(button(page, 'на Пушкина')).toContainText('Круглосуточно');
  await expect(button(page, 'на Ершова')).toContainText('Сегодня не работает');
  await page.clock.fastForward('24:00:00'); // the phone lay there overnight
  await expect(button(page, 'на Ершова')).toContainText('с 09:00 до 20:00');

  await button(page, 'На карте').click();
  await page.getByRole('searchbox').fill('ершова');
  await expect(pins(page)).toHaveCount(1);
  await pins(page).click();
  await button(page, 'Подробнее').click();
  await expect(sheet(page).locator('iframe')).toHaveAttribute('height', '312');
  // One tap must close the café's page and also the sheet of the pin beneath it.
  await button(sheet(page), 'Закрыть').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('links open the map of a long list and the page of one café, also after a failure', async ({
  page,
  stand,
}) => {
  const sale_point_list = Array.from({ length: 60 }, (_, id) => ({ id, name: `Кафе №${id}` }));
  await stand.answer('sale-point-list', { patch: { sale_point_list } });
  // Refuses the first request; the list of 60 is then there for the repeated one.
  await stand.refuse('sale-point-list', 'Список не готов', { times: 1 });
  await openApp(page, { at: '#/sale_point/list?openList=false' });
  await answerAlert(page, 'Список не готов');
  await button(page, 'Попробовать снова').click();
  await expect(pins(page)).toHaveCount(1);
  await button(page, 'Списком').click();
  // Rows are added as the list is scrolled, so the last row changes from round to round. Each
  // round scrolls to the present last one and looks for №59 for just 200 ms, then goes on without
  // a pause.
  await expect(async () => {
    await page.locator('app-sale-point-rows .row').last().scrollIntoViewIfNeeded();
    await expect(button(page, 'Кафе №59')).toBeVisible({ timeout: 200 });
  }).toPass({ intervals: [0] });

  // A new hash changes the route without loading the page again, as a link opened in the running
  // app would.
  await page.evaluate("location.hash = '#/sale_point/show/baumana/info'");
  await expect(page.getByRole('heading', { name: 'Сдобрина на Баумана' })).toBeVisible();
  await page.getByRole('radio', { name: 'На карте' }).click();
  await button(page.locator('yandex-map'), 'Сдобрина на Баумана').click();
  await expect(page.locator('yandex-map').last()).toContainText('улица Баумана, 31БВход со двора');

  await page.evaluate("location.hash = '#/sale_point/show/nowhere/info'");
  await answerAlert(page, 'Кафе не найдено');
  await expect(button(page, 'Попробовать снова')).toBeVisible();
});
