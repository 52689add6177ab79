/*
 * Orders food as a delivery, as a take-away and at a table while single answers, or the whole
 * line, get lost on the way. `lose` arms the stand to drop one answer, the guest's steps are
 * played, and `goOn` clears whatever the app says about it. At the end the orders are read from
 * the server itself and compared with the one expected. Where a title speaks of a new start, the
 * page is reloaded between steps instead. The server and the page share one fixed noon, on which
 * the expected days and the search for the new order rest.
 */
import type { Page } from '@playwright/test';
import { shopOverrides } from '../platform/brand/settings';
import { VARIANTS } from '../platform/brand/variants';
import type { Rule } from '../platform/control';
import { DEMO_PHONE } from '../platform/guests';
import { loggedInToken, openApp } from './buyer';
import { DELIVERY, openWithCart, TAKE_AWAY } from './cart';
import { expect, type Stand, test } from './fixtures';
import { answerAlert, answerPopover, bank, chooseAnotherCard, expectNoSheet, orderResult } from './steps';

// On a poor line the server does what it is asked, and the app never hears of it. Whichever answer is lost, the server's
// books, the screen and the money agree in the end, and there is one order.

test.use({ contextOptions: { reducedMotion: 'reduce' } });

/**
 * The hour matters as well as the day: `expectOneOrder` looks for orders booked from 12:00 to
 * 12:59 on this date.
 */
const NOON = '2025-12-26T12:00:00+03:00';
const ORDER_PAGE = '#/shop/order';

/** The requests by which the server learns of an order, and what each of them tells. */
const REQUESTS = {
  type: { endpoint: 'set-state', about: '"type":' },
  place: { endpoint: 'set-state', about: '_id":"' },
  time: { endpoint: 'set-state', about: '"delivery_date":"2025-12-2' },
  price: { endpoint: 'shop-calc-cart' },
  order: { endpoint: 'shop-place-order' },
  payment: { endpoint: 'acquiring-payment-status' },
} satisfies Record<string, Pick<Rule, 'endpoint' | 'about'>>;

/**
 * `satisfies` checks the entries but keeps their keys, so this is a union of six names; a plain
 * Record annotation would widen it to string.
 */
type Lost = keyof typeof REQUESTS;

const orderPage = (page: Page) => page.locator('app-shop-order');
const onOrderPage = (page: Page, name: string) => orderPage(page).getByRole('button', { name });
const placeOrder = (page: Page) => onOrderPage(page, 'Оформить заказ');

interface Way {
  name: string;
  begin(page: Page): Promise<void>;
  /** what the guest does on the order page before the order goes, each step with what it tells */
  steps: [Lost, (page: Page) => Promise<void>][];
  /** in the server's books */
  booked: object;
  /**
   * The same steak comes to 1389 delivered and 1290 taken away, so an order booked with the wrong
   * type shows in the sum as well.
   */
  sum: number;
}

/**
 * Returns the step for a given row, as its label differs between the two ways. Tomorrow is 27
 * December by the page's clock, which fits both the `about` of `time` and the day expected in the
 * books.
 */
const chooseTomorrow = (row: string) => async (page: Page) => {
  await onOrderPage(page, row).click();
  await page.getByRole('radio', { name: 'Ко времени' }).click();
  await page.locator('ion-picker-column-option', { hasText: '27 дек' }).click();
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expectNoSheet(page);
};

const WAYS: Way[] = [
  {
    name: 'a delivery',
    // Starts as a take-away, so choosing delivery is a real change that the server has to be told.
    begin: (page) => openWithCart(page, { steak: 1 }, { place: TAKE_AWAY, at: '#/shop/order' }),
    steps: [
      ['type', (page) => page.getByRole('radio', { name: 'Доставка' }).click()],
      [
        'place',
        async (page) => {
          await onOrderPage(page, 'Выбрать адрес доставки').click();
          await page.locator('ion-modal').getByText('Баумана 12').click();
          await expectNoSheet(page);
        },
      ],
      ['time', chooseTomorrow('Дата и время доставки')],
    ],
    booked: { order_type: 10, address: 'address-home', sale_point: 'baumana' },
    sum: 1389,
  },
  {
    name: 'a take-away',
    // Starts as a delivery, the reverse of the way above. `address: undefined` below is a check
    // too: a delivery address left in the order would fail it.
    begin: (page) => openWithCart(page, { steak: 1 }, { place: DELIVERY, at: '#/shop/order' }),
    steps: [
      ['type', (page) => page.getByRole('radio', { name: 'Самовывоз' }).click()],
      [
        'place',
        async (page) => {
          await onOrderPage(page, 'Выбрать адрес самовывоза').click();
          await page.getByRole('button', { name: 'Сдобрина на Пушкина' }).click();
          await expectNoSheet(page);
        },
      ],
      ['time', chooseTomorrow('Дата и время самовывоза')],
    ],
    booked: { order_type: 20, address: undefined, sale_point: 'pushkina' },
    sum: 1290,
  },
];

