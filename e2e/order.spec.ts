/*
 * Takes orders from the cart over the order page to the result, and checks what the screen says
 * and, where it matters, what the server was sent or has booked. A filled cart comes from
 * openWithCart, which can also open the order page at once. The stand then delays, refuses or
 * changes single answers, while page.route holds or loses a request on its way. The count of
 * shop-place-order calls shows that impatient taps and a lost answer make no second order. Waits
 * for a request or response are set up before the tap that causes it, since one that has already
 * passed would be missed.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { loggedInToken, openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, test } from './fixtures';
import { answerAlert, chooseAnotherCard, expectNoSheet, orderResult, sendByEnter } from './steps';
import { startTranslator } from './translator';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

const NOON = '2025-12-26T12:00:00+03:00';

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  // Only the date is fixed; timers go on running, so the delays and waits below still pass.
  await page.clock.setFixedTime(NOON);
});

const cart = (page: Page) => page.locator('app-shop-cart');
const orderPage = (page: Page) => page.locator('app-shop-order');
const button = (page: Page, name: string) => page.getByRole('button', { name });
const onOrderPage = (page: Page, name: string) => orderPage(page).getByRole('button', { name });
const checkOut = (page: Page) => cart(page).getByRole('button', { name: 'Оформить заказ' });

async function closeSheet(page: Page): Promise<void> {
  await button(page, 'Продолжить').click();
  await expectNoSheet(page);
}

async function payCash(page: Page): Promise<void> {
  await onOrderPage(page, 'Способ оплаты').click();
  await page.getByRole('radio', { name: 'Наличными' }).click();
  await closeSheet(page);
}

/** What the server keeps of the guest's orders, latest first. */
async function history(page: Page) {
  // The list is asked from the server directly, with the guest's own token, so it shows what was
  // booked whatever the app believes.
  const headers = { Authorization: await loggedInToken(page, DEMO_PHONE) };
  const reply = await page.request.post('/api/order-list', { headers, data: {} });
  return (await reply.json()).list;
}

test('a take-away for cash is booked once, as the screens have said', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1, oatmeal: 1 });
  // 390 ₽ for the pancakes and 280 ₽ for the oatmeal make 670. One more oatmeal and the drink at
  // 190 ₽ give 1140, and 100 bonuses bring it down to 1040, the sum that the result and the
  // history must repeat.
  await expect(checkOut(page)).toContainText('670 ₽');
  await cart(page).getByRole('group', { name: 'Овсянка' }).getByLabel('Больше').click();
  await cart(page).locator('.slide-item', { hasText: 'Морс' }).getByRole('button', { name: '190 ₽' }).click();
  await expect(checkOut(page)).toContainText('1140 ₽');
  await page.getByRole('textbox', { name: 'Списать бонусы' }).fill('100');
  await sendByEnter(page.getByRole('button', { name: 'списать' }));
  await expect(checkOut(page)).toContainText('1040 ₽');
  await checkOut(page).click();

  await onOrderPage(page, 'Дата и время самовывоза').click();
  await page.getByRole('radio', { name: 'Ко времени' }).click();
  // Only the day is picked. The time, 12:15, is the one the picker stands on by itself, and the
  // result and the history have to carry it.
  await page.locator('ion-picker-column-option', { hasText: '27 дек' }).click();
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await closeSheet(page);
  await payCash(page);
  await page.getByLabel('Требуется сдача с').fill('2000');
  await page.getByLabel('Комментарий к заказу').fill('Без сахара');
  await onOrderPage(page, 'Оформить заказ').click();

  await expect(orderResult(page)).toContainText('1040 ₽');
  await expect(orderResult(page)).toContainText('27.12.2025 12:15');
  // A second call would end up in further, so its emptiness proves that the order went out once.
  const [sent, ...further] = await stand.calls('shop-place-order');
  expect(sent.body).toMatchObject({ payment_type: '100', changeFrom: 2000, comment: 'Без сахара' });
  expect(further).toEqual([]);
  const [order] = await history(page);
  await expect(orderResult(page)).toContainText(order.order_code);
  expect(order).toMatchObject({
    order_type: 20,
    delivery_date: '2025-12-27 12:15:00',
    physical_sale_point_name: 'Сдобрина на Пушкина',
    payment_amount: 1040,
    items: ['Сырники с малиной и сметаной', 'Овсянка с ягодами', 'Морс из клюквы'],
  });

  await orderResult(page).getByText('Закрыть').click();
  await expect(page).toHaveURL(/#\/main$/);
  await page.goBack();
  await expect(cart(page)).toContainText('Ваша корзина пуста');
});

