/*
 * Pays orders on the bank's page, which the app shows in a frame, and places orders at a table,
 * whose code comes from the address or from the phone's camera. The tests drive the app and the
 * bank's form in turn, and the stand decides what the server says about a payment: with status 1
 * the app goes on checking, with status 2 it shows the result. The outcome is read from the
 * screen, from the number of shop-place-order calls and from the orders the server has booked. The
 * page clock is installed, not fixed, so that tests can jump over the app's waiting times.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { emitNative, loggedInToken, nativeCalls, openApp, pressBack } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { ANDROID, expect, type Stand, test } from './fixtures';
import {
  answerAlert,
  answerPopover,
  bank,
  chooseAnotherCard,
  closeSheet,
  fromMenu,
  orderResult,
} from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';
const ORDER_PAGE = '#/shop/order';

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  await page.clock.install({ time: NOON });
});

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Unlike button, this one matches a part of the name, since the button carries the price behind
 * these words.
 */
const order = (page: Page) => page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' });

/** Orders 390 ₽ of pancakes, to be paid with a new card. */
async function openBank(page: Page): Promise<void> {
  await openWithCart(page, { syrniki: 1 }, { at: ORDER_PAGE });
  await page.getByLabel('Комментарий к заказу').fill('Без сметаны');
  await chooseAnotherCard(page);
  await order(page).click();
}

/**
 * action is the button to press on the bank's form. The end of the card number chooses how the
 * bank behaves: 0002 leads to one more page that can be cancelled, 0003 answers from an inner
 * frame, and after 0000 the page stays open without telling the app.
 */
async function atBank(page: Page, action: string, cardEnding = '2024'): Promise<void> {
  await bank(page).getByLabel('Номер карты').fill(`2200 7000 0000 ${cardEnding}`);
  await bank(page).getByRole('button', { name: action }).click();
}

/** The orders of today in the server's books. */
async function booked(page: Page): Promise<{ order_code: string; payment_amount: number }[]> {
  const headers = { Authorization: await loggedInToken(page, DEMO_PHONE) };
  const { list } = await (await page.request.post('/api/order-list', { headers, data: {} })).json();
  // Keeps the orders dated within the minute in which the tests start, so the guest's older orders
  // do not count.
  return list.filter(({ date }: { date: string }) => date.startsWith('2025-12-26 12:00'));
}

test('a delivery is paid with a new card at the second try, and only the bank can end its page', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { steak: 1 }, { at: ORDER_PAGE, place: DELIVERY });
  await chooseAnotherCard(page);
  await order(page).click();
  await bank(page).getByLabel('Номер карты').waitFor();
  // A success message that the app's own window posts must change nothing. The bank's form has to
  // be there still for the refusal that follows.
  await page.evaluate(() => postMessage('{"success":true}', '*'));
  await atBank(page, 'Отказаться');
  await page.getByRole('alertdialog').filter({ hasText: 'ошибка при оплате' }).getByRole('button').click();
  expect(await booked(page)).toEqual([]);

  await order(page).click();
  await atBank(page, 'Оплатить', '0003'); // answers from a frame inside its page
  await expect(orderResult(page)).toContainText('1389 ₽');
  const [paid, ...further] = await booked(page);
  await expect(orderResult(page)).toContainText(paid.order_code);
  // Two orders were sent, the refused one and the paid one, and only the second is booked, for
  // 1290 ₽ plus 99 ₽ of delivery.
  expect([paid.payment_amount, further, (await stand.calls('shop-place-order')).length]).toEqual([
    1389,
    [],
    2,
  ]);
});

