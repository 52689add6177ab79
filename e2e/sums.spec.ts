import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { answerAlert, answerPopover, closeSheet, expectNoSheet, orderResult } from './steps';

// What the guest reads of an order holds when they tap its button, whatever has changed since the page was opened.

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';
const AT_ORDER = { at: '#/shop/order' };
const SOLD_OUT = { active: false, error_message: 'Закончилось' };

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  await page.clock.setFixedTime(NOON);
});

const onOrderPage = (page: Page, name: string) =>
  page.locator('app-shop-order').getByRole('button', { name });
const placeOrder = (page: Page) => onOrderPage(page, 'Оформить заказ');
const orderInCart = (page: Page) =>
  page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' });
const today = (stand: Stand, dishes: object) => stand.surround({ today: { dishes: { ...dishes } } });
const goTo = (page: Page, hash: string) => page.evaluate((to) => (location.hash = to), hash);

test('a saved card pays no other sum than the one in sight', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1 }, AT_ORDER);
  await expect(onOrderPage(page, 'Способ оплаты')).toContainText('MIR');
  await expect(placeOrder(page)).toBeEnabled();
  await today(stand, { syrniki: { price: 600 } });
  await stand.answer('shop-calc-cart', { lose: true, times: 1 });
  await placeOrder(page).click();
  await answerAlert(page, 'Проверьте стабильность подключения');
  await onOrderPage(page, 'Попробовать снова').click();
  await expect(placeOrder(page)).toContainText('600 ₽');

  await today(stand, { syrniki: { price: 300 } });
  await stand.answer('shop-calc-cart', { delay: 2000, times: 1 });
  await placeOrder(page).dblclick();
  await answerAlert(page, 'к оплате 300 ₽');
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await placeOrder(page).click();
  await expect(orderResult(page)).toContainText('300 ₽');
  expect(await stand.bodies('shop-place-order')).toMatchObject([{ card_id: expect.any(String) }]);
});

