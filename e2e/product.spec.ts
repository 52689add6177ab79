/*
 * Drives the product sheets of the shop in a browser and checks them from both ends: what the
 * guest sees, and what the cart calculation was asked for. The stand answers for the server, so a
 * test patches, delays or refuses a reply before the load or tap that will request it. Sheets pile
 * up as ion-modal elements with the newest last, which is why the helpers reach for the last
 * match. Many taps are deliberately doubled, and the counts or totals that follow show that one
 * tap took effect.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { openWithCart } from './cart';
import { ANDROID, expect, type Stand, test } from './fixtures';
import { chooseForCombo, chooseTakeAway, closeSheet, expectNoSheet, openProduct } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

/**
 * One moment for both the stand and the page. The offset is part of it, so it means 09:00 UTC
 * whatever the zone of the machine that runs the tests.
 */
const NOON = '2025-12-26T12:00:00+03:00';

/**
 * Names match by substring here, and several open sheets may hold the same label. The last match
 * in document order is the one on the newest sheet; without last() a second match would make the
 * click fail.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name }).last();
/**
 * Gives undefined until the first calculation has been requested, so callers either poll it or
 * first wait for a total that only a finished calculation can show.
 */
const lastCart = async (stand: Stand) => (await stand.calls('shop-calc-cart')).at(-1)?.body;

/** Drags the sheet on top by its handle. */
async function swipeDown(page: Page): Promise<void> {
  // The box is null while the wrapper is not visible, and the destructuring then throws, so a
  // sheet must already be showing when this is called.
  const { x, y, width } = (await page.locator('ion-modal').last().locator('.modal-wrapper').boundingBox())!;
  await page.mouse.move(x + width / 2, y + 10);
  await page.mouse.down();
  // The press lands 10 px below the top edge and the release 500 px below it, a pull of 490 px.
  // The ten intermediate moves make it a drag that gesture code can follow instead of a single
  // jump.
  await page.mouse.move(x + width / 2, y + 500, { steps: 10 });
  await page.mouse.up();
}

test.beforeEach(async ({ page, stand }) => {
  test.slow(); // many taps through many sheets
  await stand.surround({ now: NOON });
  // A fixed time freezes what Date returns but leaves timers running, so the delays and debounces
  // of the page still elapse.
  await page.clock.setFixedTime(NOON);
});

test('a coffee goes into the cart as the guest has made it, once, and opens like that after a reload', async ({
  page,
  stand,
}) => {
  await openApp(page, { at: '#/shop/product-list/coffee', as: DEMO_PHONE });
  await openProduct(page, 'Капучино');
  await chooseTakeAway(page);
  const vanilla = page.getByRole('group', { name: 'Ваниль' });
  await page.getByRole('radio', { name: 'Овсяное' }).click();
  await vanilla.getByRole('button', { name: 'Добавить' }).click();
  // Добавить puts in the first portion and this tap the second. Two is the limit, so the button
  // must then be disabled, and the order carries 'syrups-vanilla': 2.
  await vanilla.getByRole('button', { name: 'Больше' }).click();
  await expect(vanilla.getByRole('button', { name: 'Больше' })).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Маршмеллоу' }).check();

  await page.locator('app-related-recommendation').getByRole('button', { name: '190 ₽' }).click();
  await expect(page.getByText('В корзине: Булочка')).toBeVisible();
  await page.locator('app-checkout-bar').getByRole('button', { name: 'Больше' }).click();
  // Two cups at 480 ₽ make 960 ₽, and the roll that is already in the cart adds 190 ₽, hence 1150
  // ₽ below. Had the second click counted as well, the cart would hold four cups.
  await button(page, 'В корзину за 960 ₽').dblclick();
  await expectNoSheet(page);
  await expect(button(page, 'Оформить заказ')).toContainText('1150 ₽');
  // Options that are ticked singly and options that belong to a group travel in separate maps,
  // each from option id to count. The roll comes first in the items because it was added while the
  // coffee was still being made.
  const modifiers = { single: { 'extras-marshmallow': 1 }, groups: { 'milk-oat': 1, 'syrups-vanilla': 2 } };
  await expect
    .poll(() => lastCart(stand))
    .toMatchObject({
      items: [
        { id: 'roll', count: 1 },
        { id: 'cappuccino', count: 2, modifiers },
      ],
    });

  await page.reload();
  await openProduct(page, 'Капучино');
  await expect(page.getByRole('radio', { name: 'Овсяное' })).toBeChecked();
  await expect(button(page, 'Изменить в корзине: 960 ₽')).toBeVisible();
});