test('"back" leads from the order to the cart at once, however many pages the bank has shown', async ({
  page,
}) => {
  const failure = page.getByRole('alertdialog').filter({ hasText: 'ошибка при оплате' });
  const cancel = bank(page).getByRole('button', { name: 'Отменить' });
  // Pages shown in a frame add entries to the same history as the app's pages, so a step back may
  // move only the frame.
  const back = () => page.evaluate(() => history.back());
  await openWithCart(page, { steak: 1 });
  await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
  await chooseAnotherCard(page);
  await order(page).click();
  await atBank(page, 'Оплатить', '0002');
  await cancel.waitFor();
  await back(); // inside the frame
  await atBank(page, 'Оплатить', '0002');
  await cancel.click();
  await failure.getByRole('button').click();
  await expect(failure).toHaveCount(0);
  // A single step has to reach the cart, past all that the frame has left in the history.
  await back();
  await expect(page).toHaveURL(/#\/shop\/cart$/);
});

test('a card is saved after a refusal, and pays the order', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1 }, { at: ORDER_PAGE });
  await chooseAnotherCard(page, { isSaved: true });
  // Here the bank is asked to save a card, not to take money for an order. After its refusal the
  // sheet is still open, and Применить leads to the bank again.
  await atBank(page, 'Отказаться');
  await page.getByRole('alertdialog').filter({ hasText: 'Банк отклонил' }).getByRole('button').click();
  await button(page, 'Применить').click();
  await atBank(page, 'Сохранить');
  await expect(page.getByRole('radio', { name: '2200 70** **** 2024' })).toBeChecked();
  await button(page, 'Применить').click();
  await expect(page.getByRole('button', { name: 'Способ оплаты' })).toContainText('2024');
  await order(page).click();
  await expect(orderResult(page)).toContainText(/Оплачено:\s*390 ₽/);
  // A list in toMatchObject must match in length too, so this also says that one order was sent.
  expect(await stand.calls('shop-place-order')).toMatchObject([
    { body: { card_id: expect.stringMatching(/^card-\d/) } },
  ]);
});

test('a paid order stays paid when the bank’s page and then the server fall silent', async ({
  page,
  stand,
}) => {
  await openBank(page);
  await atBank(page, 'Оплатить', '0000');
  const close = page.locator('app-provider-page ion-footer').getByRole('button', { name: 'Закрыть' });
  // The last tap went into the frame, and keys would go there too. Focus on the app's own button
  // lets Escape reach the app.
  await close.focus();
  await stand.answer('acquiring-payment-status', { drop: true });
  await page.keyboard.press('Escape');
  await close.click();
  await expect(orderResult(page)).toContainText('390 ₽');
});

test('the bank’s page comes once a broken line is back, and whoever has closed it unseen orders again unasked', async ({
  page,
  context,
  stand,
}) => {
  // The wait starts before openBank, which sends the order. The line breaks as soon as the order
  // is answered, so the server has the order but the bank's page cannot load.
  const lineBreaks = page.waitForResponse('**/shop-place-order').then(() => context.setOffline(true));
  await Promise.all([lineBreaks, openBank(page)]);
  await closeSheet(page);
  // Whoever has read this without a line finds the offline page behind it.
  await page.locator('ion-alert', { hasText: 'ошибка при оплате' }).waitFor();
  await context.setOffline(false);
  await answerAlert(page, 'ошибка при оплате');

  // The first request for the bank's page is left hanging, a later one goes through. The form can
  // appear only if the app asks for the page again once the line is back.
  await page.route('**/pay/*', () => undefined, { times: 1 });
  await Promise.all([page.waitForRequest('**/pay/*'), order(page).click()]);
  await expect(page.locator('app-provider-page').getByLabel('Загрузка')).toBeVisible();
  await context.setOffline(true);
  // Without this wait the line could be back before the page has noticed that it was gone.
  await page.waitForFunction(() => !navigator.onLine);
  await context.setOffline(false);
  await atBank(page, 'Оплатить');
  await expect(orderResult(page)).toContainText('390 ₽');
  // One order from before the break and one after it; loading the bank's page again sends none.
  expect(await stand.calls('shop-place-order')).toHaveLength(2);
});

test('whoever pays and leaves the bank’s page before the money is known gets the order’s number', async ({
  page,
  stand,
}) => {
  await openBank(page);
  const know = (status: number) =>
    stand.answer('acquiring-payment-status', { reply: { success: true, status } });
  await know(1);
  await atBank(page, 'Оплатить', '0000');
  await bank(page).getByText('Операция завершена').waitFor();
  // After the payment the frame still has the focus, and Escape would go to the bank instead of
  // the app.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await page.keyboard.press('Escape');
  await page.getByText('Проверяем оплату').waitFor();
  await know(2);
  await expect(orderResult(page)).toContainText('390 ₽');
});