test('a question about an order of another tab may stand open while a price changes', async ({
  page,
  stand,
  context,
}) => {
  await openWithCart(page, { syrniki: 1 }, AT_ORDER);
  await expect(placeOrder(page)).toBeEnabled();
  const other = await context.newPage();
  await other.clock.setFixedTime(NOON);
  await other.goto(page.url());
  await expect(placeOrder(other)).toBeEnabled();

  await page.bringToFront();
  const calculated = (await stand.calls('shop-calc-cart')).length;
  await stand.answer('shop-calc-cart', { delay: 10_000, times: 1 });
  await placeOrder(page).click();
  await expect.poll(async () => (await stand.calls('shop-calc-cart')).length).toBe(calculated + 1);
  await other.bringToFront();
  await stand.answer('shop-place-order', { lose: true, times: 1 });
  await placeOrder(other).click();
  await other.locator('ion-alert', { hasText: 'Заказ мог быть принят' }).waitFor();

  await page.bringToFront();
  await page.locator('ion-alert', { hasText: 'Заказ мог быть принят' }).waitFor();
  await today(stand, { syrniki: { price: 600 } });
  await answerAlert(page, 'Заказ мог быть принят', 'Заказать ещё раз');
  await answerAlert(page, 'к оплате 600 ₽');
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test('at a table the sum holds until the guest has confirmed the order', async ({ page, stand }) => {
  await openApp(page, { at: '?qr-url-desk=table-7', as: DEMO_PHONE });
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  await page.getByRole('article', { name: 'Эклер' }).getByRole('button', { name: 'Добавить' }).click();
  await expect(page.getByRole('article', { name: 'Эклер' }).getByLabel('Больше')).toBeVisible();
  await goTo(page, AT_ORDER.at);
  await placeOrder(page).click();
  await page.locator('ion-popover').waitFor();
  await today(stand, { eclair: { price: 600 } });
  await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
  await answerAlert(page, 'к оплате 600 ₽');
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await placeOrder(page).click();
  await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
  await answerPopover(page, 'заказ принят', 'ОК');
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test('the sum follows time and address, however their sheets are left', async ({ page, stand }) => {
  await stand.surround({ hasLocalMenus: true }); // 100 ₽ for each café, 1 ₽ for each day, 10 ₽ for a delivery
  await openWithCart(page, { syrniki: 4 }, { ...AT_ORDER, place: DELIVERY });
  await expect(placeOrder(page)).toContainText('2104 ₽');
  await onOrderPage(page, 'Дата и время доставки').click();
  await page.getByRole('radio', { name: 'Ко времени' }).click();
  await page.locator('ion-picker-column-option', { hasText: '27 дек' }).click();
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await closeSheet(page);
  await expect(placeOrder(page)).toContainText('2108 ₽');

  await stand.answer('get-nearest-sale-point', { delay: 1500, times: 1 });
  await onOrderPage(page, 'Адрес доставки').click();
  await page.locator('ion-modal').getByText('Чистопольская 40').click();
  await closeSheet(page);
  await expect(onOrderPage(page, 'Адрес доставки')).toContainText('Чистопольская 40');
  await expect(placeOrder(page)).toContainText('3308 ₽');
});

test('menu and cart name the same sum, with what a promotion takes off', async ({ page, stand }) => {
  await stand.surround({ today: { discount: 10 } });
  await openWithCart(page, { syrniki: 1 });
  await expect(orderInCart(page)).toContainText('351 ₽');
  await goTo(page, '#/shop/category-list');
  const button = page.locator('app-shop-cart-button');
  await expect(button).toContainText('351 ₽');
  await page.reload();
  await expect(button).toContainText('351 ₽');
});

test('who has registered by e-mail gives a number before the order goes', async ({ page, stand }) => {
  await stand.answer('buyer-info', { patch: { phone: '' } });
  await stand.answer('shop-calc-cart', { patch: { buyer_phone: '' } });
  await openWithCart(page, { syrniki: 1 }, AT_ORDER);
  await placeOrder(page).click();
  await page.getByRole('textbox', { name: 'Номер телефона' }).fill('9000000003');
  await page.getByRole('button', { name: 'Применить' }).click();
  await expectNoSheet(page);
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await placeOrder(page).click();
  await expect(orderResult(page)).toContainText('390 ₽');
  expect(await stand.bodies('shop-place-order')).toMatchObject([{ phone: '79000000003' }]);
});

test('a dish that has sold out or left the menu is named, a present, too', async ({ page, stand }) => {
  await today(stand, { cookie: SOLD_OUT, eclair: SOLD_OUT, borsch: null });
  await openWithCart(page, { syrniki: 1, cookie: 1, eclair: 1, borsch: 1 });
  await answerAlert(page, 'В меню больше нет: borsch'); // its name would have come with the prices
  for (const [order, hash] of [
    [orderInCart(page), '#/shop/cart'],
    [placeOrder(page), '#/shop/order'],
  ] as const) {
    await goTo(page, hash);
    const notice = page.locator('.ion-page:not(.ion-page-hidden)').getByRole('alert');
    await expect(notice).toHaveText(/закончилось: Печенье.*, Три эклера/);
    await expect(order).toBeDisabled();
  }
});

test('the table of rellisk tells what has sold out', async ({ page, stand }) => {
  await openApp(page, { at: '?brand=rellisk&qr-url-desk=table-7', as: DEMO_PHONE });
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  await page.getByRole('button', { name: /Добавить в корзину: Три эклера/ }).click();
  await page.locator('ion-popover').getByRole('button').first().click();
  await today(stand, { eclair: SOLD_OUT });
  await goTo(page, '#/shop/cart');
  const cart = page.locator('app-rellisk-rd-cart');
  await expect(cart.getByRole('alert')).toContainText('закончилось: Три эклера');
  await expect(cart.getByRole('button', { name: 'Заказать' })).toBeDisabled();
  await page.reload();
  await goTo(page, '#/shop/category-list');
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  await expect(page.locator('.row', { hasText: 'Три эклера' })).toContainText('Закончилось');
});

test('a delivery can begin while nobody says which kitchen brings it', async ({ page, stand }) => {
  await stand.answer('get-nearest-sale-point', { delay: 20_000 });
  await openWithCart(page, { syrniki: 2 }, { at: '#/shop/category-list', place: DELIVERY });
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  await page.getByRole('article', { name: 'Эклер' }).getByRole('button', { name: 'Добавить' }).click();
  const isPriced = page.waitForResponse('**/shop-calc-cart');
  await expect(page.getByRole('article', { name: 'Эклер' }).getByLabel('Больше')).toBeVisible({
    timeout: 8000,
  });
  await isPriced;
});