test('a combo is put together group by group, and costs what its button has said', async ({
  page,
  stand,
}) => {
  await openApp(page, { at: '#/shop/product-list/breakfast', as: DEMO_PHONE });
  await openProduct(page, 'Доброе утро');
  await chooseTakeAway(page);

  await chooseForCombo(page, { row: 'Завтрак', item: 'Шакшука' });
  await chooseForCombo(page, { row: 'Напиток', item: 'Капучино', option: 'Кокосовое' });
  // The sum is already complete, as the croissant adds nothing to it, yet the button stays
  // disabled until the last row has a choice.
  await expect(button(page, 'Добавить в корзину за 660 ₽')).toBeDisabled();
  await chooseForCombo(page, { row: 'Из печи', item: 'Круассан' });
  await button(page, 'Добавить в корзину за 660 ₽').dblclick();
  await expectNoSheet(page);
  await expect(button(page, 'Оформить заказ')).toContainText('660 ₽');

  await page.getByRole('article', { name: 'Доброе утро' }).getByRole('button', { name: 'Больше' }).click();
  await expect(button(page, 'Оформить заказ')).toContainText('1320 ₽');
  await openProduct(page, 'Доброе утро');
  await chooseForCombo(page, { row: 'Изменить: Капучино', item: 'Американо' });
  // The set was raised to two, so the button speaks for both: 1180 ₽ is 2 x 590 ₽, against 2 x 660
  // ₽ before the drink was changed. The count has to survive the edit, which the last check
  // confirms.
  await button(page, 'Изменить в корзине: 1180 ₽').click();
  await expect(button(page, 'Оформить заказ')).toContainText('1180 ₽');
  expect(await lastCart(stand)).toMatchObject({ items: [{ id: 'morning-set', count: 2 }] });
});

test('what goes well with a set opens over it, and leads back to the set as it was put together', async ({
  page,
  stand,
}) => {
  // The patch has to be in place before the app opens, because app-start is where it takes its
  // settings from.
  await stand.answer('app-start', { patch: { app_settings: { menu_type: 2 } } });
  await openWithCart(page, {}, { at: '#/shop/category-list' });
  await openProduct(page, 'Доброе утро');
  await button(page, 'Изменить: Омлет').click();
  await button(page, 'Выбрать: Шакшука').click();
  await page.locator('app-checkout-bar').getByRole('button', { name: 'Больше' }).click();
  const roll = page.getByRole('heading', { name: 'Булочка с корицей' });
  const tapRoll = () =>
    page.locator('app-related-recommendation').getByRole('button', { name: 'Булочка' }).dblclick();
  const expectSet = async () => {
    await expect(button(page, 'Изменить: Шакшука')).toBeVisible();
    await expect(page.locator('app-related-recommendation')).toBeInViewport(); // where the guest has left
    await expect(button(page, 'В корзину за 1180 ₽')).toBeVisible();
  };

  // Five ways out of the roll's sheet, run in a row over the same set. The last one also buys the
  // roll, so it must stay last: the check after the loop looks for its mark in the suggestions.
  for (const goBack of [
    () => page.goBack(),
    () => button(page, 'Закрыть').click(),
    () => page.keyboard.press('Escape'),
    () => swipeDown(page),
    () => button(page, 'В корзину за 190 ₽').click(),
  ]) {
    await tapRoll();
    await expect(roll).toBeInViewport();
    await goBack();
    // The roll was tapped twice, so a second copy of its sheet would still be lying here after one
    // step back.
    await expect(page.locator('ion-modal')).toHaveCount(1);
    await expectSet();
  }
  await expect(page.getByText('В корзине: Булочка')).toBeInViewport();
  await page.goBack();
  await expectNoSheet(page);
  await expect(page).toHaveURL(/category-list/);
  // Only the roll has been bought. The set was put together but never added, so its 1180 ₽ must
  // not appear.
  await expect(button(page, 'Оформить заказ')).toContainText('190 ₽');
});

test('what goes well with a dish costs what its button says, and follows the order', async ({
  page,
  stand,
}) => {
  await stand.surround({ hasLocalMenus: true });
  // The slide brings a price of 95, but the button has to show what the smallest sellable portion
  // costs in the menu of the current order: 642 ₽ at first, 462 ₽ once delivery is chosen.
  const slide = { name: 'Чак-чак', price: 95, action_code: 'shop_product', action_params: 'chak-chak' };
  const data = { block: { slider_content: [slide] } }; // sold from 200 g
  await stand.answer('related-products-recommendation', { patch: { data } });
  await openWithCart(page, { medovik: 1 });
  const price = page.locator('app-recommended-slider').first().locator('.add-button');
  await expect(price).toHaveText('642 ₽');
  // Holds back the first calculation after the reload for two seconds, so that the tap on Больше
  // falls into the time when the cart has no sum yet. The suggestion's price must not change
  // because of it.
  await stand.answer('shop-calc-cart', { delay: 2000, times: 1 });
  await page.reload();
  await page.getByRole('group', { name: 'Медовик' }).getByRole('button', { name: 'Больше' }).click(); // before the first sum
  await expect(price).toHaveText('642 ₽');

  await page.locator('order-params-button:visible').getByRole('button').click();
  await page.getByRole('radio', { name: 'Доставка' }).click();
  await button(page, 'Выбрать адрес доставки').click();
  await page.getByRole('radio', { name: 'Баумана 12' }).click();
  await button(page, 'Продолжить').click();
  await expect(price).toHaveText('462 ₽');
  await page.locator('app-cart-line').getByRole('button', { name: 'Медовик' }).first().click();
  const inSheet = page.locator('app-related-recommendation').getByRole('button', { name: '462 ₽' });
  await inSheet.click();
  await expect(page.getByText('В корзине: Чак-чак')).toBeVisible();
  await closeSheet(page);
  await expect(page.locator('app-cart-line', { hasText: 'Чак-чак' })).toContainText('462.00 ₽');

  // After the reload the menu behind the suggestions is refused. The slider stays on the page, and
  // the refusal raises no alert.
  await stand.refuse('product-list-no-auth-hierarchical', 'Меню закрыто');
  await page.reload();
  await expect(page.locator('app-recommended-slider')).toBeVisible();
  await expect(page.locator('ion-alert')).toHaveCount(0); // the guest has not asked for them
});

