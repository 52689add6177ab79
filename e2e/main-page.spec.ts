import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { expect, test } from './fixtures';

const card = (page: Page) => page.locator('block-card-default');
const blocks = (page: Page) => page.locator('main-page-blocks');

test('a guest is asked to log in; a buyer sees the balance and finds the code for the till', async ({
  page,
}) => {
  await openApp(page);
  await expect(card(page).getByRole('button')).toHaveText('Войти');
  await expect(page.getByRole('button', { name: 'Казань' })).toBeVisible();
  await expect(blocks(page).getByRole('heading', { name: 'Рекомендуем приобрести' })).toBeVisible();
  await expect(page.getByText('Кофе в подарок')).toBeHidden();

  await openApp(page, { as: DEMO_PHONE });
  await expect(card(page).getByRole('button', { name: '1240' })).toBeVisible();
  await card(page).getByRole('button', { name: 'Показать код' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('the page of the city comes behind the first one, which stays where it is', async ({ page, stand }) => {
  await stand.answer('main-page', { delay: 1500, patch: { logo_raw: '' } });
  await stand.answer('main-page', { times: 1 });
  await openApp(page);
  const logo = card(page).locator('.logo');
  await expect(logo).toBeVisible();
  await expect.poll(async () => (await stand.calls('main-page')).map(({ body }) => body)).toHaveLength(2);
  await expect(logo).toBeVisible();
  await expect(logo).toBeHidden();
  expect((await stand.calls('main-page'))[1].body).toEqual({ city_id: 'kazan' });
});

test('a failed page can be tried again, and then follows the city as ever', async ({ page, stand }) => {
  const cities = { kazan: 'Казань', samara: 'Самара' };
  await stand.answer('app-start', { patch: { shop_settings: { is_multi_cities_enabled: true, cities } } });
  await stand.refuse('main-page', 'Кафе закрыто', { times: 1 });
  await openApp(page);
  await page.getByRole('button', { name: 'Попробовать снова' }).click();
  await expect(card(page)).toBeVisible();

  await page.getByRole('button', { name: 'Казань' }).click();
  await page.getByRole('radio', { name: 'Самара' }).click();
  await page.getByRole('button', { name: 'Выбрать' }).click();
  await expect.poll(async () => (await stand.calls('main-page')).at(-1)?.body).toEqual({ city_id: 'samara' });
});

test('a pulled page loads again without going away', async ({ page, stand }) => {
  await openApp(page);
  await expect(card(page)).toBeVisible();
  await expect.poll(() => stand.calls('main-page')).toHaveLength(2);
  await stand.answer('main-page', { delay: 800, patch: { blocks: [{ type: 'balance' }] } });
  await page.getByRole('button', { name: 'Обновить' }).dispatchEvent('click');
  await expect.poll(() => stand.calls('main-page')).toHaveLength(3);
  await expect(blocks(page).locator('main-page-block-with-buttons')).toBeVisible();
  await expect(blocks(page).locator('main-page-block-with-buttons')).toBeHidden();
  await expect(card(page)).toBeVisible();
});

test.describe('on a screen of 400 px', () => {
  test.use({ viewport: { width: 400, height: 800 } });

  test('a picture keeps its proportions between the margins', async ({ page, stand }) => {
    const block = {
      type: 'image_with_buttons',
      image: `${stand.origin}/pictures/promo-1.svg`,
      image_param: { width: 600, height: 300 },
      style: { marginHorizontal: 10 },
    };
    await stand.answer('main-page', { patch: { blocks: [block] } });
    await openApp(page);
    const { width, height } = (await page.locator('#main-page-block-image .block').boundingBox())!;
    expect([width, height]).toEqual([380, 190]);
  });
});

test('a shop that shows its places instead finds them by a part of their address', async ({
  page,
  stand,
}) => {
  await stand.answer('app-start', { patch: { app_settings: { main_page_type: 3 } } });
  await openApp(page);
  const places = page.locator('main-page-map .sale-point');
  await expect(places.first()).toContainText('Доставка');
  await expect(page.locator('yandex-map > *').first()).toBeVisible();
  const all = await places.count();
  await page.getByPlaceholder('Улица, метро, название ресторана').fill('ПУШКИНА');
  await expect(places).toHaveCount(1);
  expect(all).toBeGreaterThan(1);
});

test('the app moves to another country, and starts there afresh', async ({ page, stand }) => {
  const organizations = [
    { id: 'organisation-ru', name: 'Россия', countryCode: 'RU' },
    { id: 'organisation-kz', name: 'Казахстан', countryCode: 'KZ' },
  ];
  await stand.surround({ globals: { ORGANIZATIONS: JSON.stringify(organizations) } });
  await openApp(page);
  await page.getByRole('radio', { name: 'Россия' }).click();
  await page.getByRole('button', { name: 'Подтвердить' }).click();

  await page.getByRole('button', { name: 'Россия' }).click();
  const choose = page.getByRole('button', { name: 'Выбрать' });
  await expect(choose).toBeDisabled();
  await page.getByRole('radio', { name: 'Казахстан' }).click();
  await choose.click();
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await expect(page.getByRole('button', { name: 'Казахстан' })).toBeVisible();
  expect(await stand.calls('logout')).toHaveLength(1);
  expect((await stand.calls('app-start')).at(-1)?.headers['organizationid']).toBe('organisation-kz');
});
