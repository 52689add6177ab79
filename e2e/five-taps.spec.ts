import type { Locator, Page } from '@playwright/test';
import { setTimeout as pause } from 'node:timers/promises';
import { DEMO_PHONE } from '../platform/guests';
import { logIn, openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { answerAlert, bank, chooseAnotherCard, fromMenu, orderResult } from './steps';

const NOON = '2025-12-26T12:00:00+03:00';
const LATE_MS = 2000;
const BETWEEN_TAPS_MS = 100;

interface Sending {
  endpoint: string;
  /** Fills in what is to be sent, and gives the button that sends it. */
  prepare(page: Page, stand: Stand): Promise<Locator>;
  /** What the guest sees when it has gone through. */
  outcome(page: Page): Locator;
}

const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const order = (page: Page) => page.locator('app-shop-order').getByRole('button', { name: 'Оформить заказ' });
const alertOf = (hasText: string) => (page: Page) => page.locator('ion-alert', { hasText });
const newAddress = (page: Page) => page.getByRole('radio', { name: 'Пушкина 12' });

const openOrder = (page: Page) => openWithCart(page, { steak: 1 }, { at: '#/shop/order', place: DELIVERY });

async function openAddressForm(page: Page): Promise<void> {
  await openOrder(page);
  await page.getByRole('button', { name: 'Выбрать адрес' }).click();
  await page.getByRole('button', { name: 'Добавить адрес' }).click();
}

const SENDINGS: Record<string, Sending> = {
  'an order': {
    endpoint: 'shop-place-order',
    async prepare(page) {
      await openOrder(page);
      await expect(page.getByRole('button', { name: 'Способ оплаты' })).toContainText('4417'); // her saved card
      return order(page);
    },
    outcome: orderResult,
  },
  'a payment with a new card': {
    endpoint: 'shop-place-order',
    async prepare(page) {
      await openOrder(page);
      await chooseAnotherCard(page);
      return order(page);
    },
    outcome: (page) => bank(page).getByLabel('Номер карты'),
  },
  'a gift of bonuses': {
    endpoint: 'present-bonus',
    async prepare(page) {
      await openApp(page, { as: DEMO_PHONE, at: '#/present_bonus' });
      await field(page, 'Введите имя или номер телефона').fill('89000000001');
      await field(page, 'Введите количество бонусов').fill('150');
      return button(page.locator('footer'), 'Подарить бонусы');
    },
    outcome: alertOf('Подарено 150 бонусов'),
  },
  'an address from the map': {
    endpoint: 'shop-shipping-address-add',
    async prepare(page) {
      await openAddressForm(page);
      await expect(field(page, 'Адрес')).toHaveValue(/Баумана/); // where the guest is
      await field(page, 'Адрес').fill('пушкина 12');
      await page.getByRole('button', { name: 'Казань, улица Пушкина, 12' }).click();
      return button(page, 'Сохранить');
    },
    outcome: newAddress,
  },
  'a typed address': {
    endpoint: 'shop-shipping-address-add',
    async prepare(page, stand) {
      await stand.answer('app-start', { patch: { app_settings: { add_address_type: 1 } } });
      await openAddressForm(page);
      await field(page, 'Город').fill('Казань');
      await field(page, 'Улица').fill('Пушкина');
      await page.getByLabel('Дом', { exact: true }).fill('12');
      return button(page, 'Сохранить');
    },
    outcome: newAddress,
  },
  'the profile': {
    endpoint: 'buyer-update',
    async prepare(page) {
      await openApp(page, { as: DEMO_PHONE, at: '#/profile/view#info' });
      await field(page, 'Фамилия').fill('Ким');
      return button(page, 'Сохранить');
    },
    outcome: alertOf('Профиль обновлен'),
  },
  'a rating': {
    endpoint: 'send-brand-rating-with-image',
    async prepare(page) {
      await openApp(page, { as: DEMO_PHONE });
      await fromMenu(page, 'Оставить отзыв');
      await expect(page.locator('#feedback-choose-sale-point')).toHaveText('Сдобрина на Баумана');
      return button(page, 'Отправить');
    },
    outcome: alertOf('Ваш отзыв принят'),
  },
  'a booking': {
    endpoint: 'sign-up',
    async prepare(page) {
      await openApp(page, { as: DEMO_PHONE });
      await fromMenu(page, 'Столик и мастер-классы');
      await page.getByRole('button', { name: 'Адрес/Заведение' }).click();
      await page.locator('ion-modal').getByText('Сдобрина на Пушкина').click();
      await tapFiveTimes(button(page, 'Забронировать'));
      return button(page, 'Да'); // of the one question
    },
    outcome: alertOf('Заявка успешно принята'),
  },
};

/** At one spot of the screen: a later tap hits whatever has come there. */
async function tapFiveTimes(target: Locator): Promise<void> {
  await target.tap({ trial: true }); // it stands still
  await pause(500); // the click before may have been on this place, and these would count as its second
  const { x, y, width, height } = (await target.boundingBox())!;
  await target.tap();
  for (let tap = 2; tap <= 5; tap++) {
    await pause(BETWEEN_TAPS_MS);
    await target.page().touchscreen.tap(x + width / 2, y + height / 2);
  }
}

test.use({ contextOptions: { reducedMotion: 'reduce' } });

for (const [what, { endpoint, prepare, outcome }] of Object.entries(SENDINGS))
  test(`with late replies, five quick taps send ${what} once`, async ({ page, stand }) => {
    await stand.surround({ now: NOON });
    await page.clock.install({ time: NOON });
    const target = await prepare(page, stand);
    await expect(target).toBeEnabled();

    // A busy machine stretches the taps: no reply comes before the last one.
    let tapped = Promise.resolve();
    await page.route('**/api/*', async (route) => {
      await pause(LATE_MS);
      await tapped;
      await route.continue();
    });
    const sent: string[] = [];
    page.on('request', (request) => sent.push(request.url()));
    await (tapped = tapFiveTimes(target));

    await expect(outcome(page)).toBeVisible();
    expect(sent.filter((address) => address.endsWith(`/${endpoint}`))).toHaveLength(1);
    await page.unrouteAll({ behavior: 'ignoreErrors' }); // later calls are still held
  });

test("whoever goes on tapping the cart's button gets to read the order before it goes", async ({
  page,
  stand,
}) => {
  await stand.surround({ now: NOON });
  await page.clock.install({ time: NOON });
  await openWithCart(page, { steak: 1 });
  const toOrder = page.locator('app-shop-cart').getByRole('button', { name: 'Оформить заказ' });
  await expect(toOrder).toBeEnabled();
  const { x, y, width, height } = (await toOrder.boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await page.clock.pauseAt('2025-12-26T12:05:00+03:00'); // on a busy machine the taps would be too far apart
  const goOn = async (after: number) => {
    await page.clock.runFor(after);
    await tap();
  };
  for (const [taps, between] of [
    [5, 550],
    [6, 600],
    [7, 450],
  ]) {
    if (await order(page).isVisible()) await button(page.locator('app-shop-order'), 'Назад').tap();
    await expect(async () => {
      await page.clock.runFor(1500);
      await toOrder.tap({ trial: true, timeout: 500 });
    }).toPass();
    await tap();
    let opening = 0;
    for (; !(await order(page).isVisible()); opening += 20) await page.clock.runFor(20);
    await goOn(Math.max(between - opening, 0));
    for (let tapped = 2; tapped < taps; tapped++) await goOn(between);
    await page.clock.runFor(20);
    await expect(order(page), 'no order is on its way').not.toHaveAttribute('disabled');
  }
  expect(await stand.calls('shop-place-order')).toHaveLength(0);
  await expect(async () => {
    await goOn(450); // they mean it
    expect(await stand.calls('shop-place-order')).toHaveLength(1);
  }).toPass();
  while (!(await orderResult(page).isVisible())) await page.clock.runFor(20);
  for (let taps = 1; taps <= 4; taps++) await goOn(550);
  await page.clock.resume();
  await expect(orderResult(page)).toBeVisible();
  await orderResult(page).getByText('Закрыть').tap();
  await expect(orderResult(page)).toHaveCount(0);
});

/** Taps one place again, each time so late, and lets the guest look at what has come of it. */
async function tapAgain(target: Locator, late: number, times = 1): Promise<() => Promise<void>> {
  const page = target.page();
  await expect(async () => {
    await page.clock.runFor(500);
    await target.tap({ trial: true, timeout: 500 });
  }).toPass();
  await page.clock.runFor(1500);
  const { x, y, width, height } = (await target.boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  for (let again = 0; again < times; again++) {
    await page.clock.runFor(late);
    await tap();
  }
  await page.clock.runFor(1500);
  return tap;
}

test.describe('a second tap after 0.3 to 1 s', () => {
  const LATE = [300, 450, 600, 800, 1000];

  test.beforeEach(async ({ page, stand }) => {
    await stand.surround({ now: NOON });
    await page.clock.install({ time: NOON });
  });

  for (const row of ['Способ оплаты', 'Дата и время', 'Ваши данные'])
    test(`on the button that closes "${row}" does not order, one after a look does`, async ({
      page,
      stand,
    }) => {
      await openWithCart(page, { steak: 1 }, { at: '#/shop/order' });
      await expect(order(page)).toBeEnabled();
      await page.clock.pauseAt('2025-12-26T12:05:00+03:00'); // on a busy machine the taps would be too far apart
      let tap = async () => {};
      for (const [late, times] of [...LATE.map((late) => [late, 1]), [450, 3], [600, 2]]) {
        await page.locator('app-shop-order').getByRole('button', { name: row }).click();
        tap = await tapAgain(page.locator('ion-modal .button.main'), late, times);
        await expect(page.locator('ion-modal')).toHaveCount(0);
      }
      expect(await stand.calls('shop-place-order')).toHaveLength(0);
      await tap();
      await page.clock.resume();
      await expect(orderResult(page)).toBeVisible();
    });

  test('on "Попробовать снова" does not order', async ({ page, stand }) => {
    await openOrder(page);
    await expect(order(page)).toBeEnabled();
    await stand.answer('shop-calc-cart', { lose: true, times: 1 });
    await order(page).click();
    await answerAlert(page, 'Проверьте стабильность подключения');
    await page.clock.pauseAt('2025-12-26T12:05:00+03:00');
    const { x, y, width, height } = (await button(page, 'Попробовать снова').boundingBox())!;
    const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
    await tap();
    while (!(await order(page).isVisible()) || (await order(page).getAttribute('disabled')) !== null)
      await page.clock.runFor(20);
    for (const late of [400, 600, 600]) {
      await page.clock.runFor(late);
      await tap();
    }
    await page.clock.runFor(1500);
    await expect(order(page), 'no order is on its way').toBeEnabled();
    expect(await stand.calls('shop-place-order')).toHaveLength(0);
  });

  test('on the wheel of the birthday neither sends nor closes a half-filled registration', async ({
    page,
    stand,
  }) => {
    await openApp(page);
    await page.getByRole('button', { name: 'Войти' }).click();
    await logIn(page, '79123456789');
    await page.getByText('Получать чеки на e-mail').click();
    await page.getByLabel('Имя').fill('Марат');
    await page.clock.pauseAt('2025-12-26T12:05:00+03:00');
    let tap = async () => {};
    for (const late of LATE) {
      await page.getByRole('button', { name: 'Дата рождения' }).click();
      tap = await tapAgain(button(page, late === 800 ? 'Отмена' : 'Выбрать'), late);
      await expect(page.locator('app-date-wheel-modal')).toHaveCount(0);
    }
    expect(await stand.calls('registration')).toHaveLength(0);
    await tap();
    await expect.poll(() => stand.bodies('registration')).toMatchObject([{ birth_date: '2007-12-26' }]);
  });

  test('takes out no second dish before the guest can mean it, and leaves the bonuses written off', async ({
    page,
  }) => {
    await openWithCart(page, { steak: 1, syrniki: 1, borsch: 1, eclair: 1 });
    const lines = page.locator('app-cart-line');
    await expect(lines).toHaveCount(4);
    await page.clock.pauseAt('2025-12-26T12:05:00+03:00');
    for (const [late, left] of [
      [450, 3],
      [600, 1],
    ]) {
      await tapAgain(button(page, 'Убрать').first(), late);
      await expect(lines).toHaveCount(left);
    }
    await field(page, 'Списать бонусы').fill('50');
    await tapAgain(button(page, 'списать'), 1000);
    await expect(button(page, 'Не списывать')).toBeVisible();
  });
});

test('the second click of a double one never hits what the first has brought', async ({ page }) => {
  const twice = { delay: BETWEEN_TAPS_MS };
  const sheet = page.locator('ion-modal');
  const dish = page
    .getByRole('article', { name: 'Доброе утро' })
    .getByRole('button', { name: 'Доброе утро' });
  await openWithCart(page, { steak: 1 }, { at: '#/shop/product-list/breakfast' });
  const back = (await button(page, 'Назад').boundingBox())!;
  await dish.click();
  await expect(button(sheet, 'Напиток')).toBeVisible();
  await page.mouse.dblclick(back.x + 20, back.y + 20, twice); // beside the sheet
  await expect(sheet).toHaveCount(0);
  await dish.dblclick(twice); // its place is that of a drink in the sheet
  await expect(button(sheet, 'Напиток')).toBeVisible();
  await pause(500);
  await expect(sheet).toHaveCount(1);
  await page.mouse.click(back.x, back.y);

  await button(page.getByRole('navigation'), 'Корзина').click();
  await field(page, 'Списать бонусы').fill('50');
  await button(page, 'списать').dblclick(twice);
  await expect(page.locator('app-shop-cart .totals')).toContainText('-50 ₽');
});
