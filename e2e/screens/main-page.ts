/*
 * Lists the states of the main page, and the sheets reached from it, as `Screen` entries whose
 * `reach` drives the browser there. `openMain` is the common way in and ends when the balance
 * block has a button; `scrollTo` and `openStamps` build on it. The entries for the map, the
 * receipts, the failure and the country call `openApp` themselves, because they wait for other
 * signs. An entry that needs special replies sets them on `stand` before the app is opened, as a
 * reply set later could miss its request.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import type { Screen } from './screen';
import { TWO_COUNTRIES } from './shell';
import { button, NEWCOMER, see, tap, topSheet } from './taps';

async function openMain(page: Page, { as = DEMO_PHONE, brand = '' } = {}): Promise<void> {
  // An empty `brand` stops at the `&&`, so `at` is an empty string and not a bare `?brand=`;
  // 'zurrow' gives `?brand=zurrow`. An empty `as` also gets through, since the default fills in
  // only for `undefined`.
  await openApp(page, { as, at: brand && `?brand=${brand}` });
  await page.locator('#main-page-block-balance').getByRole('button').first().waitFor();
}

/** The blocks below the screen are drawn later. */
async function scrollTo(page: Page, block: string, brand = ''): Promise<void> {
  await openMain(page, { brand });
  // Waits for the text block whichever block is wanted, so that the scroll starts after the late
  // drawing.
  await page.locator('#main-page-block-text').waitFor();
  await page.locator(`#main-page-block-${block}`).evaluate((it) => it.scrollIntoView());
}

async function openStamps(page: Page, brand = ''): Promise<void> {
  await openMain(page, { brand });
  await page.locator('#main-page-block-shtamps').getByRole('button').first().click();
  await page.locator('shtamps-more-modal').waitFor();
}

export const MAIN_PAGE_SCREENS: Screen[] = [
  { name: 'main', reach: (page) => openMain(page) },
  { name: 'main guest', reach: (page) => openMain(page, { as: '' }) },
  { name: 'main newcomer', reach: (page) => openMain(page, { as: NEWCOMER }) },
  { name: 'main stamps', reach: (page) => scrollTo(page, 'shtamps') },
  { name: 'main stamps zurrow', reach: (page) => scrollTo(page, 'shtamps', 'zurrow') },
  { name: 'main end', reach: (page) => scrollTo(page, 'text') },
  { name: 'main card ulvick', reach: (page) => openMain(page, { brand: 'ulvick' }) },
  {
    name: 'main receipts olvast',
    async reach(page) {
      await openApp(page, { as: NEWCOMER, at: '?brand=olvast' });
      // The receipts button is the sign of arrival here, in place of the balance button that
      // `openMain` waits for.
      await button(page, /^Получайте чеки/).waitFor();
    },
  },
  {
    name: 'main map',
    async reach(page, stand) {
      await stand.answer('app-start', { patch: { app_settings: { main_page_type: 3 } } });
      await openApp(page);
      await page.locator('main-page-map .sale-point').first().waitFor();
      // Any child will do: an empty `yandex-map` tag does not count as a drawn map.
      await page.locator('yandex-map > *').first().waitFor();
    },
  },
  {
    name: 'main failed',
    async reach(page, stand) {
      await stand.refuse('main-page', 'Кафе закрыто');
      await openApp(page);
      await button(page, 'Попробовать снова').waitFor();
    },
  },
  {
    name: 'OrderCodePage',
    async reach(page) {
      await openMain(page);
      await tap(page, 'Показать код');
      await page.locator('.code-modal__code').first().waitFor();
    },
  },
  {
    name: 'OrderCodePage card',
    async reach(page, stand) {
      const params = { balance_generate_code: true, balance_card_payment_code: true };
      // Must come before `openMain`, which loads the blocks and waits for a button in the balance
      // one.
      await stand.answer('main-page', { patch: { blocks: [{ type: 'balance', params }] } });
      await openMain(page);
      await tap(page, /картой/);
      await page.locator('.code-modal__code').first().waitFor();
    },
  },
  {
    name: 'OrderCodeTypePage',
    async reach(page) {
      await openMain(page, { brand: 'tavrin' });
      await tap(page, 'Показать код');
      await page.locator('#order-code-type-select-modal').waitFor();
    },
  },
  {
    name: 'SetCountryModalComponent',
    async reach(page, stand) {
      await stand.surround(TWO_COUNTRIES);
      await openApp(page);
      await page.getByRole('radio', { name: 'Россия' }).click();
      await tap(page, 'Подтвердить');
      // The chosen country is now a button on the main page, and tapping it opens the sheet. The
      // other country, 'Казахстан', proves that the sheet offers a choice and does not just repeat
      // the current one.
      await page.locator('app-main').getByRole('button', { name: 'Россия' }).click();
      await see(topSheet(page), 'Казахстан');
    },
  },
  { name: 'ShtampsMoreModal', reach: (page) => openStamps(page) },
  { name: 'ShtampsMoreModal zurrow', reach: (page) => openStamps(page, 'zurrow') },
];
