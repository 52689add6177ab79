/*
 * Leads a page through the cart, the order form and the sheets for paying by card. The ways begin
 * either in the cart, opened by `openShop` with the goods already in it, or in the form, opened by
 * `openOrder`, and then tap on to the wanted state. They share no state beyond the page and the
 * stand handed to them, so each can run alone and in any order.
 */
import type { Page } from '@playwright/test';
import { DELIVERY } from '../cart';
import { expect, type Stand } from '../fixtures';
import { bank, chooseAnotherCard } from '../steps';
import { openOrder, openShop, scrollTo, tapRow } from './ordering';
import type { Screen } from './screen';
import { see, tap } from './taps';

async function openCart(page: Page, stand: Stand): Promise<void> {
  const cart = { 'big-breakfast': 1, latte: 2, cookie: 3 };
  await openShop(page, stand, 'shop/cart', { cart, place: DELIVERY });
  // The pattern wants a digit after the words, so a label without a number does not count, and the
  // check is repeated until the button is enabled too. The ways that build on this one therefore
  // start from a cart that is ready to order.
  await expect(page.getByRole('button', { name: /Оформить заказ \d/ })).toBeEnabled();
}

export const CHECKOUT_SCREENS: Screen[] = [
  { name: 'shop/cart', reach: openCart },
  {
    name: 'shop/cart sums',
    async reach(page, stand) {
      await openCart(page, stand);
      await page.getByRole('textbox', { name: 'Промокод' }).fill('ДОВЕЗЁМ');
      await tapRow(page, 'Применить');
      await see(page, 'Применен');
      await scrollTo(page, 'app-cart-totals dl');
    },
  },
  {
    name: 'shop/cart not priced',
    async reach(page, stand) {
      // The refusal has to be in place before the cart opens, for the way taps nothing afterwards:
      // opening the cart alone must lead to the offer to try again.
      await stand.refuse('shop-calc-cart', 'Касса не отвечает');
      await openShop(page, stand, 'shop/cart', { cart: { syrniki: 1 } });
      await see(page, 'Попробовать снова');
    },
  },
  {
    name: 'shop/cart question before emptying',
    async reach(page, stand) {
      await openCart(page, stand);
      await tap(page, 'Очистить корзину');
      await page.getByRole('alertdialog').waitFor();
    },
  },
  {
    name: 'shop/cart empty',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/cart');
      await see(page, 'Ваша корзина пуста');
    },
  },
  { name: 'shop/order', reach: (page, stand) => openOrder(page, stand, { place: DELIVERY }) },
  {
    name: 'shop/order cash, without a place',
    async reach(page, stand) {
      await openOrder(page, stand, { place: DELIVERY });
      await tapRow(page, 'Способ оплаты');
      await page.getByRole('radio', { name: 'Наличными' }).click();
      await tap(page, 'Продолжить');
      // The order was opened with a place for delivery. Changing to pick-up leaves the form with
      // something not filled in, and the next line waits for that message before scrolling.
      await page.getByRole('radio', { name: 'Самовывоз' }).click();
      await see(page, 'не заполнены');
      await scrollTo(page, 'app-order-comment textarea');
    },
  },
  {
    name: 'AcquiringCardListModal',
    async reach(page, stand) {
      await openOrder(page, stand);
      await tapRow(page, 'Способ оплаты');
      await page.getByRole('radio', { name: 'Картой онлайн' }).click();
      await see(page, 'Мои карты');
    },
  },
  {
    name: 'AcquiringCardAddModal',
    async reach(page, stand) {
      await openOrder(page, stand);
      // With `isSaved` the bank's form comes up without an order being placed. ShopPaymentModal
      // leaves the option out and meets the same form only after tapping the order button.
      await chooseAnotherCard(page, { isSaved: true });
      await bank(page).getByLabel('Номер карты').waitFor();
    },
  },
  {
    name: 'ShopPaymentModal',
    async reach(page, stand) {
      await openOrder(page, stand);
      await chooseAnotherCard(page);
      await tapRow(page, 'Оформить заказ');
      await bank(page).getByLabel('Номер карты').waitFor();
    },
  },
];
