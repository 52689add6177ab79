// Shops that are set up otherwise than the demo café, each from the menu to the order.
import type { Page } from '@playwright/test';
import { pictures } from '../platform/endpoint';
import { salePointRecords } from '../platform/brand/sale-points';
import { twoBrands } from '../platform/brand/variants';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { openProduct, orderResult } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';
const DESSERTS = '#/shop/product-list/desserts';

test.beforeEach(async ({ page, stand }) => {
  // The stand and the browser get the same noon, so that server and app agree on the time whenever
  // the tests run.
  await stand.surround({ now: NOON });
  // A fixed time holds the date still while timers go on running, so the app's own delays still
  // come to an end.
  await page.clock.setFixedTime(NOON);
});

/**
 * Must be called before the app is opened, because the settings arrive with the reply to
 * app-start.
 */
const setUp = (stand: Stand, shop_settings: object) =>
  stand.answer('app-start', { patch: { shop_settings } });
/**
 * A string matches any part of the name here, as `exact` is not set. The last match is taken
 * because pages and sheets opened earlier may still be in the document.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();
const add = (page: Page, dish: string) =>
  page.getByRole('article', { name: dish }).getByRole('button', { name: 'Добавить' }).click();
/** What the server was told of the order, all in all. */
const told = async (stand: Stand) =>
  Object.assign({}, ...(await stand.bodies('set-state')).map(({ items }) => items)) as object;

/**
 * The cart and the order page each have a button of this name; looking inside the component keeps
 * the second tap from landing on the first button again.
 */
async function orderFromCart(page: Page): Promise<void> {
  await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
  await page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' }).click();
}

test('a café that only serves its tables shows its dishes, and sells them at a table', async ({
  page,
  stand,
}) => {
  // With delivery and takeaway both off, serving at a table is the only way left.
  await setUp(stand, { is_delivery_enabled: false, is_take_away_enabled: false });
  await openApp(page, { as: DEMO_PHONE, at: DESSERTS });
  await openProduct(page, 'Медовик');
  await expect(page.locator('app-shop-product-view-modal')).toContainText('Медовик');
  // Counted only after the dish is seen in its sheet; on a sheet still empty the count would be 0
  // for the wrong reason.
  await expect(button(page, 'В корзину')).toHaveCount(0);

  // The same guest comes in again, now with a table in the address, and the dish can be added.
  await openApp(page, { as: DEMO_PHONE, at: '?qr-url-desk=table-7' });
  await button(page, 'Десерты').click();
  await add(page, 'Медовик');
  await expect(
    page.getByRole('article', { name: 'Медовик' }).getByRole('button', { name: 'Убрать' }),
  ).toBeVisible();
  await expect.poll(() => told(stand)).toMatchObject({ type: 'in_institution' });
});

test('the only café is taken unasked where the shop hides its address', async ({ page, stand }) => {
  const sale_points = salePointRecords(pictures(stand.origin)).slice(0, 1);
  // Delivery is off and the list holds one café, so takeaway from it is the only possible order.
  // The test never picks a place, yet the order has to name it.
  await setUp(stand, { hide_mobile_app_shippinng_address: true, is_delivery_enabled: false, sale_points });
  await openApp(page, { as: DEMO_PHONE, at: DESSERTS });
  await add(page, 'Медовик');
  await button(page, 'Продолжить').click();
  await button(page, /Оформить заказ/).click();
  await orderFromCart(page);
  await expect(orderResult(page)).toBeVisible();
  // No polling is needed: the result of the order is on the screen, so the server has been told
  // everything before it.
  expect(await told(stand)).toMatchObject({
    type: 'takeaway',
    takeaway_physical_sale_point_id: sale_points[0].id,
  });
});

test('an address that the shop hides is asked for while it is missing', async ({ page, stand }) => {
  // Here takeaway is off instead, so the order can't go on without an address although the shop
  // hides it.
  await setUp(stand, { hide_mobile_app_shippinng_address: true, is_take_away_enabled: false });
  await openApp(page, { as: DEMO_PHONE, at: DESSERTS });
  await add(page, 'Медовик');
  await button(page, 'Выбрать адрес доставки').click();
  await page.getByRole('radio', { name: 'Баумана 12' }).click();
  await expect(button(page, 'Выбрать адрес доставки')).toContainText('Баумана 12'); // it can still be changed
  await button(page, 'Продолжить').click();
  // The state is sent some time after the tap, hence the poll.
  await expect.poll(() => told(stand)).toMatchObject({ address_id: 'address-home' });
});

