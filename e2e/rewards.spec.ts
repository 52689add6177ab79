/*
 * Covers what a buyer earns, spends and looks back on: order history, bonuses, presents, promo
 * codes, gifts to friends and tasks in social networks. Actions are often clicked three times, and
 * the recorded request bodies are compared in full to show that one request went out. Replies are
 * changed before the step that asks for them, and a changed list is how a test tells fresh data
 * from what the page had kept. In the browser a network's page is a popup handled by visit(); on
 * the phone the same steps go through native calls and events.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { emitNative, logIn, nativeCalls, openApp } from './buyer';
import { DELIVERY, openWithCart } from './cart';
import { expect, IPHONE, test } from './fixtures';
import { answerAlert, fromMenu, sendByEnter } from './steps';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });

/** Takes a step that opens a network's page, and presses a button there; the app closes the page. */
async function visit(page: Page, step: string, choice: string): Promise<string> {
  // The popup is awaited before the click can open it, otherwise its event might pass unheard.
  const [popup] = await Promise.all([page.waitForEvent('popup'), button(page, step).click()]);
  await button(popup, choice).waitFor();
  // Read while the popup is still open, since the app closes it as soon as the choice is made.
  const address = popup.url();
  await Promise.all([
    popup.waitForEvent('close'),
    button(popup, choice).evaluate((it: HTMLElement) => void setTimeout(() => it.click())),
  ]);
  return address;
}

test('the history pages on, shows a purchase in full and repeats it', async ({ page, stand }) => {
  // Only the first look at a purchase fails. The alert then has to come without an empty sheet,
  // and the second tap opens the purchase properly.
  await stand.refuse('purchase-info', 'Сбой', { times: 1 });
  // One skipped product is enough for the message that not everything is in stock; the rest is
  // still taken to the cart.
  await stand.answer('copy-order', { patch: { skippedProducts: [{}] } });
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Мои заказы');
  const rows = page.locator('app-purchase-list').getByRole('article');
  // The ten characters in brackets are a date of the form dd.mm.yyyy, left open so that the test
  // does not depend on the day.
  await expect(rows.first()).toContainText(/№\s7741.*доставки\s+[\d.]{10} 10:00 - 11:30/);
  await button(page, 'Еще').click();
  // The first page holds ten rows and the second one more. The next request starts at offset 10,
  // and with nothing left to fetch the button disappears.
  await expect(rows).toHaveCount(11);
  await expect(button(page, 'Еще')).toBeHidden();
  expect(await stand.bodies('order-list')).toEqual([{}, { offset: 10 }]);
  await page.getByRole('radio', { name: 'Все покупки' }).click();
  await expect(rows.first()).toBeInViewport(); // not as far down as the other list was
  await page.getByRole('radio', { name: 'В приложении' }).click();

  await button(page, /7215/).click();
  await answerAlert(page, 'Сбой');
  const sheet = page.locator('app-purchase-show-modal');
  await expect(sheet).toHaveCount(0);
  await button(page, /7215/).click();
  await expect(sheet).toContainText(/№: 7215.*Казань, ул. Баумана, дом 12, кв. 48.*Доставка\s*180 ₽.*770 ₽/);
  await expect(sheet.getByRole('listitem')).toHaveCount(1);
  await sheet.getByRole('button', { name: 'Повторить' }).click();
  await answerAlert(page, 'Не все позиции есть в наличии');
  await expect(page).toHaveURL(/shop\/cart/);
  // The sheet belongs to the page that was left, so it must not remain lying over the cart.
  await expect(sheet).toHaveCount(0);
  expect(await stand.bodies('copy-order')).toEqual([{ order_id: 'order-38' }]);
});

// Both addresses need a buyer. The second value is a button that exists on the requested page, so
// seeing it proves that the login led there and not to the main page.
for (const [at, shown] of [
  ['purchase/list', /7215/],
  ['invite_friend/code', 'Поделиться кодом'],
] as const)
  test(`the address ${at} asks a guest to log in, and then goes on`, async ({ page }) => {
    await openApp(page, { at: `#/${at}` });
    await logIn(page);
    await expect(button(page, shown)).toBeVisible();
  });

