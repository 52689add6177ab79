/*
 * Lists the screens of a guest who orders at a table, and the popovers met on the way. The helpers
 * form a chain in which each one runs the one before it: `sitDown`, `fillCart`, `checkOut`,
 * `send`, `confirm`, `order`. An entry takes the chain as far as it needs, so a change in an early
 * link moves all the later ones. `behind` makes further entries by tapping one button after any
 * such link.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import { ANDROID, type Stand } from '../fixtures';
import { answerPopover, fromMenu } from '../steps';
import { setUpCafe, sitDown, tapRow } from './ordering';
import type { Screen } from './screen';
import { button, see, tap, topSheet } from './taps';

/** Each order is paid by itself, and the table has no bill. */
const PAID_AT_ONCE = { shop: { is_add_order_allow: false } };

/**
 * Any button in a popover counts as its arrival; which popover it is depends on the steps before.
 */
const popover = (page: Page) => page.locator('ion-popover button').first().waitFor();

/**
 * Ends in the cart with two of 'Медовик': 'Добавить' puts in the first, and 'Больше' makes it two.
 * `settings` go on to `sitDown`, so they are in place before the app opens.
 */
async function fillCart(page: Page, stand: Stand, settings = {}): Promise<void> {
  await sitDown(page, stand, settings);
  await tap(page, 'Десерты');
  const card = page.getByRole('article', { name: 'Медовик' });
  await card.getByRole('button', { name: 'Добавить' }).click();
  await card.getByRole('button', { name: 'Больше' }).click();
  await tap(page, 'Корзина');
  await see(page.locator('app-shop-cart'), 'Оформить заказ');
}

async function checkOut(page: Page, stand: Stand, settings = {}): Promise<void> {
  await fillCart(page, stand, settings);
  await tapRow(page, 'Оформить заказ');
  // Cart and order page both have the words 'Оформить заказ', so the search is tied to
  // `app-shop-order`; without that the cart could pass for the next page.
  await see(page.locator('app-shop-order'), 'Оформить заказ');
}

/**
 * The same words are tapped twice on this way: in `checkOut` they lead from the cart to the order
 * page, and here they bring up the question whether to confirm.
 */
async function send(page: Page, stand: Stand): Promise<void> {
  await checkOut(page, stand);
  await tapRow(page, 'Оформить заказ');
  await popover(page);
}

async function confirm(page: Page, stand: Stand): Promise<void> {
  await send(page, stand);
  await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
  await see(page, 'заказ принят');
}

/**
 * Goes on until the order is made and the guest is off the order page. Waiting for that page to be
 * hidden keeps the next tap from landing on it.
 */
async function order(page: Page, stand: Stand): Promise<void> {
  await confirm(page, stand);
  await answerPopover(page, 'заказ принят', 'ОК');
  await page.locator('app-shop-order').waitFor({ state: 'hidden' });
}

/**
 * This brand's menu has the product's add button on a row, and adding brings up a popover. The
 * popover is left open, so a caller that goes on must close it with 'ОК'.
 */
async function openPlainMenu(page: Page, stand: Stand): Promise<void> {
  await sitDown(page, stand, { brand: 'rellisk' });
  await tap(page, 'Десерты');
  await tapRow(page, 'Добавить в корзину: Медовик');
  await popover(page);
}

/**
 * `time` is the hour at which the clock stops. 21:30 gives the warning before closing and 22:30
 * the refusal, so both depend on the opening hours of this brand.
 */
async function comeLate(page: Page, stand: Stand, time: string): Promise<void> {
  await setUpCafe(page, stand, { time });
  await openApp(page, { at: '?brand=tavrin&qr-url-desk=table-21', as: DEMO_PHONE });
  await popover(page);
}

/** The popover that a button opens, for a guest who has only sat down, or has come as far as `before`. */
const behind =
  (name: string, before: Screen['reach'] = sitDown): Screen['reach'] =>
  async (page, stand) => {
    await before(page, stand);
    await tap(page, name);
    await popover(page);
  };

/**
 * Kept under a name because it is used twice, as a screen of its own and as the first step to the
 * waiter's answer.
 */
const callWaiter = behind('Официант');

export const TABLE_SCREENS: Screen[] = [
  {
    name: 'RegistrationDeskModalComponent',
    device: ANDROID,
    async reach(page) {
      await openApp(page, { phone: 'android', as: DEMO_PHONE });
      await fromMenu(page, 'Заказать за столиком');
      await button(page, 'Отсканировать QR-код').waitFor();
    },
  },
  { name: 'table: shop/category-list', reach: sitDown },
  { name: 'table: shop/cart', reach: fillCart },
  { name: 'table: shop/order', reach: checkOut },
  { name: 'table: shop/order paid at once', reach: (page, stand) => checkOut(page, stand, PAID_AT_ONCE) },
  {
    name: 'table: shop/product-list rellisk',
    async reach(page, stand) {
      await openPlainMenu(page, stand);
      await tap(page, 'ОК');
    },
  },
  {
    name: 'table: shop/cart rellisk',
    async reach(page, stand) {
      await openPlainMenu(page, stand);
      await tap(page, 'ОК');
      // The footer button has no name to go by here, so it is found by its place in the product
      // list; it leads to the cart.
      await page.locator('app-shop-product-list footer button').click();
      await see(page.locator('app-shop-cart'), 'Медовик');
    },
  },
  {
    name: 'PrepaymentListModalComponent',
    async reach(page, stand) {
      await order(page, stand);
      // A bill exists only once an order was accepted. The same button right after sitting down
      // opens the popover 'no bill yet' instead.
      await tap(page, 'Предварительный счет');
      await see(topSheet(page), 'Медовик');
    },
  },
  { name: 'popover: added to the cart', reach: openPlainMenu },
  { name: 'popover: confirm the order', reach: send },
  { name: 'popover: order accepted', reach: confirm },
  { name: 'popover: no bill yet', reach: behind('Предварительный счет') },
  { name: 'popover: leave the table', reach: behind('Покинуть столик') },
  { name: 'popover: pay before leaving', reach: behind('Покинуть столик', order) },
  {
    name: 'popover: empty the cart',
    reach: behind('Очистить корзину', (page, stand) => fillCart(page, stand, PAID_AT_ONCE)),
  },
  { name: 'popover: call the waiter', reach: callWaiter },
  {
    name: 'popover: the waiter is coming',
    async reach(page, stand) {
      await callWaiter(page, stand);
      await page.locator('ion-popover button').first().click();
      await see(page, 'уже спешит');
    },
  },
  { name: 'popover: closing soon', reach: (page, stand) => comeLate(page, stand, '21:30') },
  { name: 'popover: too late to order', reach: (page, stand) => comeLate(page, stand, '22:30') },
  {
    name: 'popover: no such table',
    async reach(page) {
      // 'napkin' stands where the other ways give a table such as 'table-7', and the app answers
      // with a popover in place of the menu. `sitDown` would not do, as it waits for that menu.
      await openApp(page, { at: '?qr-url-desk=napkin', as: DEMO_PHONE });
      await popover(page);
    },
  },
];