test('once a suggestion has asked for the café, the others cost what they do there', async ({
  page,
  stand,
}) => {
  await stand.surround({ hasLocalMenus: true });
  await openApp(page, { as: DEMO_PHONE });
  await button(page, 'Булочка с корицей').click();
  const prices = page.locator('app-related-recommendation .add-button');
  // Has to be read before the first suggestion is tapped, because that tap leads to the choice of
  // the café and with it to other prices.
  const before = await prices.nth(1).innerText();
  await prices.first().click();
  await chooseTakeAway(page);
  await expect(prices.nth(1)).not.toHaveText(before);
});

test('suggestions that come late leave the options where they are, and are all of this menu', async ({
  page,
  stand,
}) => {
  // The menu has no product 'gone', so its slide must be dropped. The cookie's price of 1 is
  // ignored too: its button says 120 ₽.
  const slides = ['gone', 'cookie'].map((action_params) => ({
    action_params,
    name: action_params,
    price: 1,
  }));
  const data = { block: { slider_content: slides } };
  await stand.answer('related-products-recommendation', { patch: { data }, delay: 2000 });
  const plain = { description: '', images_url: null, image_url: null };
  await stand.answer('shop-product-list-page', { patch: { product_list: { croissant: plain } } });
  await openWithCart(page, {}, { at: '#/shop/product-list/bakery' });
  await openProduct(page, 'Круассан');
  const option = page.getByRole('radio', { name: 'Да, подогрейте' });
  await option.check(); // the sheet has come to rest
  // Measured while the suggestions are still held back. The same box is compared after they have
  // arrived, so a shift of a single pixel fails the test.
  const place = await option.boundingBox();
  const row = page.locator('app-related-recommendation');
  await expect(row.locator('.slide-label')).toHaveText(['cookie']);
  expect(await option.boundingBox()).toEqual(place);
  await row.getByRole('button', { name: '120 ₽' }).click();
  await expect(page.getByText('В корзине: Печенье')).toBeInViewport();
});

test("one of the cart's suggestions goes in from its sheet, and the guest stays in the cart", async ({
  page,
}) => {
  await openWithCart(page, { syrniki: 1 });
  await page.locator('app-shop-cart').getByRole('button', { name: 'Морс' }).click();
  await button(page, 'В корзину за 190 ₽').click();
  await expectNoSheet(page);
  await expect(page.getByRole('group', { name: 'Морс' })).toBeVisible();
  await expect(page).toHaveURL(/shop\/cart$/);
});

test.describe('on an Android phone', () => {
  test.use(ANDROID);

  test('the back button leads to the first product, then closes its sheet', async ({ page }) => {
    await openApp(page, { as: DEMO_PHONE, phone: 'android' });
    await button(page, 'Булочка с корицей').click();
    await page.locator('app-related-recommendation').getByRole('button', { name: 'Печенье' }).click();
    // Stands in for the hardware key, which reaches the page as a backbutton event on the
    // document. The first press uncovers the roll at 190 ₽ under the cookie, the second closes the
    // roll as well.
    const pressBack = () => page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
    await expect(button(page, 'В корзину за 120 ₽')).toBeVisible();
    await pressBack();
    await expect(button(page, 'В корзину за 190 ₽')).toBeVisible();
    await pressBack();
    await expectNoSheet(page);
  });
});

test('a product of the main page leads into the shop and the cart, also when its recommendations fail', async ({
  page,
  stand,
}) => {
  await stand.refuse('related-products-recommendation', 'Советов сегодня нет');
  await openApp(page, { as: DEMO_PHONE });
  await button(page, 'Булочка с корицей').click();
  // The refused recommendations raise an alert over the sheet. It has to be dismissed before the
  // buy button beneath it can be reached.
  await page.getByRole('alertdialog', { name: 'Ошибка' }).getByRole('button').click();
  await button(page, 'В корзину за 190 ₽').click();
  await chooseTakeAway(page);
  await expectNoSheet(page);
  await expect(page).toHaveURL(/category-list/);
  await expect(button(page, 'Оформить заказ')).toContainText('190 ₽');
});
