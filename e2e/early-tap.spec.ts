import type { Page } from '@playwright/test';
import { DEMO_BRAND } from '../src/deployment/brands';
import { openApp } from './buyer';
import { openWithCart, TAKE_AWAY } from './cart';
import { expect, test } from './fixtures';

const BRAND = 'sdobrina';
const SALE_POINT = TAKE_AWAY.takeaway_physical_sale_point_id;

/** The order as it stands on the device. */
async function savedOrder(page: Page) {
  const text = await page.evaluate((key) => localStorage.getItem(key), `${DEMO_BRAND}_cart`);
  const { products, params } = JSON.parse(text ?? '{}');
  const { brandId, orderType, orderSalePoint, name } = params;
  return [products.syrniki?.count, brandId, orderType?.code, orderSalePoint?.id, name];
}

for (const [button, address] of [
  ['Меню', /shop\/category-list/],
  ['Корзина', /shop\/cart/],
] as const) {
  test(`a tap on "${button}" before the server has told the order leaves it as it was`, async ({
    page,
    stand,
  }) => {
    const order = [2, BRAND, 20, SALE_POINT, 'Арина'];
    await openWithCart(page, { syrniki: 2 }, { place: { ...TAKE_AWAY, brand_id: BRAND } });
    await expect.poll(() => savedOrder(page)).toEqual(order);
    const action = button === 'Меню' ? 'shop' : 'cart';
    await stand.answer('main-menu', { patch: { bottom_menu: [{ title: button, action, icon: 'bag' }] } });
    // The start's own question is answered, so that the menu is there; the engine's takes 3 s.
    await stand.answer('get-state', { delay: 3000 });
    await stand.answer('get-state', { times: 1 });
    const toldBefore = (await stand.calls('set-state')).length;

    await page.evaluate(() => history.replaceState(null, '', '#/main'));
    await page.reload();
    await page.getByRole('navigation').getByRole('button', { name: button }).click();

    await expect(page).toHaveURL(address);
    await expect(page.getByRole('alertdialog')).toBeHidden();
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 500))); // the pause before a save
    expect(await savedOrder(page)).toEqual(order);
    expect(JSON.stringify((await stand.calls('set-state')).slice(toldBefore))).not.toMatch(
      /(_id|type)":null/,
    );
  });
}

test('a script that a new release has removed is asked for again, then the guest is offered a reload', async ({
  page,
}) => {
  await openApp(page);
  const logIn = page.getByRole('button', { name: 'Войти' }).first();
  await page.waitForFunction(() => customElements.get('ion-alert'));
  await page.route('**/chunk-*.js', (route) => route.fulfill({ status: 404 }));
  await logIn.click();
  const alert = page.getByRole('alertdialog', { name: 'Не удалось открыть' });
  await expect(alert).toBeVisible();

  await page.unrouteAll();
  await Promise.all([page.waitForEvent('load'), alert.getByRole('button', { name: 'Да' }).click()]);
  await logIn.click();
  await expect(
    page
      .getByRole('textbox', { name: 'Номер телефона' })
      .or(page.getByRole('button', { name: 'Войти по номеру телефона' })),
  ).toBeVisible();
});
