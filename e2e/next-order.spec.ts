/*
 * Checks what one order hands on to the next: the way of payment is remembered separately for
 * delivery and take-away, while a recipient typed in for one order is dropped after it. Both tests
 * walk the app's screens up to the result, moving between pages by the URL hash so that the
 * running app keeps its state. The stand sets the server's answers and records what was sent, and
 * the clock stands still at noon.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, test } from './fixtures';
import { bank, chooseAnotherCard, chooseTakeAway, expectNoSheet, orderResult } from './steps';

// What an order leaves to the next one, and what it does not.

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';

test.beforeEach(async ({ page, stand }) => {
  // One eclair at 600 ₽ is above the 500 ₽ minimum that order.spec.ts reads for a delivery, so
  // nextOrder can send a delivery with this dish alone.
  await stand.surround({ now: NOON, today: { dishes: { eclair: { price: 600 } } } });
  await page.clock.setFixedTime(NOON);
});

const onOrderPage = (page: Page, name: string) =>
  page.locator('app-shop-order').getByRole('button', { name });
/**
 * The name is matched as a part of the button's text, so a price after these words does no harm.
 */
const placeOrder = (page: Page) => onOrderPage(page, 'Оформить заказ');
const payment = (page: Page) => onOrderPage(page, 'Способ оплаты');
const goTo = (page: Page, hash: string) => page.evaluate((to) => (location.hash = to), hash);

/**
 * place runs between the tap and the wait for the counter, for a caller that has to say how the
 * order is received before the dish is in the cart.
 */
async function addEclair(page: Page, place?: (page: Page) => Promise<void>): Promise<void> {
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  await page.getByRole('article', { name: 'Эклер' }).getByRole('button', { name: 'Добавить' }).click();
  await place?.(page);
  await expect(page.getByRole('article', { name: 'Эклер' }).getByLabel('Больше')).toBeVisible();
}

async function choosePayment(page: Page, name: string, confirm: string): Promise<void> {
  await payment(page).click();
  await page.getByRole('radio', { name }).click();
  await page.getByRole('button', { name: confirm, exact: true }).click();
  await expectNoSheet(page);
}

async function order(page: Page): Promise<void> {
  await placeOrder(page).click();
  await orderResult(page).getByText('Закрыть').click();
  await expectNoSheet(page);
}

async function nextOrder(page: Page, type: string): Promise<void> {
  await goTo(page, '#/shop/category-list');
  await addEclair(page);
  await goTo(page, '#/shop/order');
  await page.getByRole('radio', { name: type }).click();
}

test('coffee that was paid in cash is paid in cash again, whatever paid for a delivery meanwhile', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { steak: 1 }, { at: '#/shop/order', place: DELIVERY });
  await choosePayment(page, 'Наличными', 'Продолжить');
  await order(page);
  await nextOrder(page, 'Самовывоз');
  await onOrderPage(page, 'Выбрать адрес самовывоза').click();
  await page.getByRole('button', { name: 'Сдобрина на Пушкина' }).click();
  await expect(payment(page)).toContainText('Наличными');
  await order(page);
  await nextOrder(page, 'Доставка');
  await choosePayment(page, 'Картой онлайн', 'Применить');
  await order(page);
  await nextOrder(page, 'Самовывоз');
  await expect(payment(page)).toContainText('Наличными');
  await order(page);
  // 100 is cash and 200 the online card. The orders are delivery, take-away, delivery, take-away,
  // so the last 100 shows that the card of the third did not replace the cash of the second.
  const payments = (await stand.bodies('shop-place-order')).map(({ payment_type }) => payment_type);
  expect(payments).toEqual(['100', '100', '200', '100']);
});

test('an order for Маша leaves the next one to the buyer, also when the phone ends the app at the bank’s page', async ({
  page,
}) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/order' });
  const customer = onOrderPage(page, 'Ваши данные');
  await expect(customer).toHaveText('Ваши данныеВетрова Арина+7 (900) 000-00-00');
  await customer.click();
  const sheet = page.locator('ion-modal');
  await sheet.locator('[autocomplete=given-name]').fill('Маша');
  await sheet.locator('[autocomplete=family-name]').fill('');
  await sheet.getByRole('textbox', { name: 'Номер телефона' }).fill('9161112233');
  await sheet.getByRole('button', { name: 'Применить' }).click();
  await expectNoSheet(page);
  await onOrderPage(page, 'Назад').click();
  // Leaving the page and coming back does not start a new order, so Маша stays.
  await goTo(page, '#/shop/order');
  await expect(customer).toHaveText('Ваши данныеМаша+7 (916) 111-22-33');

  await chooseAnotherCard(page);
  await placeOrder(page).click();
  await bank(page).getByLabel('Номер карты').fill('2200 7000 0000 0000');
  await bank(page).getByRole('button', { name: 'Оплатить' }).click();
  // Without this wait the app could be opened anew before the payment has gone through.
  await bank(page).getByText('Операция завершена').waitFor();
  await openApp(page, { as: DEMO_PHONE });
  await orderResult(page).getByText('Закрыть').click();
  await goTo(page, '#/shop/category-list');
  await addEclair(page, chooseTakeAway);
  await goTo(page, '#/shop/order');
  await expect(customer).toHaveText('Ваши данныеВетрова Арина+7 (900) 000-00-00');
});
