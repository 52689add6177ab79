import type { Page } from '@playwright/test';
import { SHOWCASE_ID } from '../platform/brand/products';
import { OTHER_CITY, PANTRY } from '../platform/brand/sale-points';
import { twoBrands, twoCities } from '../platform/brand/variants';
import { pictures } from '../platform/endpoint';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { answerAlert, closeSheet, orderResult } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  await page.clock.setFixedTime(NOON);
});

const press = (page: Page, name: string) => page.getByRole('button', { name }).last().click();
const put = (page: Page, name: string) =>
  page.getByRole('article', { name }).getByRole('button', { name: 'Добавить' }).click();

/** By a tile or an item of the menu, from wherever the guest is. */
async function enter(page: Page, brand: 'Кафе' | 'Лавка'): Promise<void> {
  await page.locator('app-bottom-menu:visible').getByRole('button', { name: brand }).click();
  await press(page, brand === 'Кафе' ? 'Десерты' : 'К чаю');
  await put(page, brand === 'Кафе' ? 'Медовик' : 'Большая коробка');
}

/** The sheet proposes none. */
async function choosePlace(page: Page, type: string, row: string, place: string): Promise<void> {
  await page.getByRole('radio', { name: type }).click();
  await expect(page.getByRole('button', { name: 'Продолжить' })).toBeDisabled();
  await press(page, row);
  await page
    .getByRole('radio', { name: place })
    .or(page.getByRole('button', { name: place }))
    .click();
  await press(page, 'Продолжить');
}