test('impatient taps neither order from the cart nor close the result unseen', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1 });
  await expect(checkOut(page)).toBeEnabled();
  // Counted by the page's own clock, so that a busy machine does not stretch them.
  const tapImpatiently = () =>
    page.evaluate(async () => {
      const end = performance.now() + 700;
      while (performance.now() < end) {
        const [clientX, clientY] = [innerWidth / 2, innerHeight - 40];
        // The spot is the middle of the screen, 40 px above its lower edge, tapped about every 140
        // ms for 700 ms, which makes some five taps. The element is looked up anew each time, so a
        // tap falls on whatever page or sheet has come up meanwhile.
        const found = document.elementFromPoint(clientX, clientY);
        const tap = { bubbles: true, cancelable: true, composed: true, detail: 1, clientX, clientY };
        // A finger on a disabled button does nothing, but an event sent by script could still
        // reach a listener around it, so such a tap is left out.
        if (!found?.closest(':disabled'))
          for (const type of ['pointerdown', 'pointerup', 'click'])
            found?.dispatchEvent(new PointerEvent(type, tap));
        await new Promise((resolve) => setTimeout(resolve, 140));
      }
    });
  // A trial click waits until the button can be tapped but does not tap it, so the first real tap
  // is one of the series.
  await checkOut(page).click({ trial: true });
  await tapImpatiently();
  await onOrderPage(page, 'Оформить заказ').click({ trial: true });
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await tapImpatiently();
  // The result has to be still open here, although taps went on after the order was sent.
  await orderResult(page).getByText('Закрыть').click();
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test('"Назад" takes an order back while it is being checked, and the next tap places it', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { syrniki: 1 });
  await checkOut(page).click();
  await expect(onOrderPage(page, 'Оформить заказ')).toBeEnabled();
  // Holds back only the next pricing for three seconds, which leaves time to go back while the
  // order is still being checked.
  await stand.answer('shop-calc-cart', { delay: 3000, times: 1 });
  const isPriced = page.waitForResponse('**/shop-calc-cart');
  await onOrderPage(page, 'Оформить заказ').click();
  await page.getByText('Проверяем заказ').waitFor();
  await onOrderPage(page, 'Назад').click();
  await checkOut(page).click();
  // The late answer has to arrive before the check below, or the test would not notice an order
  // sent on account of it.
  await isPriced;
  await expect(onOrderPage(page, 'Оформить заказ')).toBeEnabled();
  expect(await stand.calls('shop-place-order')).toEqual([]);
  await onOrderPage(page, 'Оформить заказ').click();
  await expect(orderResult(page)).toContainText('390 ₽');
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test('an order whose answer is lost keeps its cart, and goes again only on the buyer’s word', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/order' });
  // The server gets the order and answers, but the page sees a broken request. So it cannot know
  // whether the order was taken.
  await page.route('**/shop-place-order', (route) => route.fetch().then(() => route.abort()));
  await onOrderPage(page, 'Оформить заказ').click();
  const mayBeTaken = page.getByRole('alertdialog', { name: 'Заказ мог быть принят' });
  await mayBeTaken.waitFor();
  await page.reload(); // it has not been read yet
  await mayBeTaken.getByText('Закрыть').click();
  await onOrderPage(page, 'Оформить заказ 390 ₽').click();
  await mayBeTaken.getByText('Отмена').click();
  await expect(onOrderPage(page, 'Оформить заказ')).toBeEnabled();
  expect(await stand.calls('shop-place-order')).toHaveLength(1);
});

test('another tab speaks of an order that is on its way only once the first tab is gone', async ({
  page,
  context,
}) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/order' });
  // A handler that neither answers nor continues leaves the request hanging, so the order stays on
  // its way until the page is closed.
  await page.route('**/shop-place-order', () => undefined);
  const isSent = page.waitForRequest('**/shop-place-order');
  await onOrderPage(page, 'Оформить заказ').click();
  await isSent;
  const tab = await context.newPage();
  await openApp(tab, { at: '#/shop/category-list' });
  await button(tab, 'Завтраки').click();
  await expect(tab.getByRole('article', { name: 'Сырники' })).toBeVisible();
  await page.close();
  await expect(tab.getByRole('alertdialog', { name: 'Заказ мог быть принят' })).toBeVisible();
});

