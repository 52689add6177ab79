/*
 * Lists the screens about places: the cafés as a list, a map and single pages, and the guest's
 * delivery addresses. `openCafes` goes in by route, while `openTakeAway` and `openAddresses` go
 * through a priced order and its address row, the first with the default take-away place and the
 * second with delivery. `tapPin` carries on from a list that is already open and switches it to
 * the map. The entries join these pieces and end on a word or element of the sheet they are after.
 */
import type { Page } from '@playwright/test';
import { openApp } from '../buyer';
import { DELIVERY } from '../cart';
import { expect, type Stand } from '../fixtures';
import { openOrder, setUpCafe, tapRow } from './ordering';
import type { Screen } from './screen';
import { openFromMenu, see, tap, topSheet } from './taps';

/**
 * A locator is looked up anew at each use, so the same call serves for counting pins and for
 * tapping one.
 */
const pins = (page: Page) => page.locator('yandex-map').getByRole('button', { name: 'Точка на карте' });

async function openCafes(page: Page, stand: Stand, at = 'list?openList=true'): Promise<void> {
  await setUpCafe(page, stand);
  await openApp(page, { at: `#/sale_point/${at}` });
  await see(page, 'на Баумана');
}

async function openAddresses(page: Page, stand: Stand, settings = {}): Promise<void> {
  // `settings` may carry `app` and `shop`, which pass through `openOrder` to the café's start
  // reply. It is spread last, so a `place` in it would win over `DELIVERY`.
  await openOrder(page, stand, { place: DELIVERY, ...settings });
  await tapRow(page, 'Выбрать адрес');
  await see(topSheet(page), 'Чистопольская');
}

async function openTakeAway(page: Page, stand: Stand): Promise<void> {
  await openOrder(page, stand);
  await tapRow(page, 'Выбрать адрес');
  await see(topSheet(page), 'на Баумана');
}

/**
 * Needs a page or sheet with the 'На карте' switch already open.
 */
async function tapPin(page: Page): Promise<void> {
  await tapRow(page, 'На карте');
  await page.getByRole('searchbox').fill('побед');
  // The search thins out the pins a moment after the text is filled in. With three pins the poll
  // goes on, with two it ends; a tap made sooner could hit a café that does not match.
  await expect.poll(() => pins(page).count()).toBeLessThan(3);
  await pins(page).first().click();
  await see(topSheet(page), 'на Победы');
}

/**
 * Helpers given as `reach` without a wrapper are called with `page` and `stand` alone, so a third
 * parameter keeps its default: `openCafes` opens the list, and `openAddresses` adds no settings.
 */
export const PLACES_SCREENS: Screen[] = [
  { name: 'sale_point/list', reach: openCafes },
  {
    name: 'sale_point/list map',
    async reach(page, stand) {
      await openCafes(page, stand);
      await tapRow(page, 'На карте');
      await pins(page).first().waitFor();
    },
  },
  { name: 'sale_point/show', reach: (page, stand) => openCafes(page, stand, 'show/baumana/info') },
  {
    name: 'sale_point/show map',
    async reach(page, stand) {
      await openCafes(page, stand, 'show/baumana/info');
      await page.getByRole('radio', { name: 'На карте' }).click();
      await tapRow(page, 'Сдобрина на Баумана');
    },
  },
  {
    name: 'SalePointFullInfoModal',
    async reach(page, stand) {
      await openCafes(page, stand);
      await tapRow(page, 'на Баумана');
      await see(topSheet(page), 'на Баумана');
    },
  },
  {
    name: 'SalePointListModal',
    // The only entry here that does not take `stand`: it comes from the side menu and leaves the
    // café's settings and clock alone.
    async reach(page) {
      await openFromMenu(page, 'Столик и мастер-классы');
      await tapRow(page, 'Адрес/Заведение');
      await see(topSheet(page), 'на Пушкина');
    },
  },
  { name: 'OrderSalePointListModal', reach: openTakeAway },
  {
    name: 'SalePointShortInfoModal',
    async reach(page, stand) {
      // The order's own sheet is open first, and the pin is then tapped on the map inside that way
      // of choosing a place.
      await openTakeAway(page, stand);
      await tapPin(page);
    },
  },
  {
    name: 'SalePointAllInfoModal',
    async reach(page, stand) {
      await openCafes(page, stand);
      await tapPin(page);
      await tap(page, 'Подробнее');
      await page.locator('ion-modal .long-text').waitFor();
    },
  },
  { name: 'DeliveryAddressListModal', reach: openAddresses },
  {
    name: 'ShopDeliveryAddressMapAddModalComponent',
    async reach(page, stand) {
      await openAddresses(page, stand);
      await tapRow(page, 'Добавить адрес');
      // The map fills in the address by itself, so the check retries until the box holds a value
      // with 'Баумана' in it.
      await expect(page.getByRole('textbox', { name: 'Адрес' })).toHaveValue(/Баумана/);
    },
  },
  {
    name: 'ShopDeliveryAddressAddModalComponent',
    async reach(page, stand) {
      await openAddresses(page, stand, { app: { add_address_type: 1 } });
      await tapRow(page, 'Добавить адрес');
      await see(topSheet(page), 'Сохранить');
    },
  },
  {
    name: 'ShopDeliveryAddressAddModalComponent streets',
    async reach(page, stand) {
      // The same form as in the entry above, but with `is_iiko_integration` on the street is
      // picked from a combobox; the wait for an option shows that the list has come.
      await openAddresses(page, stand, { app: { add_address_type: 1 }, shop: { is_iiko_integration: true } });
      await tapRow(page, 'Добавить адрес');
      await page.getByRole('combobox').last().click();
      await page.getByRole('option').first().waitFor();
    },
  },
];
