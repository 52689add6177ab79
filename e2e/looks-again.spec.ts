/*
 * Plays a buyer who puts the app away and returns, or pulls a page, while the server's data
 * changes behind the app's back. A test first changes what the server knows, past the page, and
 * then gives the app a reason to look: a return, a pull, a closed sheet or a reload. After that
 * the new value has to show on the screen or in localStorage. The order matters, since a change
 * made after the trigger might go unseen.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { loggedInToken, openApp } from './buyer';
import { openWithCart } from './cart';
import { expect, test } from './fixtures';
import { closeSheet, fromMenu } from './steps';

const balance = (page: Page) => page.locator('block-card-default').getByRole('button').first();
/**
 * A dispatched click reaches the button without Playwright's checks that it is visible and
 * uncovered, so no real pull by finger is needed.
 */
const pull = (page: Page) => page.getByRole('button', { name: 'Обновить' }).last().dispatchEvent('click');

/** The same buyer spends bonuses elsewhere. */
async function spend(page: Page, bonus_amount: number): Promise<void> {
  const headers = { Authorization: await loggedInToken(page, DEMO_PHONE) };
  // Goes to the server directly with the same buyer's token, so the page gets no hint that its
  // balance is out of date.
  await page.request.post('/api/present-bonus', {
    headers,
    data: { awarded_phone: '79000000001', bonus_amount },
  });
}

/** The guest takes the phone out of the pocket. */
async function comeBack(page: Page): Promise<void> {
  for (const isHidden of [true, false])
    await page.evaluate((value) => {
      // The own property hides the browser's getter. It has to be configurable, since the second
      // round defines it again and would throw a TypeError otherwise.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isHidden);
}

test('the balance is true once the code for the till has closed, and on each page after a pull on another', async ({
  page,
}) => {
  await page.clock.install();
  await openApp(page, { as: DEMO_PHONE });
  await expect(balance(page)).toContainText('1240');
  await page.getByRole('button', { name: 'Показать код' }).click();
  const code = page.locator('.code-modal__code-number');
  const first = await code.innerText();
  await comeBack(page);
  await page.waitForTimeout(2500);
  await expect(code, 'the cashier may be typing it').toHaveText(first);
  // Six minutes pass on the page's clock, which is why the clock is installed before the app opens
  // and sets its timers.
  await page.clock.fastForward(360_000);
  await comeBack(page);
  await expect(code, 'a code holds for some minutes only').not.toHaveText(first);
  // Spent while the sheet is still open: closing it has to be enough to turn 1240 into 1040, with
  // no return in between.
  await spend(page, 200);
  await closeSheet(page);
  await expect(balance(page)).toContainText('1040');
  await spend(page, 100); // many a till books only when the bill is paid
  await comeBack(page);
  await expect(balance(page)).toContainText('940');

  await page.evaluate(() => (location.hash = '#/profile/view'));
  const tile = page.getByRole('button', { name: /^Бонусы/ });
  await expect(tile).toHaveText(/940/);
  await spend(page, 100);
  await pull(page);
  await expect(tile).toHaveText(/840/);
  // The pull happened on the profile page, yet the main page has to show 940 - 100 = 840 without
  // one of its own.
  await page.evaluate(() => history.back());
  await expect(balance(page)).toContainText('840');
});

test('whoever waits for an order sees how far it is after each return and pull, and loses nothing by a failure', async ({
  page,
  stand,
}) => {
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Мои заказы');
  const order = page.locator('app-purchase-list').getByRole('article').first();
  await expect(order).toContainText('Готовится');
  const become = (status_name: string) =>
    stand.answer('order-list', {
      patch: { list: [{ id: 'order', status: 1, status_name, date: '2025-12-26', payment_amount: 90 }] },
    });
  await become('Собран');
  await comeBack(page);
  await expect(order).toContainText('Собран');
  await stand.refuse('order-list', 'Сбой', { times: 1 });
  await comeBack(page);
  // The opening, the first return and the refused one make three. Without this wait the next line
  // could pass before the app had even asked.
  await expect.poll(async () => (await stand.calls('order-list')).length).toBe(3);
  await expect(order).toContainText('Собран');
  await become('Вручён');
  await pull(page);
  await expect(order).toContainText('Вручён');
});

test('an app that was kept in memory has fresh codes for a till without a line', async ({ page, stand }) => {
  const bring = (order_code: string) => {
    const expired_at = new Date(Date.now() + 3_600_000).toISOString();
    const list = [{ type: 1, order_code, expired_at }];
    return stand.answer('order-code-generate', { reply: { success: true, list } });
  };
  const stored = () => page.evaluate(() => localStorage.getItem('codeTemplateHtml'));
  await bring('111111');
  await page.clock.install();
  await openApp(page, { as: DEMO_PHONE });
  await expect.poll(stored).toContain('111111');
  await bring('222222');
  await page.clock.fastForward(360_000);
  await comeBack(page);
  await expect.poll(stored).toContain('222222');
});

test('a cart that was left names its new sum when the guest comes back, and after a start', async ({
  page,
  stand,
}) => {
  const price = (syrniki: number) => stand.surround({ today: { dishes: { syrniki: { price: syrniki } } } });
  await openWithCart(page, { syrniki: 1 });
  const inCart = page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' });
  await expect(inCart).toContainText('390 ₽');
  await price(410);
  await comeBack(page);
  await expect(inCart).toContainText('410 ₽');

  await page.evaluate(() => (location.hash = '#/shop/category-list'));
  const inMenu = page.locator('app-shop-cart-button');
  await expect(inMenu).toContainText('410 ₽');
  await price(430);
  await comeBack(page);
  await expect(inMenu).toContainText('430 ₽');
  await price(450);
  await page.reload();
  await expect(inMenu).toContainText('450 ₽');
});