test('another tab has the number of an order whose result stands open in the first one', async ({
  page,
  context,
}) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/order' });
  await payCash(page);
  await onOrderPage(page, 'Оформить заказ').click();
  await orderResult(page).waitFor();
  const [{ order_code }] = await history(page);
  const tab = await context.newPage();
  await openApp(tab);
  await expect(orderResult(tab)).toContainText(order_code);
});

test('a reload loses nothing of a delivery with a promo code, and offers no order that is placed', async ({
  page,
}) => {
  await openWithCart(page, { steak: 1 }, { place: DELIVERY });
  // 1290 ₽ for the steak and 99 ₽ for the delivery. The promo code takes off 99 ₽, which brings
  // the total to 1290 ₽ with the delivery charge still in it.
  await expect(checkOut(page)).toContainText('1389 ₽');
  // The code ends in a zero-width space, which nobody sees in the field and which must not keep it
  // from being applied.
  await page.getByRole('textbox', { name: 'Промокод' }).fill('ДОВЕЗЁМ\u200b'); // copied from an article
  await button(page, 'Применить').click();
  await expect(cart(page)).toContainText('Применен');
  await page.reload();
  await expect(cart(page)).toContainText('Применен');
  await checkOut(page).click();
  await expect(onOrderPage(page, 'Оформить заказ')).toBeEnabled();

  await page.reload();
  await expect(onOrderPage(page, 'Выбрать адрес доставки')).toContainText('Баумана 12');
  await expect(orderPage(page).locator('.totals')).toContainText(/Скидка:-99 ₽Доставка:99 ₽.*1290 ₽/);
  await onOrderPage(page, 'Оформить заказ').click(); // with her saved card
  await expect(orderResult(page)).toContainText('1290 ₽');

  await page.reload();
  await expect(cart(page)).toContainText('Ваша корзина пуста');
});

test('a delivery that becomes a take-away waits for its sale point, and loses its charge', async ({
  page,
}) => {
  await openWithCart(page, { steak: 1 }, { place: DELIVERY, at: '#/shop/order' });
  const order = onOrderPage(page, 'Оформить заказ');
  await expect(order).toContainText('1389 ₽');
  await page.getByRole('radio', { name: 'Самовывоз' }).click();
  // The delivery address does not serve a take-away, so the button stays blocked until a sale
  // point is chosen. Then the 99 ₽ go, from 1389 ₽ to 1290 ₽.
  await expect(orderPage(page).getByRole('alert')).toContainText('адрес доставки/самовывоза не заполнены');
  await expect(order).toBeDisabled();

  await onOrderPage(page, 'Выбрать адрес самовывоза').click();
  await button(page, 'Сдобрина на Пушкина').click();
  await expect(order).toContainText('1290 ₽');
  await order.click();
  await expect(orderResult(page)).toContainText('1290 ₽');
  expect((await history(page))[0]).toMatchObject({
    order_type: 20,
    physical_sale_point_name: 'Сдобрина на Пушкина',
  });
});

test('a page that the browser has translated goes on telling how many, where and by which card', async ({
  page,
}) => {
  // A browser that translates a page puts its own text nodes in place of the old ones, and a
  // framework that goes on updating the old ones changes nothing on the screen. So the test
  // changes the count, the sale point and the card, and reads each of them back.
  await startTranslator(page);
  await openWithCart(page, { syrniki: 1 });
  const dish = cart(page).getByRole('group', { name: 'Сырники' });
  await dish.getByLabel('Больше').click();
  await expect(dish).toHaveText('2');
  await checkOut(page).click();

  const place = onOrderPage(page, 'Выбрать адрес самовывоза');
  await expect(place).toContainText('Сдобрина на Пушкина');
  await place.click();
  await button(page, 'Сдобрина на Баумана').click();
  await expect(place).toContainText('Сдобрина на Баумана');
  await chooseAnotherCard(page);
  await expect(onOrderPage(page, 'Способ оплаты')).toHaveText('Способ оплатыКартой онлайн Другой картой');
});

