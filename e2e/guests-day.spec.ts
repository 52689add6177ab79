import type { Locator, Page } from '@playwright/test';
import { scanning } from './axe';
import { logIn, loggedInToken, openApp } from './buyer';
import { expect, type Stand, test } from './fixtures';
import { type Hand, thumb } from './hand';
import { keyboard } from './keyboard';
import {
  answerAlert,
  answerPopover,
  bank,
  chooseAnotherCard,
  chooseForCombo,
  expectNoSheet,
  fromMenu,
  openProduct,
  orderResult,
} from './steps';

const NOON = '2025-12-26T12:00:00+03:00';
const EVENING = '2025-12-26T18:00:00+03:00';
const PHONE = '79123456789';

// Four minutes beside busy cores. No step of it may hang: each has a limit of its own.
test.describe.configure({ timeout: 900_000 });
test.use({ contextOptions: { reducedMotion: 'reduce' }, actionTimeout: 30_000 });

test('a guest’s day by thumb, on screens where axe finds nothing serious', ({ page, stand }) =>
  guestsDay(page, stand, scanning(thumb)));

test('the same day by the keyboard alone, with a server that writes loosely', async ({ page, stand }) => {
  await stand.surround({ odd: true });
  await guestsDay(page, stand, keyboard);
});

async function guestsDay(page: Page, stand: Stand, hand: Hand): Promise<void> {
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last();
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  const press = (name: string | RegExp) => hand.press(button(name));
  const choose = (name: string) => hand.press(page.getByRole('radio', { name }));
  const pressIn = (place: Locator, name: string) => hand.press(place.getByRole('button', { name }).last());
  const tabs = page.getByRole('navigation', { name: 'Разделы' });
  const cart = page.locator('app-shop-cart');
  const orderPage = page.locator('app-shop-order');
  const result = orderResult(page);
  const sheet = page.locator('ion-modal');

  /** Asks the server as the guest would from another device. */
  const books = async (endpoint: string) => {
    const headers = { Authorization: await loggedInToken(page, PHONE) };
    return (await page.request.post(`/api/${endpoint}`, { headers, data: {} })).json();
  };
  const lastOrder = async () => (await books('order-list')).list[0];
  const expectBonuses = async (balance_total: number) => {
    await expect(button(new RegExp(`^${balance_total}$`))).toBeVisible();
    expect(await books('buyer-info')).toMatchObject({ name: 'Марат', balance_total });
  };

  const errors: string[] = [];
  page.on('console', (line) => line.type() === 'error' && errors.push(line.text()));
  page.on('pageerror', (error) => errors.push(String(error)));
  await stand.surround({ now: NOON });
  await page.clock.install({ time: NOON });
  await openApp(page);
  let reloads = 0;
  page.on('load', () => reloads++);

  await test.step('at noon Марат registers, and is welcomed with bonuses', async () => {
    await press('Войти');
    await logIn(page, PHONE, hand);
    await hand.type(page.getByLabel('Имя'), 'Марат');
    await choose('Мужчина');
    await hand.type(page.getByRole('textbox', { name: 'E-mail' }), 'marat@example.com');
    await press('Далее');
    await answerAlert(page, 'Вам начислено 200', 'OK', hand);
    await expectBonuses(200);
  });

  await test.step('he wants coffee brought home, and adds his address', async () => {
    await pressIn(tabs, 'Меню');
    await press(/^Кофе$/);
    await openProduct(page, 'Капучино', hand);
    await choose('Доставка');
    await press('Выбрать адрес доставки');
    await press('Добавить адрес');
    await expect(field('Адрес')).toHaveValue(/Баумана/); // where he is now
    await hand.type(field('Адрес'), 'пушкина 12');
    await press(/^Казань, улица Пушкина, 12$/);
    await hand.type(field('Квартира'), '5');
    await press('Сохранить');
    await choose('Пушкина 12, кв. 5');
    await expect(sheet).toHaveCount(1);
    await press('Продолжить');
  });

  await test.step('he makes two cappuccinos his own, and puts a breakfast together', async () => {
    await choose('Овсяное');
    await pressIn(page.getByRole('group', { name: 'Ваниль' }), 'Добавить');
    await hand.press(page.getByRole('checkbox', { name: 'Маршмеллоу' }));
    await pressIn(page.locator('app-checkout-bar'), 'Больше');
    await press('В корзину за 880 ₽');
    await expectNoSheet(page);

    await press('Назад');
    await press(/^Завтраки$/);
    await openProduct(page, 'Доброе утро', hand);
    await chooseForCombo(page, { row: 'Завтрак', item: 'Шакшука' }, hand);
    await chooseForCombo(page, { row: 'Напиток', item: 'Капучино', option: 'Кокосовое' }, hand);
    await chooseForCombo(page, { row: 'Из печи', item: 'Круассан' }, hand);
    await press('Добавить в корзину за 660 ₽');
    await expectNoSheet(page);
    await press('Оформить заказ 1540 ₽');
  });

  await test.step('a promo code and his bonuses make it cheaper', async () => {
    await expect(cart).toContainText('Овсяное, Ваниль, Маршмеллоу');
    await hand.type(field('Промокод'), 'ПЕРВЫЙ');
    await press('Применить');
    await expect(cart).toContainText('Применен');
    await hand.type(field('Списать бонусы'), '150');
    await press(/^списать$/);
    await expect(cart.locator('.totals')).toContainText(/1540 ₽.*-300 ₽.*-150 ₽.*1090 ₽/);
    await pressIn(cart, 'Оформить заказ 1090 ₽');
  });

  const orderCode = await test.step('he pays with a new card', async () => {
    await chooseAnotherCard(page, { isSaved: false }, hand);
    await expectNoSheet(page);
    await pressIn(orderPage, 'Оформить заказ 1090 ₽');
    await expect(bank(page).getByText('1090 ₽')).toBeVisible();
    await hand.press(bank(page).getByRole('button', { name: 'Оплатить' }));
    await expect(result).toContainText(/-300 ₽.*-150 Б.*Оплачено: *1090 ₽/);

    const order = await lastOrder();
    expect(order).toMatchObject({
      payment_amount: 1090,
      discount: 300,
      write_off_bonus: 150,
      write_on_bonus: 33,
      items_as_objects: [
        {
          id: 'cappuccino',
          count: 2,
          modifiers: { 'milk-oat': 1, 'syrups-vanilla': 1, 'extras-marshmallow': 1 },
        },
        { id: 'morning-set', count: 1, amount: 660 },
      ],
    });
    expect((await books('acquiring-client-buyer-card-list')).data).toEqual([]);
    await expect(result).toContainText(order.order_code);
    await pressIn(result, 'Закрыть');
    await expectBonuses(200 - 150 + 33);
    return order.order_code as string;
  });

  await test.step('in the evening he finds that order in his history, and repeats it', async () => {
    await stand.surround({ now: EVENING });
    await page.clock.setSystemTime(EVENING);
    await fromMenu(page, 'Мои заказы', hand);
    await press(orderCode);
    await expect(sheet).toContainText(
      /Казань, улица Пушкина, дом 12, кв. 5.*2 x 440 ₽.*Доброе утро.*33 Б.*1090 ₽/,
    );
    await pressIn(sheet, 'Повторить');
    await answerAlert(page, 'позиции', 'OK', hand); // a breakfast has to be put together anew
    await expect(cart).toContainText('Овсяное, Ваниль, Маршмеллоу');
    await pressIn(cart, 'Оформить заказ 880 ₽');
    await choose('Доставка');
    await press('Выбрать адрес доставки');
    await choose('Пушкина 12, кв. 5');
    await expectNoSheet(page);
  });

  await test.step('this time he has the card saved', async () => {
    await chooseAnotherCard(page, { isSaved: true }, hand);
    await hand.press(bank(page).getByRole('button', { name: 'Сохранить' }));
    await choose('2200 70** **** 2024');
    await press('Применить');
    await expectNoSheet(page);
    await pressIn(orderPage, 'Оформить заказ 979 ₽');
    await expect(result).toContainText('979 ₽');

    const order = await lastOrder();
    expect(order).toMatchObject({
      payment_amount: 979,
      write_on_bonus: 26,
      items_as_objects: [
        { id: 'cappuccino', count: 2 },
        { name: 'Доставка', amount: 99 },
      ],
    });
    expect((await books('acquiring-client-buyer-card-list')).data).toMatchObject([
      { card_number: '220070******2024' },
    ]);
    await expect(result).toContainText(order.order_code);
    await pressIn(result, 'Закрыть');
    await expectBonuses(83 + 26);
  });

  await test.step('he rates the first order', async () => {
    await fromMenu(page, 'Мои заказы', hand);
    await press(orderCode);
    await pressIn(sheet, 'Отзыв');
    await expect(button(/^Заказ от/)).toContainText('1090');
    await choose('4 из 5');
    await hand.type(field('Ваш отзыв'), 'Вкусно');
    await press('Отправить');
    await answerAlert(page, 'Ваш отзыв принят.', 'OK', hand);
    await answerAlert(page, 'оцените приложение', 'Нет, спасибо', hand);
    expect((await books('get-brand-rating-list')).rating_list).toMatchObject([
      { rating: 4, message: 'Вкусно' },
    ]);
    expect(await stand.calls('send-brand-rating-with-image')).toMatchObject([
      { body: { purchase_id: orderCode.replace('A', 'purchase') } },
    ]);
    await expect(sheet).toHaveCount(1);
    await hand.close(sheet);
    await expectNoSheet(page);
    await press('Назад');
  });

  await test.step('he goes to the café, sits down at a table and orders éclairs', async () => {
    await fromMenu(page, 'Заказать за столиком', hand);
    await expect(page.getByRole('heading', { name: 'Наведите на QR-код столика камеру' })).toBeVisible();
    await page.goto('/?qr-url-desk=table-1'); // as the camera does
    await expect(page.getByRole('heading', { name: 'Столик 1' })).toBeVisible();
    await press(/^Десерты$/);
    await pressIn(page.getByRole('article', { name: 'Эклер' }), 'Добавить');
    await pressIn(tabs, 'Корзина');
    await pressIn(cart, 'Оформить заказ');
    await pressIn(orderPage, 'Оформить заказ');
    await answerPopover(page, 'подтвердите заказ', 'Подтверждаю', hand);
    await answerPopover(page, 'заказ принят', 'ОК', hand);
    await expect(orderPage).toBeHidden();

    await press('Предварительный счет');
    await expect(sheet.getByRole('listitem')).toHaveText([/Три эклера.*1x390₽/]);
    await hand.close(sheet);
    await expectNoSheet(page);
    expect((await books('order-list')).list).toMatchObject([
      { order_type: 50, payment_amount: 390, write_on_bonus: 12 },
      { order_type: 10 },
      { order_type: 10 },
    ]);
  });

  await test.step('he calls the waiter with the bill, and the table lets him go', async () => {
    await pressIn(tabs, 'Официант');
    await answerPopover(page, 'Позвать официанта', 'Оплатить картой', hand);
    await answerPopover(page, 'уже спешит', 'ОК', hand);
    expect(await stand.calls('call-waiter')).toMatchObject([{ body: { type: 3 } }]);
    // The app learns of it at its next look at the table.
    await page.waitForFunction(() => !JSON.parse(localStorage['OrderState']).deskNumber);
    await expectBonuses(109 + 12);
  });

  await test.step('he logs out, and only that and the table’s link start the app anew', async () => {
    await pressIn(tabs, 'Профиль');
    await press('Выйти');
    expect(reloads).toBe(1);
    await Promise.all([page.waitForEvent('load'), answerAlert(page, 'Выйти из приложения?', 'Да', hand)]);
    await expect(page.locator('app-main').getByText('Войти', { exact: true })).toBeVisible();
    expect(await stand.calls('logout')).toHaveLength(1);
  });

  expect(errors).toEqual([]);
}
