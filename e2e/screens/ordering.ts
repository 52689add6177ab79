// What the ways through shop, cart, order and table share.
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import { openWithCart, TAKE_AWAY } from '../cart';
import { expect, type Stand } from '../fixtures';
import { see } from './taps';

/** Laid over the café's `app_settings` and `shop_settings`. */
interface Settings {
  app?: object;
  shop?: object;
}

/** Stops the clocks on a Friday, by default when every café is open. */
export async function setUpCafe(
  page: Page,
  stand: Stand,
  { app = {}, shop = {}, time = '12:00' }: Settings & { time?: string } = {},
): Promise<void> {
  const now = `2025-12-26T${time}:00+03:00`;
  await stand.surround({ now });
  await page.clock.setFixedTime(now);
  await stand.answer('app-start', { patch: { app_settings: app, shop_settings: shop } });
}

/** Opens a page with this cart, and the place of the order already chosen. */
export async function openShop(
  page: Page,
  stand: Stand,
  at: string,
  { cart = {}, place = TAKE_AWAY, ...settings }: Settings & { cart?: object; place?: typeof TAKE_AWAY } = {},
): Promise<void> {
  await setUpCafe(page, stand, settings);
  await openWithCart(page, { ...cart }, { at: `#/${at}`, place });
}

/** Ends when the order is priced. */
export async function openOrder(
  page: Page,
  stand: Stand,
  options: Parameters<typeof openShop>[3] = {},
): Promise<void> {
  await openShop(page, stand, 'shop/order', { cart: { syrniki: 2 }, ...options });
  await expect(page.getByRole('button', { name: /Оформить заказ \d/ })).toBeEnabled();
}

/** Ends in the table's menu. */
export async function sitDown(
  page: Page,
  stand: Stand,
  { brand = '', ...settings }: Settings & { brand?: string } = {},
): Promise<void> {
  await setUpCafe(page, stand, settings);
  await openApp(page, { at: `?qr-url-desk=table-7${brand && `&brand=${brand}`}`, as: DEMO_PHONE });
  await see(page, 'Выпечка и хлеб');
}

/** Taps the last button whose name has these words in it. */
export const tapRow = (page: Page, words: string): Promise<void> =>
  page.getByRole('button', { name: words }).last().click();

export const scrollTo = (page: Page, selector: string): Promise<void> =>
  page
    .locator(selector)
    .last()
    .evaluate((element) => element.scrollIntoView({ block: 'center' }));