test.beforeEach(async ({ page, stand }) => {
  await stand.surround({ now: NOON });
  await page.clock.install({ time: NOON });
});

for (const way of WAYS) {
  for (const lost of Object.keys(REQUESTS) as Lost[]) {
    test(`${way.name} whose ${lost} the server knows without the app hearing of it`, ({ page, stand }) =>
      play(page, stand, way, lost));
  }
  test(`${way.name} with a new start after each step`, ({ page, stand }) => play(page, stand, way));
}

// Empties the array in place, because other modules hold the same one; an override left in it
// would reach the next test. `void` drops the removed items that splice returns.
test.afterEach(() => void shopOverrides.splice(0));

// `place` is left out, since the table is known from the address the app opens at and the guest
// picks no place. `undefined` stands for the run with restarts.
for (const lost of ['type', 'time', 'price', 'order', 'payment', undefined] as const) {
  const title = lost
    ? `whose ${lost} the server knows without the app hearing of it`
    : 'with a new start after each step';
  test(`an order at a table ${title}`, async ({ page, stand }) => {
    const restart = async () => {
      if (!lost) await page.reload();
    };
    const isPaidAtOnce = lost === 'payment'; // else the waiter brings a bill
    // The requests for type, time and price go out while the dish is chosen and the order page
    // opens, so their loss is armed before that. Those for the order and the payment follow the
    // tap on the button and are armed just ahead of it.
    if (isPaidAtOnce) VARIANTS['pay-at-table'].begin();
    else if (lost && lost !== 'order') await lose(stand, lost);
    await chooseAtTable(page, restart);
    if (isPaidAtOnce) await chooseAnotherCard(page);
    await expect(placeOrder(page)).toBeEnabled();

    if (lost === 'order' || isPaidAtOnce) await lose(stand, lost);
    await placeOrder(page).click();
    if (isPaidAtOnce) {
      await bank(page).getByRole('button', { name: 'Оплатить' }).click();
      await expect(orderResult(page)).toContainText('390 ₽');
    } else await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
    if (lost === 'order') await declineSecond(page);
    else if (!isPaidAtOnce) await answerPopover(page, 'заказ принят', 'ОК');
    await expectLost(stand, lost);
    await expectOneOrder(page, { order_type: 50, day: '2025-12-26', sum: 390 });
  });
}

// The line itself breaks. From the third second on the offline page opens, unless an order holds it back.
for (const seconds of [1, 10]) {
  const title = `a line that is gone for ${seconds} s`;

  test(`${title} at each step of an order, and over its number`, async ({ page }) => {
    const [way] = WAYS;
    await way.begin(page);
    for (const [, step] of way.steps) {
      await step(page);
      await loseLine(page, seconds);
      await comeBack(page, seconds);
      await goOn(page);
    }
    await payCash(page);
    // The tap comes after the cut, so this request cannot reach the server; the tap that places
    // the order follows once the line is back.
    await loseLine(page, seconds, () => placeOrder(page).click());
    await comeBack(page, seconds, () => answerAlert(page, 'Проверьте стабильность подключения'));
    await goOn(page); // the sum was lost, too
    await placeOrder(page).click();
    await orderResult(page).waitFor();
    await loseLine(page, seconds);
    await comeBack(page, seconds, () => readNumber(page, way.sum));
    await expectToldOnce(page);
    await expectOneOrder(page, { ...way.booked, day: '2025-12-27', sum: way.sum });
  });

  test(`${title} while an order is on its way`, async ({ page, stand }) => {
    await openWithCart(page, { steak: 1 }, { at: ORDER_PAGE });
    await payCash(page);
    await stand.answer('shop-place-order', { delay: 1000, lose: true });
    // The wait is set up together with the tap, so the request cannot slip past it. After that the
    // line is cut, with the answer still held back for a second.
    await Promise.all([page.waitForRequest('**/shop-place-order'), placeOrder(page).click()]);
    await loseLine(page, seconds);
    await comeBack(page, seconds, () => answerAlert(page, 'Заказ мог быть принят', 'Закрыть'));
    await expectToldOnce(page);
    await expectOneOrder(page, { sum: 1290 });
  });

  test(`${title} over the bank's page, and when the money is taken`, async ({ page }) => {
    await openWithCart(page, { steak: 1 }, { at: ORDER_PAGE });
    await chooseAnotherCard(page);
    await placeOrder(page).click();
    const pay = bank(page).getByRole('button', { name: 'Оплатить' });
    await pay.waitFor();
    await loseLine(page, seconds);
    // `comeBack` is not used here, because no offline page is expected over the bank's page even
    // after ten seconds, and it would wait for one.
    await page.context().setOffline(false);
    await Promise.all([page.waitForRequest('**/acquiring-payment-status'), pay.click()]);
    await loseLine(page, seconds);
    await page.context().setOffline(false);
    await readNumber(page, 1290);
    await expectToldOnce(page);
    await expectOneOrder(page, { sum: 1290 });
  });
}