test('whoever comes back to their orders by a tab sees how far they are now', async ({ page, stand }) => {
  const tabs = { purchase_history: 'Заказы', social_list: 'Соцсети' };
  const bottom_menu = Object.entries(tabs).map(([action, title]) => ({ action, title }));
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
  // Pages that were left can stay in the document with a menu of their own, so the last one is
  // taken as the one in front.
  const tab = (name: string) => page.locator('app-bottom-menu').getByRole('button', { name }).last().click();
  await tab('Заказы');
  const orders = page.locator('app-purchase-list').getByRole('article');
  await expect(orders.first()).toContainText('Готовится');
  const done = { id: 'order', status: 2, status_name: 'Вручён', date: '2025-12-26', payment_amount: 90 };
  // Set after the first list has been shown, so Вручён can only come from a second request.
  await stand.answer('order-list', { patch: { list: [done] } });
  await tab('Соцсети');
  // Waits until the other page is really there; going back too early might not count as a return.
  await expect(button(page, /^Телеграм/)).toBeVisible();
  await tab('Заказы');
  // One pattern in a list also means one row: the orders shown before must have been replaced, not
  // added to.
  await expect(orders).toContainText(['Вручён']);
});

test('going back needs no network: the page shows at once, and its news comes later', async ({
  page,
  stand,
}) => {
  const bottom_menu = [{ action: 'promocode', title: 'Промокод' }];
  await stand.answer('main-menu', { patch: { bottom_menu } });
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Мои заказы');
  const orders = page.locator('app-purchase-list').getByRole('article');
  const leaveAndComeBack = async () => {
    await page.locator('app-purchase-list').getByRole('button', { name: 'Промокод' }).click();
    await page.locator('app-promocode-page').getByRole('button', { name: 'Назад' }).click();
    // The old status is looked for only after the promo code page is gone, so what is seen is the
    // history itself.
    await expect(page.locator('app-promocode-page')).toHaveCount(0);
    // Готовится is the status from the first loading. It must be on the page before any new reply,
    // in the one case because the reply is lost, in the other because it is late.
    await expect(orders.first()).toContainText('Готовится');
  };
  await expect(orders.first()).toBeVisible();
  await stand.answer('order-list', { lose: true, times: 1 });
  await leaveAndComeBack();
  // The return has asked for news even though none came: one call from the opening and one from
  // coming back.
  await expect.poll(async () => (await stand.calls('order-list')).length).toBe(2);

  const done = { id: 'order', status: 2, status_name: 'Вручён', date: '2025-12-26', payment_amount: 90 };
  // Six seconds leave ample time to see the kept list first. The new row then has to replace it
  // without any action of the guest.
  await stand.answer('order-list', { delay: 6000, patch: { list: [done] } });
  await leaveAndComeBack();
  await expect(orders).toContainText(['Вручён']);
  // Neither the lost nor the late reply may bother the guest, who already has a list to look at.
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test('the profile lists the bonuses, and a present goes into the cart once', async ({ page, stand }) => {
  await stand.refuse('transaction-package-list', 'Сбой', { times: 1 });
  await openWithCart(page, { syrniki: 1 }, { at: '#/profile/view', place: DELIVERY });
  await button(page, /^Бонусы \d+$/).click();
  const bonuses = page.locator('app-profile-bonus');
  await bonuses.getByRole('alert').getByRole('button').click();
  // Three entries in this order: bonuses that will expire, plain income, and an expense. The last
  // pattern ends right after the number, so no note on expiry may follow a deduction.
  await expect(bonuses.getByRole('article')).toContainText([
    /\d\s*\+ 42\s*Бонусы сгорят/,
    /\+ 160/,
    /\d\s*-150\s*$/,
  ]);
  await page.keyboard.press('Escape');

  await button(page, /^4 Подарки/).click();
  await button(page, /Чизкейк/).click();
  await button(page, 'В корзину').click();
  await expect(button(page, 'Отменить')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, /Чизкейк/), 'it is in the cart').toHaveCount(0);
  await button(page, /Пончик/).click();
  await expect(button(page, 'Забрать')).toBeHidden();
  await button(page, 'В корзину').click();
  await button(page, 'Отменить').click();
  // The present was put in and taken out again, so this is its second way into the cart. Three
  // quick clicks must neither add it three times nor hit the button that cancels it.
  await button(page, 'В корзину').click({ clickCount: 3 });
  await page.locator('app-profile-present-item-modal').getByRole('button', { name: 'Корзина' }).click();
  await expect(page).toHaveURL(/shop\/cart/);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The presents cost nothing, the delivery comes with the first reply.
  await expect(button(page, 'Оформить заказ 489 ₽')).toBeVisible();
  // One more portion makes the app calculate the cart again. Only then does the request show all
  // the lines together, with the delivery from the first reply and each present once.
  await page
    .getByRole('group', { name: /Сырники/ })
    .getByRole('button', { name: 'Больше' })
    .click();
  await expect
    .poll(async () => (await stand.bodies('shop-calc-cart')).at(-1))
    .toMatchObject({
      items: [
        { id: 'syrniki', count: 2 },
        { id: 'delivery' },
        { id: 'cheesecake', count: 1 },
        { id: 'doughnut', count: 1 },
      ],
    });

  await page.goBack();
  // The number of presents is left open here, since two of them have gone into the cart since the
  // first visit.
  await button(page, /^\d Подарки/).click();
  await button(page, /эклер/i).click();
  await button(page, 'см. адреса').click();
  // The list of cafés is requested for just the two where this present can be had.
  await expect
    .poll(async () => (await stand.bodies('sale-point-list')).at(-1))
    .toMatchObject({ physical_sale_point_ids: ['pushkina', 'ershova'] });
});

test('a guest logs in, gives bonuses, enters a promo code, and sees each in the balance', async ({
  page,
  stand,
}) => {
  // Looks in two places, the main page and the profile, since either could go on showing an old
  // balance. It ends on the page where it began.
  const expectBalance = async (balance: number) => {
    await expect(button(page, String(balance))).toBeVisible();
    await button(page, 'Профиль').click();
    await expect(button(page, `Бонусы ${balance}`)).toBeVisible();
    await button(page, 'Назад').click();
  };
  await openApp(page, { at: '#/present_bonus' });
  await logIn(page);
  const phone = field(page, 'Введите имя или номер телефона');
  await phone.pressSequentially('+79000000002');
  await expect(page.getByText('после первой покупки вашего друга')).toBeVisible();
  // The last digit is corrected by hand, from 2 to 1. The lookup has to follow the edit, and the
  // leading 8 is sent as 7: 87010000001 becomes 77010000001.
  await phone.fill('87010000002');
  await phone.press('Backspace');
  await phone.press('1');
  await expect
    .poll(async () => (await stand.bodies('referral-info')).at(-1))
    .toEqual({ phone: '77010000001' });
  await phone.fill('8 (900) 000-00-01'); // pasted
  // A pasted number is cut down to its ten national digits; the 7 comes back when the request is
  // sent.
  await expect(phone).toHaveValue('9000000001');
  const give = page.locator('footer').getByRole('button', { name: 'Подарить бонусы' });
  // The letter is ignored, which leaves 1500. The balance is 1240, as 1090 remain after the gift,
  // so the button stays disabled until Backspace turns the amount into 150.
  await field(page, 'Введите количество бонусов').pressSequentially('15x00');
  await expect(give).toBeDisabled();
  await page.keyboard.press('Backspace');
  await give.click();
  await answerAlert(page, 'Подарено 150 бонусов');
  expect(await stand.bodies('present-bonus')).toEqual([{ awarded_phone: '79000000001', bonus_amount: 150 }]);
  await expectBalance(1090);

  await fromMenu(page, 'Промокод');
  await expect(field(page, 'Промокод')).toBeFocused();
  // The run of ten digits gets dashes, 123-456-7890, while the letter and the run of nine stay as
  // they are.
  await field(page, 'Промокод').fill('a 1234567890 123456789');
  await sendByEnter(button(page, 'Применить'));
  await answerAlert(page, 'Промокод не найден');
  await expect(field(page, 'Промокод')).toBeFocused();
  // The invisible word joiner at the end can come along when a code is copied. It must not be
  // sent, as the second body below shows.
  await field(page, 'Промокод').fill('ДРУГ200\u2060');
  await button(page, 'Применить').click({ clickCount: 3 });
  await answerAlert(page, 'Промокод успешно применен');
  await expect(page).toHaveURL(/#\/main/);
  expect(await stand.bodies('activate-promocode')).toEqual([
    { code: 'a 123-456-7890 123456789' },
    { code: 'ДРУГ200' },
  ]);
  // The code is worth 200 bonuses: 1090 + 200 = 1290.
  await expectBalance(1290);
});

test('a friend is found by a number as people of the country write it', async ({ page, stand }) => {
  // The mask leaves nine digits to fill in after the country code, so a complete number has
  // twelve.
  const country = { code: 'BY', name: 'Беларусь', phone_code: '375', mask: '+375 (**) ***-**-**' };
  await stand.answer('main-page', { patch: { country_code: 'BY', countries: [country] } });
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Подарить бонусы');
  // as a phone's contacts copy it: with marks that nobody sees, and dashes of their own
  const phone = field(page, 'Введите имя или номер телефона');
  await phone.fill('\u202a+375 29 123\u201145\u201167\u202c');
  await expect(button(page, 'Пригласить друга')).toBeVisible();
  // A number of another country does not fit the mask. The offer to invite goes away, and no
  // lookup is made: the list at the end has just two entries.
  await phone.fill('+7 912 345-67-89');
  await expect(button(page, 'Пригласить друга')).toHaveCount(0);
  await phone.fill('');
  // Within the country people dial 8 0 before the nine digits. Both are dropped and 375 takes
  // their place, so 8 029 123-45-68 is looked up as 375291234568.
  await phone.pressSequentially('8 029 123-45-68');
  await expect(button(page, 'Пригласить друга')).toBeVisible();
  expect(await stand.bodies('referral-info')).toEqual([{ phone: '375291234567' }, { phone: '375291234568' }]);
});

test("tasks are done over the networks' own pages", async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Заработать бонусы');
  await button(page, 'ВКонтакте').first().click();
  await visit(page, 'Войти', 'Отказать');
  // A login that was declined must not unlock the reward. It leaves no trace on the server either:
  // the token is requested once, after the second try.
  await expect(button(page, 'Получить')).toBeDisabled();
  await visit(page, 'Войти', 'Разрешить');
  // Three clicks, but the group is joined once, with the token the code was exchanged for.
  await button(page, 'Получить').click({ clickCount: 3 });
  await answerAlert(page, 'Начислено +50 бонусов');
  expect(await stand.bodies('social-vkontakte-get-token')).toEqual([{ code: 'demo-code' }]);
  expect(await stand.bodies('social-vkontakte-group-join')).toEqual([
    { social_id: 'vkontakte', token: 'demo-network-token' },
  ]);

  await button(page, 'Одноклассники').last().click();
  await expect(page.getByText('Получи +30 бонусов')).toBeVisible();
  await visit(page, 'Войти', 'Разрешить');
  await visit(page, 'Разместить', 'Поделиться');
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await answerAlert(page, 'Начислено +30 бонусов');
  expect(await stand.bodies('social-odnoklassniki-post')).toEqual([
    { post_id: 'odnoklassniki', token: 'demo-access-token' },
  ]);

  await button(page, 'Facebook').first().click();
  // For this network the server's own address is opened, and the token and the network's id have
  // to be passed in it, as a page opened this way gets no request body.
  expect(await visit(page, 'Перейти', 'Нравится')).toMatch(/group-join\?token=[\w-]+&social_id=facebook$/);
  await answerAlert(page, 'Начислено +50 бонусов');
  expect(await stand.bodies('social-facebook-group-join-approve')).toEqual([{ social_id: 'facebook' }]);

  await button(page, 'Facebook').last().click();
  // The approval takes two seconds, in which the guest goes on to the menu. The bonus is still
  // announced there, but nothing may take them back to the tasks.
  await stand.answer('social-facebook-post-approve', { delay: 2000 });
  await visit(page, 'Разместить', 'Поделиться');
  await page.locator('app-bottom-menu').last().getByRole('button', { name: 'Меню' }).click();
  await answerAlert(page, 'Начислено +30 бонусов');
  await expect(page, 'a late bonus leaves the guest where they are').toHaveURL(/shop\/category-list/);
});

test.describe('on a phone', () => {
  test.use(IPHONE);

  test('a contact who is no buyer is invited, and links and tasks open through the phone', async ({
    page,
    stand,
  }) => {
    // The placeholder stands twice in the text, so replacing just the first one would show in the
    // shared message.
    await stand.answer('app-start', { patch: { app_settings: { sms_invite_text: '{{code}} и {{code}}' } } });
    // The contacts hold the same person twice, a blank second number and an entry with nothing in
    // it. The click on Олег needs a single match, so the double has to be merged.
    const oleg = { name: { display: 'Олег' }, phones: [{ number: '8 900 555-44-33' }, { number: ' ' }] };
    const answers = { Contacts: { getContacts: { contacts: [oleg, oleg, {}] } } };
    await openApp(page, { as: DEMO_PHONE, phone: 'ios', answers });
    await fromMenu(page, 'Подарить бонусы');
    await button(page, 'Олег 89005554433').click();
    await page.locator('footer').getByRole('button', { name: 'Пригласить друга' }).click();
    expect(await stand.bodies('referral-info')).toContainEqual({ phone: '79005554433' });
    await button(page, 'Поделиться кодом').click();
    const code = await page.locator('.code').innerText();
    await expect
      .poll(() => nativeCalls(page, 'Share', 'share'))
      .toEqual([{ title: 'Приглашение', dialogTitle: 'Приглашение', text: `${code} и ${code}` }]);

    // Changing the hash moves the app to another page without a reload, so the native calls
    // recorded so far are kept.
    await page.evaluate(() => (location.hash = '/main'));
    await fromMenu(page, 'Мы в соцсетях');
    await button(page, /^Телеграм/).click();
    await expect.poll(() => nativeCalls(page, 'AppLauncher', 'openUrl')).toHaveLength(1);

    await page.evaluate(() => (location.hash = '/social/earn_bonus_list'));
    await expect(button(page, 'Facebook'), 'its group, but not its post').toHaveCount(1);
    await button(page, 'ВКонтакте').last().click();
    await button(page, 'Войти').click();
    await expect.poll(() => nativeCalls(page, 'WatchedWindow', 'open')).toHaveLength(1);
    // The window may report more than one address with a code. The first has to be exchanged, with
    // its ampersand intact, and the second ignored: one token request and one close are expected
    // below.
    for (const url of ['https://vk.example/#code=a&b', 'https://vk.example/#code=again']) {
      await emitNative(page, 'WatchedWindow', 'loadstart', { url });
    }
    await button(page, 'Разместить').click();
    await answerAlert(page, 'Начислено +30 бонусов');
    expect(await stand.bodies('social-vkontakte-get-token')).toEqual([{ code: 'a&b' }]);
    expect(await nativeCalls(page, 'WatchedWindow', 'close')).toHaveLength(1);
  });
});
