/*
 * Walks through the buyer's profile: status, personal data, addresses, cards, order history, and
 * the two ways of leaving it for good. The tests are mostly about timing and failure, so they
 * refuse, delay or lose a reply of the stand and then look both at the page and at the request
 * bodies the stand has recorded. An address that is deleted must also leave the order, which shows
 * as a set-state request with address_id null. Refusals given with times: 1 wear off after one
 * request, and that is what lets the retry in the same test succeed.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, test } from './fixtures';
import { answerAlert } from './steps';

const NEWCOMER = '79000000002';
/**
 * Twelve keys, all null: child1_birth_date, child1_name, child1_gender and so on up to
 * child4_gender. The form sends them even when no child was entered, so the exact comparison of
 * the request needs them.
 */
const NO_CHILDREN = Object.fromEntries(
  [1, 2, 3, 4].flatMap((n) => ['birth_date', 'name', 'gender'].map((field) => [`child${n}_${field}`, null])),
);

/**
 * Exact matching keeps the short confirming Удалить apart from the longer labels that begin with
 * the same word and name an address or card. It has no effect on regular expressions, which is why
 * those carry their own anchors.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });

/** The keys on the device whose values hold something of Арина. */
const traces = (page: Page) =>
  page.evaluate(() =>
    Object.keys(localStorage).filter((key) =>
      /Арина|Ветрова|9000000000|\*4417|guest-416/.test(localStorage[key]),
    ),
  );

test('the profile tells where the buyer stands, and its lists can be changed', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/main', place: DELIVERY });
  await button(page, 'Профиль').click();
  await expect(page.getByRole('heading', { name: 'Арина Ветрова' })).toBeVisible();
  await expect(button(page, /^Бонусы \d+$/)).toBeVisible();
  await expect(button(page, /^\d Подарки/)).toBeVisible();
  await expect(page.locator('#main-page-block-shtamps').last()).toContainText('3/5');

  await button(page, /^Текущий статус 7% Знаток/).click();
  const sheet = page.locator('kvr-default-profile-status-modal');
  // A list of patterns demands exactly as many items in the same order, so this also proves that
  // the ladder has four steps.
  await expect(sheet.getByRole('listitem')).toContainText([
    /от 0 руб/,
    /от 5000 ₽/,
    /от 20 000 ₽/,
    /от 50 000 ₽/,
  ]);
  await expect(sheet.locator('[aria-current]')).toContainText('Знаток');
  await page.locator('#feedback-send-message').click();

  await button(page, 'Настройки профиля').click();
  // Refused once, so the section shows the message with a button, and Повторить gets the real
  // list.
  await stand.refuse('shop-shipping-address-list', 'Адреса недоступны', { times: 1 });
  await button(page, 'Мои адреса').click();
  await expect(page.getByRole('alert')).toContainText('Адреса недоступны');
  await button(page, 'Повторить').click();
  // The first deletion is confirmed and then refused. The address has to stay in the list, since
  // the next step deletes it again.
  await stand.refuse('shop-shipping-address-delete', 'Адрес занят', { times: 1 });
  await button(page, /^Удалить.*Баумана/).click();
  await button(page, 'Удалить').click();
  await answerAlert(page, 'Адрес занят');
  await button(page, /^Удалить.*Баумана/).click();
  await answerAlert(page, 'Вы собираетесь удалить адрес', 'Удалить');
  await expect(page.locator('app-default-addresses-info li')).toHaveText([/1\. Казань, Чистопольская 40/]);
  // The deleted address was also the one the order was to go to, so the app has to clear it in the
  // state kept on the server. The request follows the deletion, hence the polling.
  await expect.poll(() => stand.bodies('set-state')).toContainEqual({ items: { address_id: null } });

  await button(page, 'Мои карты').click();
  await button(page, /^Удалить.*4417/).click();
  await expect(page.getByText('Вы еще не добавляли банковские карты')).toBeVisible();
  expect(await stand.bodies('acquiring-card-delete')).toEqual([{ card_id: 'card-mir' }]);

  await page.goBack();
  await expect(page.getByText('Чистопольская 40')).toBeVisible();
  // A single status-data call means that moving between data, addresses and cards, and back
  // through the history, has not loaded the page again.
  expect(await stand.calls('status-data'), 'the page stays while its sections change').toHaveLength(1);
});

