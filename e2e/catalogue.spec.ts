import type { Page } from '@playwright/test';
import { SHOWCASE_ID } from '../platform/brand/products';
import { PANTRY } from '../platform/brand/sale-points';
import { twoBrands } from '../platform/brand/variants';
import { pictures } from '../platform/endpoint';
import { DEMO_PHONE } from '../platform/guests';
import { logIn, nativeCalls, openApp } from './buyer';
import { openWithCart } from './cart';
import { expect, IPHONE, type Stand, test } from './fixtures';
import { answerAlert, chooseTakeAway, closeSheet, expectNoSheet, orderResult, sendByEnter } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';
const CATEGORIES = '#/shop/category-list';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const card = (page: Page, name: string) => page.getByRole('article', { name });
const add = (page: Page, name: string) => card(page, name).getByRole('button', { name: 'Добавить' });
const cartButton = (page: Page) => page.getByRole('button', { name: 'Оформить заказ' });
const search = (page: Page) => page.getByRole('searchbox', { name: 'Поиск' });
const setUp = (stand: Stand, app_settings: object, shop_settings = {}) =>
  stand.answer('app-start', { patch: { app_settings, shop_settings } });

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  await page.clock.setFixedTime(NOON);
});

for (const [way, at] of [
  ['a tap', ''],
  ['its address', '#/shop/category-list'],
])
  test(`"back" closes the login that the menu asks for after ${way}, and only the next one leaves`, async ({
    page,
  }) => {
    await page.goto('about:blank');
    await openApp(page, { at });
    if (!at) await page.locator('app-bottom-menu').getByRole('button', { name: 'Меню' }).click();
    await expect(page.locator('app-login-page')).toBeVisible();
    await page.goBack();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page.getByRole('button', { name: 'Войти' })).toBeVisible();
    await page.goBack();
    await expect(page).toHaveURL('about:blank');
  });

