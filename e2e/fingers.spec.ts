import type { Locator, Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { atRest, drag, moveFinger } from './hand';
import { SCREENS } from './screens';
import { expectNoSheet, fromMenu } from './steps';

const MANY = Array.from({ length: 40 }, (_, id) => ({ id: `${id}`, name: `Город ${id}` }));
const LONG_TEXT = MANY.map(({ name }) => name).join('\n');

const sheets = (page: Page) => page.locator('ion-modal');
const pulledPage = (page: Page) => page.locator('.pull-to-refresh--pulling, .pull-to-refresh--reached');

async function swipe(target: Locator, by: number): Promise<void> {
  const letGo = await drag(target, by);
  await letGo();
}

async function fill(page: Page, name: string): Promise<Locator> {
  const field = page.getByRole('textbox', { name });
  await field.fill(LONG_TEXT);
  return field;
}

async function findCity(page: Page): Promise<Locator> {
  await page.getByRole('combobox', { name: 'Город' }).fill('Город');
  return page.getByRole('listbox', { name: 'Города' });
}

interface Place {
  what: string;
  /** the name of its screen */
  on: string;
  find(page: Page): Locator | Promise<Locator>;
  /** An open keyboard leaves less. */
  height?: number;
}

const PLACES: Place[] = [
  { what: 'a long rating', on: 'FeedbackAddModal', find: (page) => fill(page, 'Ваш отзыв') },
  {
    what: 'the countries',
    on: 'LoginPage countries',
    find: (page) => page.locator('app-country-code-select .list'),
  },
  {
    what: 'the registration above a keyboard',
    on: 'RegistrationPage',
    find: (page) => page.getByLabel('Фамилия'),
    height: 500,
  },
  { what: "the registration's cities", on: 'RegistrationPage', find: findCity },
  {
    what: "the profile's form",
    on: 'profile/view info',
    find: (page) => page.getByRole('textbox', { name: 'E-mail' }),
  },
  { what: "a widget's form", on: 'main guest', find: (page) => fill(page, 'Пожелание') },
];

for (const { what, on, find, height = 844 } of PLACES)
  test(`a finger that scrolls back ${what} does nothing else`, async ({ page, stand }) => {
    await lengthen(stand);
    await SCREENS.find(({ name }) => name === on)!.reach(page, stand);
    await page.setViewportSize({ width: 390, height });
    const target = await find(page);
    await target.scrollIntoViewIfNeeded();
    const open = await sheets(page).count();

    await swipe(target, -60);
    const letGo = await drag(target, 350);
    await expect(pulledPage(page)).toHaveCount(0);
    await letGo();
    await page.waitForTimeout(700); // a sheet that closes takes 300 ms
    await expect(sheets(page)).toHaveCount(open);
  });

async function lengthen(stand: Stand): Promise<void> {
  const countries = MANY.map(({ id, name }) => ({
    code: id,
    name: `Беларусь, ${name}`,
    phone_code: id,
    mask: '***',
    image_url: '',
  }));
  await stand.answer('main-page', {
    patch: { countries, blocks: [{ type: 'balance' }, { type: 'widget', widget_hash: 'evening-bread' }] },
  });
  await stand.answer('city-list', { patch: { city_list: MANY } });
  const size = { width: 340, height: 120 };
  const elementsProps = [
    { id: '1', elementType: 'textArea', label: 'Пожелание', placeholder: 'Пожелание', size },
  ];
  await stand.answer('widgets', { reply: { settings: { elementsProps } } });
}

test('a sheet at its top closes by a drag, and a page at its top loads anew', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  const loaded = async () => (await stand.calls('main-page')).length;
  await fromMenu(page, 'Оставить отзыв');
  const rating = page.getByRole('textbox', { name: 'Ваш отзыв' });
  await swipe(rating, 300);
  await expectNoSheet(page);

  const before = await loaded();
  await swipe(page.locator('#main-page-block-balance'), 350);
  await expect.poll(loaded).toBeGreaterThan(before);
});

test('a swipe from the edge opens the menu, but not under a question or a popup', async ({ page }) => {
  await openApp(page, { at: '?qr-url-desk=napkin', as: DEMO_PHONE });
  const menu = page.locator('ion-menu');
  const swipeFromEdge = async () => {
    await atRest(page.locator('ion-app'));
    const letGo = await moveFinger(page, { x: 10, y: 600 }, { x: 260, y: 600 });
    await letGo();
    await page.waitForTimeout(500); // the menu slides for 300 ms
  };
  const question = page.locator('ion-popover');
  await question.waitFor();
  await page.waitForFunction('window.ecom?.widget');
  await swipeFromEdge();
  await expect(menu).toBeHidden();
  await question.getByRole('button').last().click();
  await expect(question).toHaveCount(0);

  await page.evaluate('ecom.widget.show("visit-form")');
  const popup = page.getByLabel('Как вас зовут?');
  await popup.waitFor();
  await swipeFromEdge();
  await expect(menu).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(popup).toBeHidden();

  await swipeFromEdge();
  await expect(menu).toBeVisible();
});

test("the cart's suggestions stay under the finger that adds one", async ({ page }) => {
  await openWithCart(page, { latte: 1 });
  // as in Safari, which does not keep what is in sight in its place
  await page.addStyleTag({ content: 'ion-content::part(scroll) { overflow-anchor: none }' });
  const price = page.locator('app-cart-recommendations').getByRole('button', { name: '₽' }).first();
  await price.scrollIntoViewIfNeeded();
  await atRest(price);
  const { x, y, width, height } = (await price.boundingBox())!;
  const lines = page.locator('app-cart-line');
  const count = await lines.count();
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect(lines).toHaveCount(count + 1);
  await expect.poll(async () => (await price.boundingBox())?.y).toBeCloseTo(y, 0);
});