for (const isPaidAtOnce of [false, true]) {
  const what = isPaidAtOnce ? 'a payment' : 'an order';
  test(`${what} at a table while another request fails at the server`, async ({ page, stand }) => {
    if (isPaidAtOnce) VARIANTS['pay-at-table'].begin();
    await chooseAtTable(page);
    if (isPaidAtOnce) await chooseAnotherCard(page);
    await stand.answer('shop-place-order', { delay: 1000 });
    await stand.answer('get-table-status', { status: 502, times: 1 });
    await placeOrder(page).click();
    if (!isPaidAtOnce) await answerPopover(page, 'подтвердите заказ', 'Подтверждаю');
    // Running the page's clock on lets its timers fire, so the request for the table goes out
    // without seven real seconds of waiting.
    await Promise.all([page.waitForResponse('**/get-table-status'), page.clock.runFor(7000)]);
    await page.clock.runFor(3000); // the app looks again whether the server is there
    if (isPaidAtOnce) {
      await bank(page).getByRole('button', { name: 'Оплатить' }).click();
      await readNumber(page, 390);
    } else await answerPopover(page, 'заказ принят', 'ОК');
    await expectToldOnce(page);
    await expectOneOrder(page, { order_type: 50, sum: 390 });
  });
}

/**
 * Plays one way from the cart to the books. With a `lost` name that answer is dropped and nothing
 * is reloaded; without one the page is reloaded after each step and after the choice of payment,
 * so what was chosen has to come back by itself.
 */
async function play(page: Page, stand: Stand, way: Way, lost?: Lost): Promise<void> {
  const restart = async () => {
    if (!lost) await page.reload();
  };
  await way.begin(page);
  await expect(placeOrder(page)).toBeVisible();
  for (const [told, step] of way.steps) {
    // `price` is no step of its own: it is armed ahead of the time step, whose change makes the
    // app ask for the sum again. Arming just before the step keeps the single loss from being
    // spent on an earlier request.
    if (told === lost || (told === 'time' && lost === 'price')) await lose(stand, lost);
    await step(page);
    await goOn(page);
    await restart();
  }
  if (lost === 'payment') await chooseAnotherCard(page);
  else await payCash(page);
  await restart();
  await expect(placeOrder(page)).toContainText(`${way.sum} ₽`);

  if (lost === 'order' || lost === 'payment') await lose(stand, lost);
  await placeOrder(page).click();
  if (lost === 'order') await declineSecond(page);
  else {
    if (lost === 'payment') await bank(page).getByRole('button', { name: 'Оплатить' }).click();
    await expect(orderResult(page)).toContainText(`${way.sum} ₽`);
    await expect(orderResult(page)).toContainText('27.12.2025');
  }
  await expectLost(stand, lost);
  await expectOneOrder(page, { ...way.booked, day: '2025-12-27', sum: way.sum });
  // An array has to match in length, so a second request would fail here even if the server had
  // booked just one order.
  expect(await stand.bodies('shop-place-order')).toMatchObject([
    { payment_type: lost === 'payment' ? '200' : '100' },
  ]);
}

async function chooseAtTable(page: Page, restart = async () => {}): Promise<void> {
  await openApp(page, { at: '?qr-url-desk=table-7', as: DEMO_PHONE });
  await page.getByRole('button', { name: 'Десерты', exact: true }).click();
  const dish = page.getByRole('article', { name: 'Эклер' });
  await dish.getByRole('button', { name: 'Добавить' }).click();
  await expect(dish.getByRole('button', { name: 'Больше', exact: true })).toBeVisible();
  await restart();
  await page.evaluate((hash) => (location.hash = hash), ORDER_PAGE);
  await goOn(page);
  await restart();
}

/**
 * Cuts the line, lets the guest act in `meanwhile`, then moves the page's clock on. The line stays
 * cut on return, so the caller has to restore it.
 */