test('yesterday’s cart goes on with the brand of its dishes when the shop has got a second one', async ({
  page,
  stand,
}) => {
  await setUp(stand, twoBrands(pictures(stand.origin)));
  // One failure only: it meets the question asked at the start, and the one after the tap on the
  // tab gets the real list.
  await stand.answer('product-list-no-auth-hierarchical', { status: 500, times: 1 });
  await openWithCart(page, { syrniki: 1 }, { at: '#/main' });
  // The start can't find out the brand, and says nothing: the next tap asks again.
  await expect.poll(() => stand.calls('product-list-no-auth-hierarchical')).toHaveLength(1);
  // The tap comes only after the failed question has been counted; earlier, it might use up the
  // failure itself.
  await page.locator('app-bottom-menu').getByRole('button', { name: 'Меню' }).click();
  await expect(button(page, 'Завтраки')).toBeVisible();
  // The guest has chosen no brand. It can only have been found from the dish in the saved cart.
  await expect.poll(() => told(stand)).toMatchObject({ brand_id: 'sdobrina', showcase_id: 'menu' });
});

// `whole` describes the tab that names no showcase: its title, the category seen behind it and the
// showcase told to the server. With a brand that is 'pantry', in a shop without brands it is null.
for (const { shop, brandId, whole } of [
  { shop: 'a brand', brandId: 'sdobrina', whole: ['Всё', 'К чаю', 'pantry'] as const },
  { shop: 'a shop without brands', brandId: null, whole: ['Всё', 'Завтраки', null] as const },
])
  test(`each tab opens the showcase of ${shop} that it names, and only that tab is marked`, async ({
    page,
    stand,
  }) => {
    // Both showcases belong to the one brand, or with null to none; the list of brands is then
    // empty too.
    const showcases = ['menu', 'pantry'].map((id) => ({ id, client_organization_brand_id: brandId }));
    const brands = brandId ? [{ id: brandId }] : [];
    await setUp(stand, { is_multi_cities_enabled: false, cities: {}, brands, showcases });
    const tab = (title: string, action_param?: string) => ({ action: 'shop', title, action_param });
    const bottom_menu = [tab('Кухня', 'menu'), tab('Полки', 'pantry'), { action: 'catalog', title: 'Всё' }];
    await stand.answer('main-menu', { patch: { bottom_menu } });
    await openApp(page, { as: DEMO_PHONE });
    // The two named tabs are visited twice in turn, so that each is also opened when the other's
    // showcase was the last one in use.
    for (const [name, category, showcase_id] of [
      ['Кухня', 'Завтраки', 'menu'],
      ['Полки', 'К чаю', 'pantry'],
      ['Кухня', 'Завтраки', 'menu'],
      ['Полки', 'К чаю', 'pantry'],
      whole,
    ]) {
      await button(page, name).click();
      await expect(button(page, category)).toBeVisible();
      // Expecting one text demands a single marked element: a second marked tab fails the test
      // even if the right one is marked too.
      await expect(page.locator('app-shop-category-list [aria-current]')).toHaveText(name);
      // Later items overwrite earlier ones in what was told, so this is the showcase sent last.
      // Until the new one arrives the poll still sees that of the tab before.
      await expect.poll(() => told(stand)).toMatchObject({ showcase_id });
    }
    await button(page, 'Полки').click();
    // The address names the showcase, and the reload below has to lead back to it.
    await expect(page).toHaveURL(/pantry/);
    await page.reload();
    await expect(button(page, 'К чаю')).toBeVisible();
  });

test('a delivery is paid as the cafés that deliver take it, where none is named for the address', async ({
  page,
  stand,
}) => {
  // `takes('cash')` gives { delivery: { cash: true } }.
  const takes = (way: string) => ({ delivery: { [way]: true } });
  // Only the first group is marked for delivery. The second has a condition for delivery as well,
  // but is marked for takeaway, so its online card must not decide how this order is paid.
  await setUp(stand, {
    is_individual_delivery_payment: true,
    is_salepoint_autodetecting: false,
    delivery_payment_groups: [
      { delivery: true, sale_point_ids: ['pushkina'], condition: takes('cash') },
      { takeaway: true, sale_point_ids: ['baumana'], condition: takes('card_online') },
    ],
  });
  await openWithCart(page, { syrniki: 3 }, { place: DELIVERY });
  await orderFromCart(page);
  await expect(orderResult(page)).toBeVisible();
  // A list is matched together with its length, so this also proves that the order was placed only
  // once.
  expect(await stand.bodies('shop-place-order')).toMatchObject([{ payment_type: '100' }]);
});
