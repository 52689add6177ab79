import type { Page } from '@playwright/test';
import { OTHER_CITY } from '../platform/brand/sale-points';
import { twoCities } from '../platform/brand/variants';
import { pictures } from '../platform/endpoint';
import { openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { closeSheet } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const press = (page: Page, name: string) => page.getByRole('button', { name }).last().click();

/** Each café has its own menu, for each way to order and each day. */
async function setDay(page: Page, stand: Stand, day: number): Promise<void> {
  const now = `2025-12-${day}T12:00:00+03:00`;
  await stand.surround({ now, hasLocalMenus: true });
  await page.clock.setFixedTime(now);
}

/** By the menu of the main page. The last page may still be going. */
const tab = (page: Page, name: string) =>
  page.locator('app-main app-bottom-menu').getByRole('button', { name }).click();

/** Goes to the same dish by all ways. In the cart is another one, which costs as much. */
async function expectEverywhere(page: Page, price: number, category: string, cartSum = price): Promise<void> {
  const dish = page.getByRole('article', { name: 'Сырники' }).last();
  const button = page.getByRole('button', { name: `В корзину за ${price} ₽` });
  await page.goto(page.url().replace(/#.*/, '#/main'));
  await tab(page, 'Хит дня');
  await expect(button).toBeVisible();
  await closeSheet(page);
  await page.getByRole('button', { name: 'Сырники из печи' }).first().click();
  await press(page, 'Хочу попробовать');
  await expect(button).toBeVisible();
  await closeSheet(page);

  await tab(page, 'Меню');
  await expect(page.getByRole('button', { name: /, \d\d$/ })).toHaveText([category]);
  await page.getByRole('searchbox', { name: 'Поиск' }).fill('сырники');
  await expect(dish).toContainText(`${price} ₽`);
  await press(page, 'Очистить');
  await press(page, 'Завтраки');
  await expect(page.getByRole('article', { name: 'Шакшука' })).toBeVisible();
  await expect(dish).toContainText(`${price} ₽`);
  if (cartSum)
    await expect(page.getByRole('button', { name: 'Оформить заказ' })).toContainText(`${cartSum} ₽`);
}

test.beforeEach(async ({ page, stand }) => {
  await setDay(page, stand, 26);
  const bottom_menu = [
    { action: 'shop', title: 'Меню' },
    { action: 'shop_product', action_param: 'syrniki', title: 'Хит дня' },
  ];
  await stand.answer('main-menu', { patch: { bottom_menu } });
});

test('all ways to a dish know its price at the café of the order, after a restart and on the next day, too', async ({
  page,
  stand,
}) => {
  test.slow();
  await openWithCart(page, { borsch: 1 });
  await expect(page.locator('app-shop-cart')).toContainText('616 ₽');
  await expectEverywhere(page, 616, 'Сдобрина на Пушкина, с собой, 26');

  const order = page.locator('order-params-button:visible').getByRole('button');
  await order.click();
  await page.locator('order-params-modal').getByRole('button', { name: 'Сдобрина на Пушкина' }).click();
  await press(page, 'Сдобрина на Баумана');
  await press(page, 'Продолжить');
  await expectEverywhere(page, 516, 'Сдобрина на Баумана, с собой, 26');

  await order.click();
  await page.getByRole('radio', { name: 'Доставка' }).click();
  await press(page, 'Выбрать адрес доставки');
  await page.getByRole('radio', { name: 'Баумана 12' }).click();
  await press(page, 'Продолжить');
  const withDelivery = 526 + 99;
  await expectEverywhere(page, 526, 'Сдобрина на Баумана, доставка, 26', withDelivery);
  await page.reload();
  await expectEverywhere(page, 526, 'Сдобрина на Баумана, доставка, 26', withDelivery);

  await setDay(page, stand, 27);
  await page.context().setOffline(true); // the phone has slept, and wakes before its connection
  await page.evaluate(async () => {
    document.dispatchEvent(new Event('visibilitychange'));
    await new Promise((resolve) => setTimeout(resolve, 500));
  });
  await page.context().setOffline(false);
  await expect(page.getByRole('article', { name: 'Сырники' }).last()).toContainText('527 ₽');
  await expectEverywhere(page, 527, 'Сдобрина на Баумана, доставка, 27', 0); // the cart is priced when it opens
  await page.goto(page.url().replace(/#.*/, '#/shop/cart'));
  await expect(page.locator('app-shop-cart')).toContainText('527.00 ₽');
  const present = { id: 'own-baumana-delivery-27', name: 'Новинка', realization_channel: 1 };
  await stand.answer('gift-list', { reply: { success: true, list: [present] } });
  await page.goto(page.url().replace(/#.*/, '#/profile/view'));
  await press(page, 'Подарки');
  await press(page, 'Новинка');
  await press(page, 'В корзину');
  await expect(page.getByText('добавлен в корзину')).toBeVisible();
});

test('all ways to a dish know its price in the city that the guest has moved to', async ({ page, stand }) => {
  await stand.answer('app-start', { patch: { shop_settings: twoCities(pictures(stand.origin)) } });
  await openWithCart(page, {}, { at: '#/main' });
  await expectEverywhere(page, 616, 'Сдобрина на Пушкина, с собой, 26', 0);
  await page.goto(page.url().replace(/#.*/, '#/main'));
  await press(page, 'Казань');
  await page.getByRole('radio', { name: OTHER_CITY.name }).click();
  await press(page, 'Выбрать');
  await expectEverywhere(page, 5416, 'Везде, с собой, 26', 0);
});
