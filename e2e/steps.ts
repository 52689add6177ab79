// Steps that several walks take.
import { expect, type Locator, type Page } from '@playwright/test';
import { mouse } from './hand';

export const bank = (page: Page) => page.frameLocator('app-provider-page iframe');
export const orderResult = (page: Page) => page.locator('app-shop-order-result-modal');
export const expectNoSheet = (page: Page) => expect(page.locator('ion-modal')).toHaveCount(0);

/** Without a choice. */
export async function closeSheet(page: Page): Promise<void> {
  const sheet = page.locator('ion-modal');
  await expect(sheet).toBeVisible();
  await expect(async () => {
    await page.keyboard.press('Escape'); // it takes no key before it has come to rest
    await expect(sheet).toHaveCount(0, { timeout: 1000 });
  }).toPass();
}

export async function fromMenu(page: Page, name: string, hand = mouse): Promise<void> {
  await hand.press(page.getByRole('button', { name: 'Открыть меню' }).last());
  await hand.press(page.locator('ion-menu').getByRole('button', { name }));
}

/** Sends a form from its field. While the form's button is disabled, Enter does nothing. */
export async function sendByEnter(submit: Locator): Promise<void> {
  await expect(submit).toBeEnabled();
  await submit.page().keyboard.press('Enter');
}

/** Sends a form and types on in its field: on a phone the keyboard stays open after a tap on the button. */
export async function typeWhileSending(field: Locator, submit: Locator): Promise<void> {
  await field.focus();
  await submit.evaluate((button: HTMLElement) => button.click());
  await field.page().waitForTimeout(100);
  await field.page().keyboard.type('...');
}

/** Reads an alert, presses its button and waits until it has gone. */
export async function answerAlert(page: Page, text: string, name = 'OK', hand = mouse): Promise<void> {
  const alert = page.locator('ion-alert', { hasText: text });
  const button = alert.getByRole('button', { name, exact: true });
  await button.waitFor();
  // Where the last tap was, one that comes before anybody can have read the alert does not count.
  await expect(async () => {
    if (await button.isVisible()) await hand.press(button);
    await expect(alert).toHaveCount(0, { timeout: 3000 });
  }).toPass();
}

export function answerPopover(page: Page, text: string, name: string, hand = mouse): Promise<void> {
  return hand.press(
    page.locator('ion-popover', { hasText: text }).getByRole('button', { name, exact: true }),
  );
}

export function openProduct(page: Page, name: string, hand = mouse): Promise<void> {
  return hand.press(page.getByRole('article', { name }).getByRole('button', { name }));
}

/** In the sheet of a combo: fills one row with an item, and chooses one of the item's own options. */
export async function chooseForCombo(
  page: Page,
  { row, item, option }: { row: string; item: string; option?: string },
  hand = mouse,
): Promise<void> {
  const modifiers = page.locator('app-shop-product-view-modal');
  const confirm = { name: 'Подтвердить выбор' };
  await hand.press(page.locator('app-shop-product-view-combo').getByRole('button', { name: row }));
  await hand.press(page.getByRole('button', { name: `Выбрать: ${item}` }));
  if (option) await hand.press(modifiers.getByRole('radio', { name: option }));
  await hand.press(modifiers.getByRole('button', confirm));
  await expect(modifiers).toHaveCount(0);
  await hand.press(page.getByRole('button', confirm));
  await expect(page.locator('ion-modal')).toHaveCount(1);
}

/** From the order page. A card that is to be saved leads to the bank's page at once. */
export async function chooseAnotherCard(page: Page, { isSaved = false } = {}, hand = mouse): Promise<void> {
  await hand.press(page.getByRole('button', { name: 'Способ оплаты' }));
  await hand.press(page.getByRole('radio', { name: 'Картой онлайн' }));
  await hand.press(page.getByRole('radio', { name: 'Оплатить другой картой' }));
  const save = page.getByRole('checkbox', { name: 'Сохранить' });
  if ((await save.isChecked()) !== isSaved) await hand.press(save);
  await hand.press(page.getByRole('button', { name: 'Применить', exact: true }));
}

/** In the sheet that comes up with the first product of an order. */
export async function chooseTakeAway(page: Page): Promise<void> {
  const button = (name: string) => page.getByRole('button', { name }).last();
  await page.getByRole('radio', { name: 'Самовывоз' }).click();
  await button('Выбрать адрес самовывоза').click();
  await button('Сдобрина на Пушкина').click();
  await button('Продолжить').click();
}