test('a guest who declines to log in stays; a buyer finds his way down to every odd product', async ({
  page,
}) => {
  await openApp(page);
  const tab = page.locator('app-bottom-menu').getByRole('button', { name: 'Меню' });
  await tab.click();
  await closeSheet(page);
  await expect(page).toHaveURL(/#\/main$/);
  await tab.click();
  await logIn(page);

  await search(page).fill('зеленый чай');
  await expect(card(page, 'Чай зелёный')).toBeVisible();
  await button(page, 'Очистить').click();

  await expect(button(page, 'Лавка').locator('img')).toHaveAttribute('src', /cookie/); // of its first sub-category
  await button(page, 'Лавка').click();
  await button(page, 'К чаю').click();
  await expect(page.getByRole('article')).toContainText([
    'Гранола',
    'Травяной',
    'Большая',
    'Печенье',
    'Чак-чак',
  ]);
  await expect(add(page, 'Гранола')).toBeDisabled();

  await add(page, 'Большая коробка').click();
  await chooseTakeAway(page);
  await card(page, 'Большая коробка').getByRole('button', { name: 'Больше', exact: true }).dblclick();
  await expect(cartButton(page)).toContainText('4470 ₽');
  await add(page, 'Травяной сбор').click(); // only another café has it
  await page.getByRole('alertdialog').getByRole('button', { name: 'Отмена' }).click();
  await card(page, 'Большая коробка').getByRole('button', { name: 'Меньше' }).dblclick();
  await button(page, 'Убрать').click();
  await expect(cartButton(page)).toBeHidden();
});

test('rows show sums and weights, keep what a double tap puts in, and only the newest search shows', async ({
  page,
  stand,
}) => {
  await setUp(stand, { menu_view: 2, menu_type: 3 });
  const medovik = { price: 112400, old_price: 125400 };
  await stand.answer('shop-product-list-page', { patch: { product_list: { medovik } } });
  await openWithCart(page, {}, { at: '#/shop/product-list/desserts' });
  await add(page, 'Три эклера').dblclick({ position: { x: 20, y: 20 }, delay: 50 }); // where the minus appears
  await expect(card(page, 'Три эклера')).toContainText(/\d\.0 ₽/);
  await expect(card(page, 'Чак-чак')).toContainText(/\d+ ₽\/0\.1 кг\s*\d+ ₽ \/0\.\d+ кг/);
  const isCut = (it: HTMLElement) => it.scrollWidth > it.clientWidth;
  expect(await add(page, 'Медовик').getByText('112400 ₽', { exact: true }).evaluate(isCut)).toBe(false);

  const SEARCH = 'shop-product-search-list-page';
  await stand.answer(SEARCH, { delay: 1500, times: 1, reply: { success: true } });
  const isFirst = (call: { url(): string; postData(): string | null }) =>
    call.url().endsWith(SEARCH) && !!call.postData()?.includes('щи');
  const late = page.waitForResponse((reply) => isFirst(reply.request()));
  await Promise.all([page.waitForRequest(isFirst), search(page).fill('щи')]);
  await search(page).fill('СУП');
  await late;
  await search(page).press('Enter');
  await expect(button(page, 'Супы')).toBeVisible();
  await expect(page.getByRole('article').first()).toContainText(/суп/i);
  await stand.refuse(SEARCH, 'Кухня занята', { about: 'борщ', times: 1 });
  await search(page).fill('борщ');
  await answerAlert(page, 'Кухня занята');
  await expect(button(page, 'Супы')).toBeHidden(); // it was found for another text
  await button(page, 'Попробовать снова').click();
  await expect(card(page, 'Борщ')).toBeVisible();
  const borsch = { id: 'borsch', name: 'Борщ', price: 350 }; // found by what stands in its description
  await stand.answer(SEARCH, { about: 'шаурма', patch: { product_list: { borsch } } });
  await search(page).fill('шаурма');
  await expect(page.getByText('По вашему запросу ничего не найдено')).toBeVisible();
  await button(page, 'Очистить').click();
  await expect(card(page, 'Три эклера')).toBeVisible();
});

for (const [kind, at, menu_type] of [
  ['a category', '#/shop/product-list/desserts', 1],
  ['the slider', CATEGORIES, 2],
] as const) {
  test(`the first product of an order leaves the guest where he is in ${kind}`, async ({ page, stand }) => {
    await setUp(stand, { menu_type });
    await openApp(page, { at, as: DEMO_PHONE });
    const content = await page.locator('ion-content').elementHandle();
    const scroller = await content!.evaluateHandle((element) =>
      (element as unknown as { getScrollElement(): Promise<Element> }).getScrollElement(),
    );
    await expect(page.getByRole('article').first()).toBeVisible();
    await scroller.evaluate((element) => element.scrollTo(0, 500));
    const newProducts = page.waitForResponse('**/shop-product-list-page');
    await page.getByRole('article').nth(4).getByRole('button', { name: 'Добавить' }).click();
    await chooseTakeAway(page);
    await newProducts;
    await page.waitForTimeout(1000); // they take the place of the old ones
    expect(await scroller.evaluate(({ scrollTop }) => scrollTop)).toBe(500);
  });
}

test("who can't see hears the name of a category, although it comes with the dishes", async ({
  page,
  stand,
}) => {
  await stand.answer('shop-product-list-page', { delay: 1000 });
  await openApp(page, { as: DEMO_PHONE, at: CATEGORIES });
  await button(page, 'Десерты').click();
  await expect(card(page, 'Медовик')).toBeVisible(); // by now the start has ended
  await button(page, 'Назад').click();
  await button(page, 'Кофе').click();
  await expect(page.getByRole('region', { name: 'Кофе' })).toBeFocused();
});

test('the menu is that of the time which the guest has chosen in the cart', async ({ page, stand }) => {
  await openApp(page, { at: '#/shop/product-list/desserts', as: DEMO_PHONE });
  await add(page, 'Медовик').click();
  await chooseTakeAway(page);
  await cartButton(page).click();
  await page.locator('app-shop-cart order-params-button').getByRole('button').click();
  await page.getByRole('button', { name: 'Дата и время самовывоза' }).click();
  await page.getByRole('radio', { name: 'Ко времени' }).click();
  await page.locator('ion-picker-column-option', { hasText: '27 дек' }).click();
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await page.getByRole('button', { name: 'Продолжить' }).last().click();
  await expect(page.locator('ion-modal')).toHaveCount(1); // the upper one leaves slowly, and has such a button too
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expectNoSheet(page);
  await page.locator('app-shop-cart').getByRole('button', { name: 'Назад' }).click();
  const lastTime = async () => (await stand.bodies('shop-product-list-page')).at(-1)?.['order_time'];
  await expect.poll(lastTime).toMatch(/^2025-12-27/);
});

for (const [kind, at, menu_type] of [
  ['a category', '#/shop/product-list/breakfast', 1],
  ['the slider', CATEGORIES, 2],
] as const) {
  test(`another café brings its prices to ${kind}, wherever the guest chooses it`, async ({
    page,
    stand,
  }) => {
    await setUp(stand, { menu_type });
    await openWithCart(page, { eclair: 1 }, { at });
    const dish = card(page, 'Шакшука').first();
    const price = (sum: number) =>
      stand.answer('shop-product-list-page', {
        about: '"breakfast"',
        patch: { product_list: { shakshuka: { price: sum } } },
      });
    const choose = async (screen: string, cafe: string) => {
      await page.locator(screen).getByRole('button', { name: 'Сдобрина на' }).click();
      await page.locator('app-order-sale-point-list-modal').getByRole('button', { name: cafe }).click();
      await expect(page.locator('app-order-sale-point-list-modal')).toHaveCount(0);
    };
    await expect(dish).toContainText('450 ₽');

    await add(page, 'Сырники').click();
    await page.getByRole('button', { name: 'В корзину' }).click();
    await expectNoSheet(page);
    await cartButton(page).click();
    await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
    await price(460);
    await choose('app-shop-order', 'Сдобрина на Баумана');
    const back = (screen: string) => page.locator(screen).getByRole('button', { name: 'Назад' }).click();
    await stand.refuse('shop-product-list-page', 'Кухня занята', { about: '"breakfast"', times: 1 });
    await back('app-shop-order');
    await back('app-shop-cart');
    await answerAlert(page, 'Кухня занята');
    await expect(dish).toContainText('450 ₽');
    await cartButton(page).click(); // the next visit asks again
    await back('app-shop-cart');
    await expect(dish).toContainText('460 ₽');

    await price(470);
    await page.locator('order-params-button:visible').getByRole('button').click();
    await choose('order-params-modal', 'Сдобрина на Чистопольской');
    await closeSheet(page); // without its button
    await expect(dish).toContainText('470 ₽');
  });
}

test('at a table the way to the cart and back asks for no dishes anew', async ({ page, stand }) => {
  await setUp(stand, { menu_type: 2 });
  await openApp(page, { at: '?qr-url-desk=table-7', as: DEMO_PHONE });
  await add(page, 'Шакшука').first().click();
  await page.getByRole('button', { name: 'В корзину' }).click();
  await expectNoSheet(page);
  const asked = async () => (await stand.calls('shop-product-list-page')).length;
  const before = await asked();
  await page.getByRole('navigation', { name: 'Разделы' }).getByRole('button', { name: 'Корзина' }).click();
  await page.locator('app-shop-cart').getByRole('button', { name: 'Назад' }).click();
  await expect(card(page, 'Шакшука').first()).toBeVisible();
  await page.waitForTimeout(1000); // by then it would have asked
  expect(await asked()).toBe(before);
});

for (const [view, menu_view] of Object.entries({ tiles: 1, rows: 2 })) {
  test(`${view} put sized, weighed and set dishes into the cart, and nothing that is sold out`, async ({
    page,
    stand,
  }) => {
    await setUp(stand, { menu_view });
    await openWithCart(page, {}, { at: '#/shop/product-list/desserts' });
    const tap = (name: string) => page.locator('ion-modal').last().getByRole('button', { name }).click();
    const expectSum = async (sum: number) => {
      await expect(page.locator('ion-modal')).toHaveCount(0);
      await expect(cartButton(page)).toContainText(`${sum} ₽`);
    };
    await card(page, 'Три эклера').scrollIntoViewIfNeeded(); // the last cards are drawn when they come near
    await expect(card(page, 'Тарт')).toContainText(view === 'tiles' ? 'Товар недоступен' : 'Закончился');
    await expect(add(page, 'Тарт').and(page.locator(':enabled'))).toHaveCount(0);

    await add(page, 'Чак-чак').click();
    await tap('В корзину за 190 ₽');
    await expectSum(190);
    await card(page, 'Чак-чак').getByRole('button', { name: 'Больше' }).click();
    await expect(card(page, 'Чак-чак')).toContainText('0.3 кг');
    await add(page, 'Мороженое').click();
    await tap('В корзину за 330 ₽');
    await expectSum(615);

    await page.goto(page.url().replace('desserts', 'breakfast'));
    await card(page, 'Омлет').scrollIntoViewIfNeeded();
    await add(page, 'Доброе утро').click();
    for (const [group, item] of Object.entries({ Завтрак: 'Омлет', Напиток: 'Чай', 'Из печи': 'Печенье' })) {
      await tap(group);
      await tap(`Выбрать: ${item}`);
      await expect(page.locator('app-shop-product-view-modal')).toBeVisible(); // its modifiers
      await tap('Подтвердить выбор');
      await expect(page.locator('ion-modal')).toHaveCount(2);
      await tap('Подтвердить выбор');
      await expect(page.locator('ion-modal')).toHaveCount(1);
    }
    await tap('Добавить в корзину за 540 ₽');
    await expectSum(1155);
  });
}

test('a shop that hides its cart sells nothing, neither in rows nor out of an earlier cart, which it keeps', async ({
  page,
  stand,
}) => {
  await setUp(stand, { menu_view: 2 }, { hide_mobile_app_cart: true });
  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/product-list/desserts' });
  await expect(card(page, 'Чак-чак')).toContainText(/\d+ ₽ \/0\.2 кг/);
  await expect(page.getByRole('article').getByRole('button', { name: 'Добавить' })).toHaveCount(0);
  await expect(cartButton(page)).toHaveCount(0);
  await search(page).fill('сырники');
  await expect(card(page, 'Сырники')).toContainText('390 ₽');
  await expect(card(page, 'Сырники').getByRole('button')).toHaveCount(1); // its name
  await page.goto(page.url().replace(/#.*/, '#/shop/cart'));
  await expect(page.getByText('Ваша корзина пуста')).toBeVisible();
  await page.goto(page.url().replace(/#.*/, '#/profile/view#history'));
  await expect(page.getByRole('article').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Повторить' })).toHaveCount(0);

  await setUp(stand, {}, { hide_mobile_app_cart: false });
  await page.goto(page.url().replace(/#.*/, '#/shop/cart'));
  await page.reload();
  await expect(page.getByRole('group', { name: 'Сырники' })).toBeVisible(); // it was hidden for an evening only
});

test('after a failed first load the page asks once more for the same category; a list shows sub-categories', async ({
  page,
  stand,
}) => {
  await setUp(stand, { menu_type: 3 });
  await stand.refuse('shop-product-list-page', 'Кухня занята', { times: 1 });
  await openApp(page, { at: '#/shop/product-list/pantry', as: DEMO_PHONE });
  await page.getByRole('alertdialog').filter({ hasText: 'Кухня занята' }).getByRole('button').click();
  await button(page, 'Попробовать снова').click();

  await expect(page.getByRole('heading', { name: 'Лавка' })).toBeVisible();
  await expect(button(page, 'Подарки')).toBeVisible();
});

for (const [view, menu_view] of Object.entries({ tiles: 1, rows: 2 })) {
  test(`the chips of the slider and its ${view} follow each other`, async ({ page, stand }) => {
    await setUp(stand, { menu_type: 2, menu_view });
    await openApp(page, { at: `${CATEGORIES}?isScrollToCategory=true&categoryId=soups`, as: DEMO_PHONE });
    const marked = page.locator('.chip[aria-current]');
    const expectFirst = async (name: string) => {
      const [strip, first] = [
        await page.locator('nav.chips').boundingBox(),
        await card(page, name).first().boundingBox(),
      ];
      expect(Math.abs(first!.y - strip!.y - strip!.height)).toBeLessThan(2);
    };
    await expect(marked).toHaveText('Супы');
    await expectFirst('Борщ');

    await button(page, 'Кофе').click();
    await expectFirst('Капучино');
    await page.mouse.move(195, 500);
    await page.mouse.wheel(0, -100);
    await expect(marked).toHaveText('Выпечка и хлеб');
    await page.mouse.wheel(0, 100_000);
    await expect(marked).toHaveText('Торты на заказ');
    await expect(card(page, 'Мороженое')).toBeInViewport();
  });
}

test('a slider whose products do not come says so, and tries again', async ({ page, stand }) => {
  await setUp(stand, { menu_type: 2 });
  await stand.refuse('shop-product-list-page', 'Кухня занята');
  await openApp(page, { at: CATEGORIES, as: DEMO_PHONE });
  await expect(button(page, 'Попробовать снова')).toBeVisible();
  await stand.answer('shop-product-list-page', { patch: {} });
  await button(page, 'Попробовать снова').click();
  await expect(card(page, 'Сырники')).toBeInViewport();

  // Another order may have other categories. Without their products the guest keeps those in sight, and is told.
  await stand.answer('shop-root-category-list-page', {
    patch: { category_list: [{ id: 'tea', name: 'Чай' }] },
  });
  await stand.refuse('shop-product-list-page', 'Кухня занята');
  await button(page, 'Десерты').click();
  await add(page, 'Медовик').click();
  await chooseTakeAway(page);
  await answerAlert(page, 'Кухня занята');
  await expect(card(page, 'Медовик')).toBeInViewport();
  await expect(button(page, 'Супы')).toBeVisible();
});

test('a search asks anew for the café that the guest chooses, and for the menu that he enters', async ({
  page,
  stand,
}) => {
  await setUp(stand, {}, twoBrands(pictures(stand.origin)));
  const menuItem = (action_param: string, title: string) => ({ action: 'shop', action_param, title });
  const bottom_menu = [menuItem(SHOWCASE_ID, 'Из кафе'), menuItem(PANTRY, 'Из лавки')];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
  for (const [name, category] of [
    ['Из лавки', 'К чаю'],
    ['Из кафе', 'Завтраки'],
  ]) {
    await button(page, name).click();
    await expect(button(page, category)).toBeVisible(); // from now on this menu is there at once
  }
  await search(page).fill('медовик');
  await search(page).press('Enter');
  await add(page, 'Медовик').click();
  await chooseTakeAway(page);
  const lastPlace = async () =>
    (await stand.bodies('shop-product-search-list-page')).at(-1)?.['physical_sale_point_id'];
  await expect.poll(lastPlace).toBe('pushkina');

  await button(page, 'Из лавки').click();
  await answerAlert(page, 'заказ', 'Новый заказ');
  await expect(page.getByText('По вашему запросу ничего не найдено')).toBeVisible();
});

test('a slider changes with the menu, also back to one that was open before', async ({ page, stand }) => {
  await setUp(stand, { menu_type: 2 }, twoBrands(pictures(stand.origin)));
  const bottom_menu = [
    { action: 'shop', action_param: SHOWCASE_ID, title: 'Из кафе' },
    { action: 'shop', action_param: PANTRY, title: 'Из лавки' },
  ];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
  await button(page, 'Из кафе').click();
  await expect(card(page, 'Сырники')).toBeInViewport();
  await button(page, 'Из лавки').click();
  await expect(card(page, 'Фирменная кружка')).toBeInViewport();
  await button(page, 'Из кафе').click();
  await expect(card(page, 'Сырники')).toBeInViewport();
});

test('menu items open the shop, a product and a category, also while the slider is open', async ({
  page,
  stand,
}) => {
  await setUp(stand, { menu_type: 2 });
  const bottom_menu = [
    { action: 'shop', title: 'Всё' },
    { action: 'shop_group', action_param: 'soups', title: 'Первое' },
    { action: 'shop_product', action_param: 'roll', title: 'Хит дня' },
  ];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openWithCart(page, {}, { at: '#/main' });
  await button(page, 'Всё').click();
  await expect(card(page, 'Сырники')).toBeInViewport();
  await button(page, 'Первое').click();
  await expect(card(page, 'Борщ')).toBeInViewport();
  await button(page, 'Завтраки').click();
  await expect(card(page, 'Борщ')).not.toBeInViewport();
  await button(page, 'Первое').click();
  await expect(card(page, 'Борщ')).toBeInViewport();
  await button(page, 'Хит дня').click();
  await page.getByRole('button', { name: 'В корзину за 190 ₽' }).click();
  await expect(cartButton(page)).toContainText('190 ₽');
});

test('a product waits until its brand is chosen; another brand asks before it empties the cart', async ({
  page,
  stand,
}) => {
  await setUp(stand, {}, twoBrands(pictures(stand.origin)));
  await openApp(page, { as: DEMO_PHONE });
  await page.getByRole('button', { name: 'Булочка с корицей' }).click();
  await page.getByRole('button', { name: 'В корзину за 190 ₽' }).click();
  await button(page, 'Сдобрина').click();
  await chooseTakeAway(page);
  await expect(cartButton(page)).toContainText('190 ₽');

  const tapBrand = async (name: string, answer?: string) => {
    await page.goto(page.url().replace(/#.*/, '#/brands/list'));
    await page.locator('app-brands-list').getByRole('button', { name }).click();
    if (answer) await page.getByRole('alertdialog').getByRole('button', { name: answer }).click();
  };
  for (const [name, answer] of [['Сдобрина'], ['Лавка', 'Продолжить']]) {
    await tapBrand(name, answer);
    await expect(button(page, 'Завтраки')).toBeVisible();
    await expect(cartButton(page)).toContainText('190 ₽');
  }
  await tapBrand('Лавка', 'Новый заказ');
  await expect(button(page, 'К чаю')).toBeVisible();
  await expect(button(page, 'Завтраки')).toBeHidden();
  await expect(cartButton(page)).toBeHidden();
});

test('a present waits for its brand, too, and costs nothing in the catalogue either', async ({
  page,
  stand,
}) => {
  await setUp(stand, {}, twoBrands(pictures(stand.origin)));
  await openApp(page, { at: '#/profile/view', as: DEMO_PHONE });
  await page.getByRole('button', { name: '4 Подарки' }).click();
  await page.getByRole('button', { name: 'Пончик' }).click();
  await button(page, 'В корзину').click();
  await button(page, 'Сдобрина').click();
  await chooseTakeAway(page);
  await expect(button(page, 'Оформить заказ 0 ₽')).toBeVisible();
});

test('a menu item leads into another brand, whether the catalogue is open or lies below', async ({
  page,
  stand,
}) => {
  await setUp(stand, {}, twoBrands(pictures(stand.origin)));
  const bottom_menu = [
    { action: 'shop', action_param: SHOWCASE_ID, title: 'Из кафе' },
    { action: 'shop', action_param: PANTRY, title: 'Из лавки' },
    { action: 'shop', title: 'Меню' },
  ];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await stand.answer('main-page', { delay: 2000 });
  const mainPage = page.waitForResponse('**/main-page');
  await openApp(page, { as: DEMO_PHONE });
  const tap = async (name: string) => {
    await expect(page.locator('app-bottom-menu:visible')).toHaveCount(1); // the last page has gone
    await button(page, name).click();
  };
  await tap('Из кафе');
  await expect(button(page, 'Завтраки')).toBeVisible();
  await tap('Из лавки');
  await expect(button(page, 'Завтраки')).toBeHidden();
  await mainPage; // comes late, and leaves the brand alone
  await button(page, 'К чаю').click();
  await expect(card(page, 'Большая коробка')).toBeVisible();
  await tap('Из кафе');
  await expect(button(page, 'Завтраки')).toBeVisible();

  await tap('Меню'); // names no brand, so the guest does
  await page.locator('app-brands-list').getByRole('button', { name: 'Лавка' }).click();
  await button(page, 'К чаю').click();
  await expect(card(page, 'Большая коробка')).toBeVisible();
});

test('the catalogue as main page shows the bonuses that an order leaves', async ({ page, stand }) => {
  await setUp(stand, { main_page_type: 2 });
  await openWithCart(page, { syrniki: 1 }, { at: '#/main' });
  await expect(page.getByText('Баланс: 1240')).toBeVisible();
  await page.locator('app-bottom-menu').getByRole('button', { name: 'Корзина' }).click();
  await page.getByRole('textbox', { name: 'Списать бонусы' }).fill('100');
  await sendByEnter(page.getByRole('button', { name: 'списать' }));
  await expect(cartButton(page)).toContainText('290 ₽');
  await cartButton(page).click();
  await page.getByRole('button', { name: 'Способ оплаты' }).click();
  await page.getByRole('radio', { name: 'Наличными' }).click();
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expectNoSheet(page);
  await page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' }).click();
  await orderResult(page).getByText('Закрыть').click();

  await expect(page.getByText('Баланс: 1160')).toBeVisible(); // the order earns 20
});

test.describe('on a phone', () => {
  test.use(IPHONE);

  test('the catalogue as main page lifts the splash screen to ask for a login, and asks again after a no', async ({
    page,
    stand,
  }) => {
    await setUp(stand, { main_page_type: 2 });
    await openApp(page, { phone: 'ios' });
    await expect(page.locator('ion-modal')).toBeVisible();
    await expect.poll(() => nativeCalls(page, 'SplashScreen', 'hide')).not.toHaveLength(0);
    await closeSheet(page);
    await button(page, 'Перейти в каталог').click();
    await logIn(page);

    await expect(page.getByText('Баланс: 1240')).toBeVisible();
    await expect(button(page, 'Назад')).toBeHidden();
  });
});
