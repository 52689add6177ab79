import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { loggedInToken, openApp } from './buyer';
import { expect, test } from './fixtures';

// The app with one more page: `ng build --configuration order-walk`.
test.use({ appFolder: 'dist/order-walk/browser', contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';

test.beforeEach(async ({ page, stand }) => {
  test.slow(); // many taps through many sheets
  await stand.surround({ now: NOON });
  await page.clock.setFixedTime(NOON);
  await openApp(page, { at: '#/order-walk', as: DEMO_PHONE });
});

const row = (page: Page, name: string) => page.getByRole('button', { name });
const goOn = (page: Page) => row(page, 'Продолжить').last().click();

/** In the sheet that opens with the first product. */
async function takeAwayFromPushkinStreet(page: Page): Promise<void> {
  await page.getByRole('radio', { name: 'Самовывоз' }).click();
  await row(page, 'Выбрать адрес самовывоза').click();
  await row(page, 'Сдобрина на Пушкина').click();
  await goOn(page);
}

async function payCash(page: Page, changeFrom: string): Promise<void> {
  await row(page, 'Способ оплаты').click();
  await page.getByRole('radio', { name: 'Наличными' }).click();
  await page.getByLabel('Требуется сдача с').last().fill(changeFrom);
  await goOn(page);
}

/** What the server keeps of the guest's orders, latest first. */
async function history(page: Page) {
  const headers = { Authorization: await loggedInToken(page, DEMO_PHONE) };
  const reply = await page.request.post('/api/order-list', { headers, data: {} });
  return (await reply.json()).list;
}

test('the history holds what the guest has chosen on the way to the order, once', async ({ page, stand }) => {
  await row(page, 'Сырники').click();
  await takeAwayFromPushkinStreet(page);
  await row(page, 'Овсянка').click();
  await expect(row(page, 'Оформить заказ')).toContainText('670 ₽');

  await row(page, 'Самовывоз, в ближ. время, Сдобрина на Пушкина').click();
  await row(page, 'Дата и время самовывоза').click();
  await page.getByRole('radio', { name: 'Ко времени' }).click();
  await page.locator('ion-picker-column-option', { hasText: '27 дек' }).click();
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await goOn(page);
  await payCash(page, '1000');
  await page.getByLabel('Комментарий к заказу').fill('Без сахара');
  await goOn(page);
  await row(page, 'Заказать').dblclick();

  const result = page.locator('app-shop-order-result-modal');
  await expect(result).toContainText('670 ₽');
  await expect(result).toContainText('27.12.2025 12:15');
  const [sent, ...further] = await stand.calls('shop-place-order');
  expect(sent.body).toMatchObject({ payment_type: '100', changeFrom: 1000, comment: 'Без сахара' });
  expect(further).toEqual([]);
  const [order] = await history(page);
  await expect(result).toContainText(order.order_code);
  expect(order).toMatchObject({
    order_type: 20,
    delivery_date: '2025-12-27 12:15:00',
    physical_sale_point_name: 'Сдобрина на Пушкина',
    payment_amount: 670,
    items: [{ name: 'Сырники с малиной и сметаной' }, { name: 'Овсянка с ягодами' }],
  });

  await result.getByText('Закрыть').click();
  await expect(page).toHaveURL(/#\/main$/);
});

test('a guest whose saved cards cannot be loaded orders all the same', async ({ page, stand }) => {
  await stand.refuse('acquiring-client-buyer-card-list', 'Банк не отвечает');
  await row(page, 'Сырники').click();
  const failure = page.getByRole('alertdialog', { name: 'Ошибка' });
  await failure.getByRole('button').click();
  await takeAwayFromPushkinStreet(page);
  await row(page, 'Самовывоз, в ближ. время').click();
  await failure.getByRole('button').click();
  await payCash(page, '500');
  await goOn(page);
  await row(page, 'Заказать').click();
  await expect(page.locator('app-shop-order-result-modal')).toContainText('390 ₽');
});