async function loseLine(page: Page, seconds: number, meanwhile = async () => {}): Promise<void> {
  // The offline page's own code comes a moment after the first screen.
  await page.waitForFunction(() => ['ion-icon', 'ion-toast'].every((name) => customElements.get(name)));
  await page.context().setOffline(true);
  await meanwhile();
  await page.clock.runFor(seconds * 1000);
}

/** The guest reads what stands on the screen. If the offline page comes after it, the way back to the order is from there. */
async function comeBack(page: Page, seconds: number, read = async () => {}): Promise<void> {
  // After 1 s no offline page opens, so the line returns first and the message is read after it.
  // After 10 s the message is read first, with the line still down.
  if (seconds < 3) {
    await page.context().setOffline(false);
    return read();
  }
  await read();
  await page.getByRole('heading', { name: 'Нет соединения' }).waitFor();
  await page.context().setOffline(false);
  await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: 'Обновить' }).click()]);
  await page.evaluate((hash) => (location.hash = hash), ORDER_PAGE);
}

async function readNumber(page: Page, sum: number): Promise<void> {
  await expect(orderResult(page)).toContainText(`${sum} ₽`);
  await orderResult(page).getByText('Закрыть').click();
  await expectNoSheet(page);
}

/** A new start has nothing to tell. */
async function expectToldOnce(page: Page): Promise<void> {
  await page.reload();
  await page.evaluate(() => (location.hash = '#/shop/cart'));
  await page.locator('app-shop-cart').waitFor();
  // A count of zero would hold at once, so late messages get five seconds of the page's time to
  // turn up first.
  await page.clock.runFor(5000);
  await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);
}

async function lose(stand: Stand, lost: Lost): Promise<void> {
  await stand.answer(REQUESTS[lost].endpoint, { ...REQUESTS[lost], lose: true, times: 1 });
}

/** Else the case would have shown nothing. */
async function expectLost(stand: Stand, lost?: Lost): Promise<void> {
  const calls = lost ? await stand.calls(REQUESTS[lost].endpoint) : [];
  expect(calls.filter(({ isLost }) => isLost)).toHaveLength(lost ? 1 : 0);
}

/** Reads what the app says of the lost answer, and tries again where the app offers it. */
async function goOn(page: Page): Promise<void> {
  const alert = page.getByRole('alertdialog');
  const retry = onOrderPage(page, 'Попробовать снова');
  // Several of the three can show together, and `first` keeps the locator from failing on more
  // than one match. `isVisible` does not wait, hence this line ahead of it. The alert is closed
  // before the retry button is tapped, as it would lie over it.
  await expect(alert.or(retry).or(placeOrder(page)).first()).toBeVisible();
  if (await alert.isVisible()) await alert.getByRole('button').click();
  if (await retry.isVisible()) await retry.click();
  await expect(placeOrder(page)).toBeVisible();
}

async function payCash(page: Page): Promise<void> {
  await onOrderPage(page, 'Способ оплаты').click();
  await page.getByRole('radio', { name: 'Наличными' }).click();
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expectNoSheet(page);
}

/** The order stands, and the app can't know: it says so, and the next tap asks. */
async function declineSecond(page: Page): Promise<void> {
  const mayBeTaken = page.getByRole('alertdialog', { name: 'Заказ мог быть принят' });
  await mayBeTaken.getByText('Закрыть').click();
  await placeOrder(page).click();
  await mayBeTaken.getByText('Отмена').click();
  await expect(placeOrder(page)).toBeEnabled();
}

/** In the server's books. */
async function expectOneOrder(page: Page, order: object): Promise<void> {
  const headers = { Authorization: await loggedInToken(page, DEMO_PHONE) };
  const ask = async (endpoint: string, data: object) =>
    (await page.request.post(`/api/${endpoint}`, { headers, data })).json();
  const { list } = await ask('order-list', {});
  const orders = list.filter(({ date }: { date: string }) => date.startsWith('2025-12-26 12:'));
  const details = await Promise.all(
    orders.map(async ({ purchase_id, ...record }: Record<string, string>) => ({
      order_type: record['order_type'],
      sale_point: record['physical_sale_point_id'],
      address: (await ask('purchase-info', { purchase_id })).order.delivery_address?.id,
      day: record['delivery_date'].slice(0, 10),
      sum: record['payment_amount'],
    })),
  );
  // One expected entry means exactly one order in that hour. Fields are compared only where
  // `order` names them: `{ sum: 1290 }` checks nothing but the sum.
  expect(details).toMatchObject([order]);
}