/** Answers with what the server has booked: of which brand, and who cooks it. */
async function order(page: Page, stand: Stand): Promise<unknown[]> {
  await press(page, 'Оформить заказ');
  await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
  await page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' }).click();
  await orderResult(page).getByText('Закрыть').click();
  await expect(page).toHaveURL(/#\/main/); // a reload before the browser is back there would be lost
  const { brand_id, physical_sale_point_id } = (await stand.bodies('shop-place-order')).at(-1)!;
  return [brand_id, physical_sale_point_id];
}

async function lookAtOrder(page: Page, place: string): Promise<void> {
  const line = page.locator('order-params-button:visible');
  await expect(line).toContainText(place);
  await line.getByRole('button').click();
  await closeSheet(page);
  await expect(line).toContainText(place);
}

async function openTwoBrands(page: Page, stand: Stand): Promise<void> {
  await stand.answer('app-start', { patch: { shop_settings: twoBrands(pictures(stand.origin)) } });
  const bottom_menu = [
    { action: 'home', title: 'Главная' },
    { action: 'shop', action_param: SHOWCASE_ID, title: 'Кафе' },
    { action: 'shop', action_param: PANTRY, title: 'Лавка' },
  ];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
}

test('each of two brands has its own café for take-away, which is asked for once', async ({
  page,
  stand,
}) => {
  await openTwoBrands(page, stand);
  await enter(page, 'Кафе');
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Сдобрина на Пушкина');
  expect(await order(page, stand)).toEqual(['sdobrina', 'pushkina']);
  await enter(page, 'Лавка');
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Лавка на Татарстане');
  expect(await order(page, stand)).toEqual(['pantry', 'pantry-tatarstan']);
  await page.reload();
  await enter(page, 'Лавка');
  expect(await order(page, stand)).toEqual(['pantry', 'pantry-tatarstan']);
  await enter(page, 'Кафе');
  expect(await order(page, stand)).toEqual(['sdobrina', 'pushkina']);
  const menu = page.locator('app-bottom-menu:visible');
  for (const brand of ['Лавка', 'Кафе']) {
    await expect(menu).toHaveCount(1); // the last page has gone
    await menu.getByRole('button', { name: brand }).click();
    await expect(page).toHaveURL(brand === 'Лавка' ? /Id=pantry/ : /Id=menu/);
  }
  await lookAtOrder(page, 'Пушкина');
});

test('the kitchen of each brand brings its orders to the same address', async ({ page, stand }) => {
  await openTwoBrands(page, stand);
  await enter(page, 'Кафе');
  await choosePlace(page, 'Доставка', 'Выбрать адрес доставки', 'Баумана 12');
  await put(page, 'Тирамису');
  expect(await order(page, stand)).toEqual(['sdobrina', 'baumana']);
  await stand.answer('set-state', { lose: true, times: 1 });
  await enter(page, 'Лавка');
  expect(await order(page, stand)).toEqual(['pantry', 'pantry-kremlevskaya']);
  await enter(page, 'Кафе');
  await put(page, 'Тирамису');
  expect(await order(page, stand)).toEqual(['sdobrina', 'baumana']);
});

test('“back” to the dishes of the other brand brings its cafés, and a filled cart keeps its own', async ({
  page,
  stand,
}) => {
  await openTwoBrands(page, stand);
  const category = page.getByRole('button', { name: 'К чаю' });
  const leaveBread = async () => {
    await press(page, 'Кнопка 2');
    await expect(page.getByRole('article', { name: 'Багет' })).toBeVisible();
    await page.locator('app-shop-product-list').getByRole('button', { name: 'Лавка' }).click();
    await expect(category).toBeVisible();
  };
  await leaveBread();
  await press(page, 'Назад');
  await put(page, 'Багет');
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Сдобрина на Пушкина');
  await press(page, 'В корзину за');
  expect(await order(page, stand)).toEqual(['sdobrina', 'pushkina']);

  await leaveBread();
  await category.click();
  await put(page, 'Большая коробка');
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Лавка на Татарстане');
  await press(page, 'Назад');
  await expect(category).toBeVisible();
  await press(page, 'Назад');
  await expect(page.locator('app-main')).toBeVisible();
});

test('in another city no café of the last one is left', async ({ page, stand }) => {
  await stand.answer('app-start', { patch: { shop_settings: twoCities(pictures(stand.origin)) } });
  await openApp(page, { as: DEMO_PHONE });
  const putCake = async () => {
    await page.locator('app-bottom-menu:visible').getByRole('button', { name: 'Меню' }).click();
    await press(page, 'Десерты');
    await put(page, 'Медовик');
  };
  await putCake();
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Сдобрина на Пушкина');
  expect(await order(page, stand)).toEqual(['sdobrina', 'pushkina']);
  await page.reload();
  await press(page, 'Казань');
  await page.getByRole('radio', { name: OTHER_CITY.name }).click();
  await press(page, 'Выбрать');
  await putCake();
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Сдобрина на Гагарина');
  expect(await order(page, stand)).toEqual(['sdobrina', 'samara-gagarina']);
});

test('a look at the order leaves its address, though this phone has never stored one', async ({ page }) => {
  await openWithCart(page, { medovik: 1 }, { place: DELIVERY });
  await lookAtOrder(page, 'Баумана 12');
});

test('a café that is chosen on the main page goes before the last one', async ({ page }) => {
  await openApp(page, { at: '?brand=ulvick', as: DEMO_PHONE });
  const tab = (name: string) => page.locator('app-bottom-menu:visible').getByRole('button', { name }).click();
  await tab('Меню');
  await press(page, 'Десерты');
  await put(page, 'Медовик');
  await choosePlace(page, 'Самовывоз', 'Выбрать адрес самовывоза', 'Сдобрина на Пушкина');
  await press(page, 'Убрать');
  await tab('Главная');
  await page.locator('block-card-ulvick .self').click();
  await press(page, 'Выбрать адрес самовывоза');
  await press(page, 'Пекарня-мастерская на Ершова');
  await press(page, 'Продолжить');
  await tab('Меню');
  await lookAtOrder(page, 'Ершова');
});

test('a delivery keeps to the hours that its kitchen has today, and is left when nobody brings it', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { medovik: 2 }, { at: '#/shop/order', place: DELIVERY });
  const time = page.locator('app-order-time-row');
  await expect(time).toContainText('26.12');
  const order_time = {
    in_work: { sat: true },
    time_start_hours: { sat: '10' },
    time_end_hours: { sat: '20' },
  };
  await stand.answer('get-nearest-sale-point', { patch: { result: { order_time } } });
  await page.reload();
  await expect(time).toContainText('27.12');

  await stand.refuse('get-nearest-sale-point', 'Кафе закрыто');
  await page.reload(); // who looks into the app at night finds the order in the morning
  await page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' }).click();
  await answerAlert(page, 'Кафе закрыто');
  await expect(page.locator('app-order-place-row')).toContainText('Баумана 12');
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await page.locator('app-order-place-row').getByRole('button').click();
  await page.getByRole('radio', { name: 'Баумана 12' }).click();
  await answerAlert(page, 'сейчас мы закрыты');
  await closeSheet(page);
  await expect(page.locator('app-order-place-row')).toContainText('Не указан');
});

test('a guest who looks at the cafés for a dish that is not delivered keeps the delivery until they choose one', async ({
  page,
}) => {
  await openWithCart(page, {}, { at: '#/main', place: { ...DELIVERY, address_id: 'address-work' } });
  await page.locator('app-bottom-menu:visible').getByRole('button', { name: 'Меню' }).click();
  await press(page, 'Лавка');
  await press(page, 'К чаю');
  const line = page.locator('order-params-button:visible');
  const cafe = page.getByRole('button', { name: 'Сдобрина на Пушкина' });
  for (const leave of [() => closeSheet(page), () => page.reload(), () => cafe.click()]) {
    await put(page, 'Травяной сбор');
    await answerAlert(page, 'нельзя доставить по вашему адресу', 'Да');
    await expect(cafe).toBeVisible();
    await expect(line).toContainText('Чистопольская 40');
    await leave();
  }
  await expect(line).toContainText('Самовывоз');
  await expect(line).toContainText('Сдобрина на Пушкина');
});