test('on a small phone a double tap takes one dish out, and the button says what holds the delivery back', async ({
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await openWithCart(page, { syrniki: 1, roll: 1, cookie: 3 }, { place: DELIVERY });
  const lines = page.locator('app-cart-line');
  await expect(lines.getByRole('button', { name: 'Меньше' })).toHaveCount(1); // of two cookies; the third is a present
  // Once the line is gone the next one may slide under the finger, and the second tap could take
  // that out too. The list at the end must hold both other dishes.
  await lines.filter({ hasText: 'Сырники' }).getByRole('button', { name: 'Убрать' }).dblclick();
  await expect(page.getByText('Минимальная сумма доставки: 500 ₽')).toBeInViewport({ ratio: 1 });
  await expect(lines).toHaveText([/Булочка/, /Печенье/]);
});

test('the menu leads to the cart, whose line opens its product and names what is chosen there', async ({
  page,
  stand,
}) => {
  // Set before the app is opened, so that the menu it loads has an entry for the cart.
  await stand.answer('main-menu', { patch: { bottom_menu: [{ action: 'cart', title: 'Корзина' }] } });
  await openWithCart(page, { latte: 1 });
  await expect(checkOut(page)).toBeEnabled();
  await button(page, 'Назад').click();
  await button(page, 'Корзина').click();
  await expect(checkOut(page)).toContainText('290 ₽');
  await cart(page).getByRole('button', { name: 'Латте' }).click();
  const sheet = page.locator('ion-modal');
  await sheet.getByText('Овсяное').click();
  await sheet.locator('.button.main').click();
  await expect(cart(page).getByRole('listitem')).toContainText('Дополнительно: Средний, 350 мл, Овсяное.');
  // The oat milk adds 60 ₽ to the 290 ₽ of the latte.
  await expect(checkOut(page)).toContainText('350 ₽');
});

test('on a poor line the cart stays, can be priced again, and is ordered without the saved cards', async ({
  page,
  stand,
}) => {
  const failure = page.getByRole('alertdialog', { name: 'Ошибка' }).getByRole('button');
  // Pricing and ordering fail once and then work, so a second try must get through. The card list
  // fails for the whole test, which is why the order is paid in cash.
  await stand.refuse('shop-calc-cart', 'Касса не отвечает', { times: 1 });
  await stand.refuse('acquiring-client-buyer-card-list', 'Банк не отвечает');
  await stand.refuse('shop-place-order', 'Кухня не отвечает', { times: 1 });
  await openWithCart(page, { syrniki: 1 });
  await button(page, 'Попробовать снова').click();
  await checkOut(page).click();
  await failure.click();
  await payCash(page);
  await onOrderPage(page, 'Оформить заказ').click();
  await failure.click();
  await onOrderPage(page, 'Оформить заказ').click();
  await expect(orderResult(page)).toContainText('390 ₽');
});

test('a refused delivery no longer goes to an address that was deleted on another phone', async ({
  page,
  stand,
}) => {
  await openWithCart(page, { steak: 1 }, { at: '#/shop/order', place: DELIVERY });
  const address = onOrderPage(page, 'Выбрать адрес доставки');
  await expect(address).toContainText('Баумана 12');
  await expect(onOrderPage(page, 'Оформить заказ')).toContainText('1389 ₽');
  const list = [{ id: 'address-work', city: 'Казань', street: 'Чистопольская', house: '40' }];
  // The list changes only after the page has shown the old address. Set earlier, it could leave
  // the page with nothing to forget.
  await stand.answer('shop-shipping-address-list', { reply: { success: true, list } });
  await stand.refuse('shop-place-order', 'Адрес не найден');
  await onOrderPage(page, 'Оформить заказ').click();
  await answerAlert(page, 'Адрес не найден');
  await expect(address).not.toContainText('Баумана 12');
});

test('a cart that is emptied after a look at the order leads to the menu, not back to the order', async ({
  page,
}) => {
  await openWithCart(page, { cookie: 3 });
  await expect(cart(page).locator('app-cart-present')).toContainText('Печенье');
  await expect(cart(page).getByRole('group', { name: 'Печенье' })).toHaveText('2');
  await checkOut(page).click();
  await onOrderPage(page, 'Назад').click();
  await expect(orderPage(page)).toHaveCount(0);
  // The second tap must neither answer nor double the question: with two dialogs open the next
  // locator would match both and fail.
  await button(page, 'Очистить корзину').dblclick();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Очистить' }).click();
  await expect(cart(page)).toContainText('Ваша корзина пуста');
  await button(page, 'Вернуться назад').click();
  await expect(page).toHaveURL(/#\/shop\/category-list/);
});

test('a guest who is not logged in gets the login in place of a cart', async ({ page }) => {
  await openApp(page, { at: '#/shop/cart' });
  await expect(page.locator('ion-modal')).toContainText(/телефон/i);
  await expect(page).toHaveURL(/#\/main$/);
});