test('what the server has deleted without the app hearing of it is gone, from the order too', async ({
  page,
  stand,
}) => {
  // Without times the loss applies to every call, so the app cannot learn the outcome by simply
  // sending the deletion again.
  for (const endpoint of ['shop-shipping-address-delete', 'acquiring-card-delete'])
    await stand.answer(endpoint, { lose: true });
  await openWithCart(page, { syrniki: 1 }, { at: '#/main', place: DELIVERY });
  await button(page, 'Профиль').click();
  await button(page, 'Настройки профиля').click();
  await button(page, 'Мои адреса').click();
  await button(page, /^Удалить.*Баумана/).click();
  await answerAlert(page, 'Вы собираетесь удалить адрес', 'Удалить');
  await expect(page.locator('app-default-addresses-info li')).toHaveText([/Чистопольская 40/]);
  await expect.poll(() => stand.bodies('set-state')).toContainEqual({ items: { address_id: null } });
  await button(page, 'Мои карты').click();
  await button(page, /^Удалить.*4417/).click();
  await expect(page.getByText('Вы еще не добавляли банковские карты')).toBeVisible();
  // The buyer sees the result they asked for, so the missing reply must not be reported as an
  // error.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('an old order is repeated from the history', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view#history' });
  // Locators are looked up anew at each use, so the same one serves again after the return from
  // the cart.
  const order = page.getByRole('article').filter({ hasText: 'A-1091' });
  await expect(order).toContainText(/Булочка с корицей\D*2 x \d+ ₽/);
  // The half second keeps the first request open while all five clicks arrive. The last line of
  // the test expects a single copy-order in spite of them.
  await stand.answer('copy-order', { delay: 500 });
  await order.getByRole('button', { name: 'Повторить' }).click({ clickCount: 5 });
  // Array lengths are compared too, so the cart must hold these two lines and nothing else.
  await expect
    .poll(() => stand.bodies('shop-calc-cart').then((all) => all.at(-1)))
    .toMatchObject({
      items: [
        { id: 'cappuccino', count: 1 },
        { id: 'roll', count: 2 },
      ],
    });
  await expect(page).toHaveURL(/shop\/cart/);
  // From here on a fresh list cannot be had. The order can be seen after going back only if the
  // page still shows what it loaded before.
  for (const list of ['order-list', 'purchase-list']) await stand.refuse(list, 'Касса не отвечает');
  // The wait starts before the step back, so a quick response is not missed. Without it the order
  // might be checked before the refusal has come in and had a chance to wipe the list.
  await Promise.all([page.waitForResponse('**/api/order-list'), page.goBack()]);
  await expect(order).toBeVisible();
  expect(await stand.bodies('copy-order')).toEqual([{ order_id: 'order-6' }]);
});

test('the orders are shown although the purchases are refused', async ({ page, stand }) => {
  // Used up by the first loading. The message stays out of the way of the orders until the switch
  // turns to the purchases, and the button in it then gets a proper reply.
  await stand.refuse('purchase-list', 'Касса не отвечает', { times: 1 });
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view#history' });
  await expect(page.getByRole('article').filter({ hasText: 'A-1091' })).toBeVisible();
  await page.locator('app-switch').getByRole('radio').first().click({ force: true });
  await expect(page.getByRole('alert')).toContainText('Касса не отвечает');
  await page.getByRole('alert').getByRole('button').click();
  await expect(page.getByRole('article').first()).toBeVisible();
});

