/*
 * Lists the screens of placing an order: city, place, time, guest, payment, cutlery and result.
 * Those on the order page start from `openOrder`, which ends when the order is priced, and then
 * tap a row to open its sheet; others start from the cart, a product or the first screen. Settings
 * and replies are laid on `stand` before the app opens. Each `reach` ends by waiting for something
 * that belongs to its own screen.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import { DELIVERY } from '../cart';
import type { Stand } from '../fixtures';
import { openProduct, orderResult } from '../steps';
import { openOrder, openShop, setUpCafe, tapRow } from './ordering';
import type { Screen } from './screen';
import { see, tap, topSheet } from './taps';

/**
 * Gives three windows of three hours, back to back: id 0 is 12:00 to 15:00, id 1 is 15:00 to 18:00
 * and id 2 is 18:00 to 21:00.
 */
const WINDOWS = [12, 15, 18].map((hour, id) => ({
  id,
  start_period: `2020-01-01 ${hour}:00`,
  end_period: `2020-01-01 ${hour + 3}:00`,
  is_active: true,
}));

/**
 * `row` is part of a button's name, and the last match is tapped. Any heading in the top sheet
 * ends the wait, so one helper serves sheets with different titles.
 */
async function openRow(page: Page, stand: Stand, row: string, shop = {}): Promise<void> {
  await openOrder(page, stand, { place: DELIVERY, shop });
  await tapRow(page, row);
  await topSheet(page).getByRole('heading').first().waitFor();
}

async function placeOrder(page: Page, stand: Stand): Promise<void> {
  await openOrder(page, stand, { place: DELIVERY });
  await tapRow(page, 'Оформить заказ');
  // Waits only for the button that closes the result, so the same steps serve an accepted order
  // and a refused one.
  await see(orderResult(page), 'Закрыть');
}

export const ORDER_SCREENS: Screen[] = [
  {
    name: 'CitiesListPage',
    async reach(page, stand) {
      await setUpCafe(page, stand, { shop: { cities: { samara: 'Самара', chelny: 'Набережные Челны' } } });
      await openApp(page);
      await tapRow(page, 'Казань');
      await see(page, 'Самара');
    },
  },
  {
    name: 'OrderParamsModal at the first product',
    async reach(page, stand) {
      await setUpCafe(page, stand);
      // No place of the order is given here, unlike in the ways through `openShop`; opening a
      // product then brings up the sheet that asks for it.
      await openApp(page, { at: '#/shop/product-list/coffee', as: DEMO_PHONE });
      await openProduct(page, 'Капучино');
      await see(topSheet(page), 'Самовывоз');
    },
  },
  {
    name: 'OrderParamsModal',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/cart', { cart: { syrniki: 1 }, place: DELIVERY });
      await page.locator('order-params-button button').click();
      await tapRow(page, 'Выбрать адрес');
      await page.getByRole('radio', { name: 'Чистопольская' }).click();
      await see(page, 'Дата и время');
    },
  },
  { name: 'OrderTimeModal', reach: (page, stand) => openRow(page, stand, 'Дата и время') },
  {
    name: 'OrderTimeModal wheels',
    async reach(page, stand) {
      await openRow(page, stand, 'Дата и время');
      await page.getByRole('radio', { name: 'Ко времени' }).click();
      // `setUpCafe` stops the clock on 26 December, so '27 дек' is the next day on the wheel.
      // Another date there would need another word here.
      await see(page, '27 дек');
    },
  },
  {
    name: 'OrderTimeModal windows',
    reach: (page, stand) =>
      openRow(page, stand, 'Дата и', {
        delivery_type: 'interval',
        interval_periods: JSON.stringify(WINDOWS),
      }),
  },
  { name: 'ShopCustomerInfoModal', reach: (page, stand) => openRow(page, stand, 'Арина') },
  { name: 'ShopPaymentTypeModal', reach: (page, stand) => openRow(page, stand, 'Способ оплаты') },
  {
    name: 'CutleryModal',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/cart', { cart: { syrniki: 1 } });
      await tap(page, 'Выберите приборы');
      await see(topSheet(page), 'Вилка');
    },
  },
  { name: 'ShopOrderResultModal', reach: placeOrder },
  {
    name: 'ShopOrderResultModal refused',
    async reach(page, stand) {
      // The refusal comes as `success: true` together with an `error` text. It has to be set
      // before `placeOrder`, which sends the order.
      const reply = { success: true, error: 'Кухня сегодня больше не принимает заказы' };
      await stand.answer('shop-place-order', { reply });
      await placeOrder(page, stand);
    },
  },
];