test('an order that is paid while the app is closed is shown at the next start, and not offered again', async ({
  page,
  stand,
}) => {
  await openBank(page);
  const paymentPage = await page.locator('app-provider-page iframe').getAttribute('src');
  await page.reload();
  await expect(order(page)).toContainText('390 ₽'); // not paid yet: the cart is still there

  const app = page.url();
  await page.goto('about:blank');
  // Pays by sending the bank's form directly while no page of the app is open, so the app can
  // learn of the money only at its next start.
  await page.request.post(paymentPage!, { form: { result: 'pay', number: '2024' } });
  await page.goto(app);
  await expect(orderResult(page)).toContainText((await booked(page))[0].order_code);
  await orderResult(page).getByText('Закрыть').click();
  await expect(page).toHaveURL(/#\/main$/);
  await page.goto(app.replace(ORDER_PAGE, '#/shop/cart'));
  await expect(page.getByText('Ваша корзина пуста')).toBeVisible();
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test.describe('money that the server hears of late', () => {
  const know = (stand: Stand, status: number) =>
    stand.answer('acquiring-payment-status', { reply: { success: true, status } });
  /** The guest has paid, and reads that the order will be among hers. The app stays open. */
  test.beforeEach(async ({ page, stand }) => {
    await openBank(page);
    await know(stand, 1);
    await atBank(page, 'Оплатить');
    await page.getByText('Проверяем оплату').waitFor();
    // Twenty seconds on the page's clock make the app give up waiting for the money.
    await page.clock.fastForward(20_000);
    await answerAlert(page, 'подтверждение придёт позже');
  });

  test('takes its dish out of the cart, and leaves what the guest has added', async ({ page, stand }) => {
    await page.evaluate(() => (location.hash = '#/shop/category-list'));
    await button(page, 'Десерты').click();
    await page.getByRole('article', { name: 'Эклер' }).getByRole('button', { name: 'Добавить' }).click();
    await page.evaluate((hash) => (location.hash = hash), ORDER_PAGE);
    // The pancakes and the eclair cost 390 ₽ each. The paid dish is still in the cart, since the
    // app has not heard of the money yet.
    await expect(order(page)).toContainText('780 ₽');
    await know(stand, 2);
    // The payment is known to the server by now, so this tap brings the result of the first order
    // instead of sending a second one.
    await order(page).click();
    await expect(orderResult(page)).toContainText('Ваш заказ от 26 декабря');
    await expect(orderResult(page)).toContainText('Новый заказ ещё не оформлен');
    await orderResult(page).getByText('Закрыть').click();
    await expect(order(page)).toContainText('390 ₽');
    await order(page).click();
    await bank(page).getByLabel('Номер карты').waitFor();
    const [first, second] = await stand.bodies('shop-place-order');
    expect(first).toMatchObject({ items: [{ id: 'syrniki' }], comment: 'Без сметаны' });
    expect(second).toMatchObject({ items: [{ id: 'eclair', count: 1 }], comment: '' });
  });

  test('brings the number when the guest comes back to the app', async ({ page, stand }) => {
    await know(stand, 2);
    // Only the event is sent, the page was visible all along. It stands for the guest's return, at
    // which the app asks about the payment again.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(orderResult(page)).toContainText('390 ₽');
    await orderResult(page).getByText('Закрыть').click();
    await expect(page).toHaveURL(/#\/main$/);
    await page.evaluate(() => (location.hash = '#/shop/cart'));
    await expect(page.getByText('Ваша корзина пуста')).toBeVisible();
  });

  test('is told by its day alone when the guest comes back the next day', async ({ page, stand }) => {
    await know(stand, 2);
    await page.clock.fastForward('24:00:00');
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    // A day later the order is named by its date, and since the cart holds nothing but the paid
    // dish, no new order is mentioned.
    await expect(orderResult(page)).toContainText('Ваш заказ от 26 декабря');
    await expect(orderResult(page)).not.toContainText('Новый заказ');
  });

  test('is no thanks for what the guest orders the next day', async ({ page, stand }) => {
    await know(stand, 2);
    await page.clock.fastForward('24:00:00');
    // This tap comes a day later and with the paid dish alone in the cart. It has to show the old
    // order and send nothing, so the count stays at one.
    await order(page).click();
    await expect(orderResult(page)).toContainText('Ваш заказ от 26 декабря');
    await expect(orderResult(page)).toContainText('Новый заказ ещё не оформлен');
    await orderResult(page).getByText('Закрыть').click();
    await expect(page.getByText('Ваша корзина пуста')).toBeVisible();
    expect(await stand.calls('shop-place-order')).toHaveLength(1);
  });
});

test('the number of a take-away that is told at a table says when and where it is ready', async ({
  page,
}) => {
  await openWithCart(page, { syrniki: 1 }, { at: ORDER_PAGE });
  await order(page).click();
  await orderResult(page).waitFor();
  // The table's code replaces the hash and becomes a part of the query, so the app starts anew and
  // seats the guest while the result of the take-away is still unread.
  await page.goto(page.url().replace(ORDER_PAGE, '&qr-url-desk=table-7'));
  // The reload must find the table already stored, or the result would be shown to a guest who
  // sits nowhere yet.
  await page.waitForFunction(() => localStorage.getItem('OrderState')?.includes('Столик 7'));
  await page.reload();
  await expect(orderResult(page)).toContainText('Дата самовывоза');
  await expect(orderResult(page)).not.toContainText('к столу');
});

test('a guest who waits for an order is told so, and finds its button held back on every way to it', async ({
  page,
  stand,
}) => {
  await stand.answer('shop-place-order', { delay: 3000 });
  await openBank(page);
  await page.getByText('Отправляем заказ…').waitFor();
  await stand.answer('acquiring-payment-status', { reply: { success: true, status: 1 } });
  await atBank(page, 'Оплатить');
  await page.getByText('Проверяем оплату…').waitFor();
  await page.evaluate(() => (location.hash = '#/shop/cart'));
  await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
  await expect(order(page)).toContainText('390 ₽');
  // The price is shown but the button stays blocked, since a tap could order the same dishes
  // twice.
  await expect(order(page)).toBeDisabled();
  await stand.answer('acquiring-payment-status', { reply: { success: true, status: 2 } });
  await expect(orderResult(page)).toContainText('390 ₽');
});

test('a guest at a table orders twice, sees the bill, and is let go once the waiter has brought it', async ({
  page,
  stand,
}) => {
  const add = async (category: string, dish: string) => {
    await button(page, category).click();
    await page.getByRole('article', { name: dish }).getByRole('button', { name: 'Добавить' }).click();
  };
  const send = async () => {
    // The dish has to be in the cart before the list is left, and its counter is the sign of it.
    await expect(
      page.getByRole('article').getByRole('button', { name: 'Больше', exact: true }),
    ).toBeVisible();
    await page.locator('app-shop-product-list').getByRole('button', { name: 'Главная' }).click();
    await fromMenu(page, 'Заказать за столиком'); // with dishes chosen it leads to the cart
    await page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' }).click();
    await order(page).click();
    await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
    await answerPopover(page, 'заказ принят', 'ОК');
    await expect(page.locator('app-shop-order')).toBeHidden();
  };
  await openApp(page, { at: '?qr-url-desk=table-7', as: DEMO_PHONE });
  await button(page, 'Предварительный счет').click();
  await answerPopover(page, 'после оформления заказа', 'ОК');
  await add('Завтраки', 'Сырники');
  await page.getByRole('button', { name: 'В корзину' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.reload(); // neither seats her anew nor empties the cart
  await page.goto(page.url().replace(/#.*/, '&qr-url-desk=table-7')); // the same code leads back to the menu
  await button(page, 'Завтраки').click();
  await send();
  await add('Десерты', 'Эклер');
  await send();

  await stand.answer('get-order', { status: 502, times: 1 });
  await button(page, 'Предварительный счет').click();
  await answerAlert(page, 'Не удалось загрузить счет');
  await button(page, 'Предварительный счет').click();
  const bill = page.locator('app-prepayment-list-modal');
  await expect(bill.getByRole('listitem')).toHaveText([/Сырники.*1x390₽/, /Три эклера.*1x390₽/]);
  await bill.getByText('Закрыть').click();
  await button(page, 'Покинуть столик').click();
  await answerPopover(page, 'оплатите заказ', 'ОК');
  await button(page, 'Официант').click();
  await answerPopover(page, 'Позвать официанта', 'Оплатить картой');
  await answerPopover(page, 'уже спешит', 'ОК');
  await page.clock.fastForward(7000);
  await expect(page).toHaveURL(/#\/main$/);
  // Both rounds are one order in the books. The table was registered twice, by the first address
  // and by the code opened again, and the reload between them added nothing.
  expect([(await booked(page)).length, (await stand.calls('register-table')).length]).toEqual([1, 2]);
});

test('the table menu of rellisk asks what goes into a dish, adds one more like it, and the cart names it', async ({
  page,
}) => {
  await openApp(page, { at: '?brand=rellisk&qr-url-desk=table-7', as: DEMO_PHONE });
  await button(page, 'Завтраки').click();
  await button(page, 'Добавить в корзину: Доброе утро').click();
  await expect(page.getByRole('button', { name: 'Добавить в корзину за 540 ₽' })).toBeDisabled();
  await closeSheet(page);

  await page.evaluate(() => (location.hash = '#/shop/product-list/desserts'));
  await expect(page.locator('app-rellisk-rd-product-list')).toContainText(/Чак-чак.*190 ₽/); // for 200 g, the least
  const cappuccino = button(page, 'Добавить в корзину: Капучино на двойном эспрессо');
  await page.evaluate(() => (location.hash = '#/shop/product-list/coffee'));
  await cappuccino.click();
  await page.getByRole('radio', { name: 'Овсяное' }).click();
  await button(page, 'В корзину за 350 ₽').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await cappuccino.click();
  // A second tap on the same dish opens a popover, whose first button adds one more with the same
  // milk: 2 × 350 ₽ = 700 ₽ in a single row.
  await page.locator('ion-popover', { hasText: 'Капучино' }).getByRole('button').first().click();
  await page.evaluate(() => (location.hash = '#/shop/cart'));
  await expect(page.locator('app-rellisk-rd-cart .row')).toContainText(/Овсяное.*700 ₽\s*2/s);
});

test.describe('on a phone', () => {
  test.use(ANDROID);

  test('whoever has refused the camera reads how to allow it', async ({ page }) => {
    const answers = { BarcodeScanner: { checkPermissions: { camera: 'denied' } } };
    await openApp(page, { phone: 'android', as: DEMO_PHONE, answers });
    await fromMenu(page, 'Заказать за столиком');
    await button(page, 'Отсканировать QR-код').click();
    await answerAlert(page, 'Разрешите приложению доступ к камере');
  });

  test('the camera reads a table’s code, also after a cancelled scan and a wrong code; the guest leaves again', async ({
    page,
    stand,
  }) => {
    // count is the number of scans started since the app was opened, not in this call. The wait
    // makes sure that scanning has begun before a code is sent to it.
    const scan = async (count: number) => {
      await button(page, 'Отсканировать QR-код').click();
      await expect.poll(() => nativeCalls(page, 'BarcodeScanner', 'startScan')).toHaveLength(count);
    };
    const see = (rawValue: string) =>
      emitNative(page, 'BarcodeScanner', 'barcodesScanned', { barcodes: [{ rawValue }] });
    const answers = { BarcodeScanner: { checkPermissions: { camera: 'prompt' } } };
    await openApp(page, { phone: 'android', as: DEMO_PHONE, answers });
    await fromMenu(page, 'Заказать за столиком');
    await scan(1);
    await expect(page.locator('app-registration-desk-modal h2')).toBeHidden();
    await button(page, 'Отмена').click();
    await scan(2);
    await see('салфетка');
    await answerPopover(page, 'Столик не найден', 'ОК');
    await scan(3);
    await see('https://cafe.test/?qr-url-desk=table-4');
    await expect(page.getByRole('heading', { name: 'Столик 4' })).toBeVisible();
    // The cancelled scan registers nothing. A text that is no address is sent as it was read, and
    // from an address only the table's part goes out.
    expect((await stand.calls('register-table')).map(({ body }) => body)).toEqual([
      { code_qr: 'салфетка' },
      { code_qr: 'table-4' },
    ]);
    // Scanning is stopped once for each of the three scans, the cancelled one included.
    expect(await nativeCalls(page, 'BarcodeScanner', 'stopScan')).toHaveLength(3);

    await button(page, 'Кофе').click();
    await expect(page).toHaveURL(/product-list/);
    const products = page.locator('app-shop-product-list');
    const leave = products.getByRole('button', { name: 'Покинуть столик' });
    await leave.click();
    await pressBack(page); // neither answers the question nor turns the page behind it
    await answerPopover(page, 'покинуть этот столик', 'Нет');
    await expect(page).toHaveURL(/product-list/);
    await leave.click();
    await answerPopover(page, 'покинуть этот столик', 'Да');
    await expect(page).toHaveURL(/#\/main$/);
    // Of the two answers only Да closes the table, and the back button has not left the app.
    expect([(await stand.calls('close-table')).length, await nativeCalls(page, 'App', 'exitApp')]).toEqual([
      1,
      [],
    ]);
  });
});