test('a guest who leaves before the server has answered finds the changes made', async ({ page, stand }) => {
  await openWithCart(page, { syrniki: 1 }, { at: '#/main', place: DELIVERY });
  // Starts from a page that shows the Профиль button, so it works again after each return to the
  // main page.
  const openForm = async () => {
    await button(page, 'Профиль').click();
    await button(page, 'Настройки профиля').click();
  };
  // Long enough for the guest to press Назад while the request is still on its way. The
  // confirmation must reach them on the page they went to, and the form must know the new surname
  // when it opens next.
  await stand.answer('buyer-update', { delay: 1500 });
  await stand.answer('shop-shipping-address-delete', { delay: 1500 });
  await openForm();
  await field(page, 'Фамилия').fill('Ким');
  await button(page, 'Сохранить').click();
  await button(page, 'Назад').click();
  await answerAlert(page, 'Профиль обновлен');

  await openForm();
  await expect(field(page, 'Фамилия')).toHaveValue('Ким');
  await button(page, 'Мои адреса').click();
  await button(page, /^Удалить.*Баумана/).click();
  await answerAlert(page, 'Вы собираетесь удалить адрес', 'Удалить');
  await button(page, 'Назад').click();
  await expect(page).toHaveURL(/#\/main$/);
  // The profile is already closed when the deletion is answered, so clearing the order's address
  // must not depend on that page being open.
  await expect.poll(() => stand.bodies('set-state')).toContainEqual({ items: { address_id: null } });
});

test('the form that is opened again while it is saved begins with what was saved', async ({
  page,
  stand,
}) => {
  // Each entry lets one waiting request go on. A fixed delay would not do here, because the form
  // has to be reopened for certain before the answer.
  const held: (() => void)[] = [];
  await page.route('**/api/buyer-update', async (route) => {
    await new Promise<void>((answer) => held.push(answer));
    await route.continue();
  });
  const save = async (name: string, text: string, reopen: () => Promise<void>) => {
    await field(page, name).fill(text);
    await button(page, 'Сохранить').click();
    // Exactly one request may be waiting: save() takes it out again before it ends, so the next
    // call starts from zero. Reopening earlier than this could happen before the request was sent.
    await expect.poll(() => held.length).toBe(1);
    await reopen();
    held.pop()!();
    await answerAlert(page, 'Профиль обновлен');
  };
  await openApp(page, { as: DEMO_PHONE });
  await button(page, 'Профиль').click();
  await button(page, 'Настройки профиля').click();
  // The first reopening is a tap on the form's own tab, the second leaves the profile altogether.
  // Both happen while the request is held.
  await save('Имя', 'Анна', () => button(page, 'Мои данные').click());
  await save('Фамилия', 'Ким', async () => {
    await button(page, 'Назад').click();
    // Makes sure that the old page is gone, so that the form opened next is a new one and not the
    // same one uncovered.
    await expect(page.locator('kvr-profile-view')).toHaveCount(0);
    await button(page, 'Профиль').click();
    await button(page, 'Настройки профиля').click();
  });
  await expect(page.getByRole('heading', { name: 'Анна Ким' })).toBeVisible();
  await expect(field(page, 'Имя')).toHaveValue('Анна');
  await expect(field(page, 'Фамилия')).toHaveValue('Ким');
  // The second body carries the new first name as well, though only the surname was typed then. A
  // form begun with the old data would have sent the old name back and undone the first change.
  expect(await stand.bodies('buyer-update')).toMatchObject([
    { name: 'Анна' },
    { name: 'Анна', surname: 'Ким' },
  ]);
});

test('a newcomer fills in the form, and only what they chose is sent', async ({ page, stand }) => {
  const bottom_menu = [{ action: 'profile_change', title: 'Изменить данные' }];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: NEWCOMER });
  await button(page, 'Изменить данные').click();
  await expect(button(page, 'удалить учетную запись')).toBeInViewport();

  await field(page, 'Имя').fill('');
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'заполните все обязательные поля');
  await field(page, 'Имя').fill('Анна-Мария 2');
  // The hyphen, the space and the digit are dropped while the letters stay, so 'Анна-Мария 2'
  // becomes 'АннаМария'.
  await expect(field(page, 'Имя')).toHaveValue('АннаМария');
  // Asking for receipts makes the e-mail required, so the next attempt to save is stopped with a
  // message of its own.
  await page.getByRole('checkbox', { name: 'Получать чеки' }).check();
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'на который мы будем отправлять чеки');
  await field(page, 'E-mail').fill('anna@example.com '); // as a keyboard suggests it
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'Профиль обновлен');
  // One body in all: the attempts without a name and without an e-mail never reached the server.
  // The fields the newcomer left alone go out as empty strings or null, and the e-mail has lost
  // its trailing space.
  expect(await stand.bodies('buyer-update')).toEqual([
    {
      name: 'АннаМария',
      surname: '',
      gender: null,
      email: 'anna@example.com',
      birth_date: '',
      is_refused_receive_messages: false,
      is_agreed_receive_electronic_receipt: true,
      ...NO_CHILDREN,
      city_id: 'kazan',
    },
  ]);

  // Once saved, the consent to receipts can no longer be taken back in this form.
  await expect(page.getByRole('checkbox', { name: 'Получать чеки' })).toBeDisabled();
  await field(page, 'Фамилия').fill('Ким');
  await button(page, /^Дата рождения/).click();
  await button(page, 'Выбрать').click();
  // The picker is confirmed untouched, so this is its initial year, 18 years back: in 2026 it
  // would be 2008. The year comes from the clock of the test process, which has to agree with the
  // one of the browser.
  await expect(button(page, /^Дата рождения/)).toContainText(String(new Date().getFullYear() - 18));
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'Вам начислено 50 бонусов');
  await button(page, 'Настройки профиля').click();
  // The balance must already include the 50 bonuses from the message, so it is loaded or raised
  // after saving and not kept from the first visit.
  await expect(button(page, 'Бонусы 250')).toBeVisible();
});

// Both ways of leaving follow the same course and differ in endpoint and wording. The field other
// names the endpoint that must stay silent, so that logging out never removes the account.
for (const { way, endpoint, other, start, question, yes } of [
  {
    way: 'logging out',
    endpoint: 'logout',
    other: 'clear-client-buyer',
    start: 'Выйти',
    question: 'Выйти из приложения?',
    yes: 'Да',
  },
  {
    way: 'removing the account',
    endpoint: 'clear-client-buyer',
    other: 'logout',
    start: 'удалить учетную запись',
    question: 'Вы собираетесь удалить аккаунт',
    yes: 'Удалить',
  },
]) {
  test(`${way} tells of a refusal, and then leaves nothing of the buyer`, async ({ page, stand }) => {
    await openWithCart(page, { syrniki: 1 }, { at: '#/main', place: DELIVERY });
    await button(page, 'Профиль').waitFor();
    await page.goto('/#/profile/view#info'); // without the token in the address, which would log her in again
    await expect(field(page, 'Имя')).toHaveValue('Арина');
    // Proves that there is something to clean up. Without it, the empty list at the end would also
    // pass if the pattern had simply stopped matching.
    expect(await traces(page)).not.toEqual([]);

    await stand.refuse(endpoint, 'Попробуйте позже', { times: 1 });
    await button(page, start).click();
    await button(page, yes).click();
    await answerAlert(page, 'Попробуйте позже');
    await button(page, start).click();
    // Leaving ends in a full load of the page. The wait for it is set up before the answer is
    // given, as the load could otherwise be over before anyone listens.
    await Promise.all([page.waitForEvent('load'), answerAlert(page, question, yes)]);

    await expect(page).toHaveURL(/#\/main$/);
    await button(page, 'Профиль').waitFor();
    // Two calls, the refused one and the one that worked, both with an empty body.
    expect(await stand.bodies(endpoint)).toEqual([{}, {}]);
    expect(await stand.calls(other)).toEqual([]);
    // Lays all set-state requests over each other in the order they were sent, so a later value
    // wins: an address_id that was set first and nulled afterwards ends up null. What remains is
    // the state the server is left with.
    const kept = Object.assign({}, ...(await stand.bodies('set-state')).map(({ items }) => items));
    expect(kept, 'what the server keeps for the next buyer').toMatchObject({
      city_id: null,
      address_id: null,
    });
    expect(await traces(page)).toEqual([]);
    await page.goto('/#/profile/view');
    await expect(page.locator('app-login-page')).toBeAttached();
  });
}

test('an unpaid order at a table keeps the buyer logged in', async ({ page, stand }) => {
  // Runs before the page's own scripts, so the app finds the order at the table when it starts.
  await page.addInitScript(() =>
    localStorage.setItem('OrderState', JSON.stringify({ deskNumber: '7', orderId: 'open' })),
  );
  await stand.answer('get-table-status', { reply: { success: true, found: true, open: true } });
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view' });
  await button(page, 'Выйти').click();
  // A popover comes up instead of the question, so the buyer is not even offered to leave while
  // the table's order is open.
  await expect(page.locator('ion-popover')).toBeVisible();
  await expect(page.getByText('Выйти из приложения?')).toHaveCount(0);
});

test('two brands have profiles of their own', async ({ page, stand }) => {
  const app_settings = { form_city_enabled: false };
  await stand.answer('app-start', { patch: { app_settings } });
  // Each row gives the brand, the city its form sends and the bonus tile its profile shows. The
  // empty brand is the default look, where the city is sent as null because its field is switched
  // off above.
  for (const [brand, city_id, tile] of [
    ['zurrow', 'kazan', /^Зурров \d+$/],
    ['celvaro', 'kazan', /^Потратить бонусы$/],
    ['', null, /^Бонусы \d+$/],
  ] as const) {
    await openApp(page, { as: DEMO_PHONE, at: `?brand=${brand}#/profile/view` });
    await expect(button(page, tile)).toBeVisible();
    await button(page, 'Настройки профиля').click();
    await button(page, 'Сохранить').click();
    await answerAlert(page, 'Профиль обновлен');
    // The latest body is taken because the requests of the earlier brands are recorded as well.
    // The child's name was not touched, so it shows that saving keeps the fields the buyer did not
    // edit.
    expect((await stand.bodies('buyer-update')).at(-1)).toMatchObject({ city_id, child1_name: 'Тимур' });
    await expect(button(page, 'Отмена')).toHaveCount(brand === 'zurrow' ? 1 : 0);
  }
});

test('without the buyer the page offers another try; without the status, or after a failed pull, it stands', async ({
  page,
  stand,
}) => {
  await stand.refuse('status-data', 'Сбой');
  // A null list has to be treated as an empty one: the page says that there were no orders and
  // does not break.
  await stand.answer('order-list', { reply: { success: true, list: null } });
  await stand.refuse('buyer-info', 'Сбой');
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view#history' });
  await expect(page.locator('app-error-page')).toBeVisible();
  // Replaces the refusal, so the retry works. The tags belong to the name and must be shown as
  // plain characters, which the heading's accessible name proves.
  await stand.answer('buyer-info', { patch: { name: '<b>Арина</b>' } });
  await page.locator('app-error-page').getByRole('button').click();
  await expect(page.getByRole('heading', { name: '<b>Арина</b> Ветрова' })).toBeVisible();
  await expect(page.getByText('Заказов пока не было')).toBeVisible();
  await stand.refuse('buyer-info', 'Сбой');
  await button(page, 'Обновить').press('Enter');
  await answerAlert(page, 'Сбой');
  await expect(page.getByRole('heading', { name: '<b>Арина</b> Ветрова' })).toBeVisible();
  // Three loadings: the opening that failed, the retry, and the refresh that was refused for the
  // buyer.
  expect(await stand.calls('order-list'), 'the open section is loaded anew too').toHaveLength(3);
});

test("a brand's own status content stands in place of the ladder, and its CSS stays in the sheet", async ({
  page,
  stand,
}) => {
  // The two style rules use bare tag names on purpose. If they were applied to the whole document,
  // they would also colour the heading of the profile behind the sheet.
  const patch = {
    header_text: '<p>Наши уровни</p><img src="x" onerror="document.title = 1">',
    chain_image_url: '/favicon.ico',
    additional_info_text: '<p>Копите</p>',
    header_custom_css: 'p{color:rgb(1,2,3)}',
    additional_info_custom_css: 'h2{color:rgb(1,2,3)}',
  };
  // The delay lets the guest open the status before its content has arrived, so the sheet has to
  // take it in later.
  await stand.answer('status-data', { patch, delay: 1500 });
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view' });
  await button(page, /^Текущий статус/).click();
  await expect(page.getByText('Наши уровни')).toHaveCSS('color', 'rgb(1, 2, 3)');
  await expect(page.locator('ion-modal h2')).toHaveCSS('color', 'rgb(1, 2, 3)');
  await expect(page.locator('app-default-user-info h2')).not.toHaveCSS('color', 'rgb(1, 2, 3)');
  // No li means that the ladder is not drawn beside the brand's own content, and no onerror that
  // the attribute was taken off the image in the header text.
  await expect(page.locator('ion-modal').locator('li, [onerror]')).toHaveCount(0);
});
