/*
 * Walks through the login in a real browser: number or e-mail, code, registration, VK ID, choice
 * of city. A stand answers for the server; tests prepare its replies with `answer` and `refuse`,
 * act on the page as a buyer would, then read the recorded requests with `calls` and `bodies`. A
 * reply has to be prepared before the step that asks for it, so most of the order inside the tests
 * matters. Helpers at the top lead to the code field, edit text at a marked caret and check that a
 * login is complete.
 */
import type { Locator, Page } from '@playwright/test';
import { askForCode, emitNative, logIn, nativeCalls, openApp, typeCode } from './buyer';
import { expect, IPHONE, test, type Stand } from './fixtures';
import { mouse } from './hand';
import { answerAlert, chooseTakeAway, expectNoSheet, fromMenu, sendByEnter } from './steps';

/**
 * Compared with the request for a code in the registration test. It has to equal the token that
 * the page gets from its captcha there.
 */
const CAPTCHA_TOKEN = 'demo-captcha-token';
/**
 * Logging in with this number leads to the registration form, while the tests that give no number
 * land in the app straight after the code. Digits with the country's 7 in front, as the server
 * receives them.
 */
const NEW_PHONE = '79123456789';

async function openLogin(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Войти' }).click();
}

/** The app, as far as the field for the code. */
async function openAtCode(page: Page, phone?: string): Promise<void> {
  await openApp(page);
  await openLogin(page);
  await askForCode(page, phone);
}

/** "<" deletes backwards, ">" forwards; "»" goes to the end, "←" one back. */
const KEYS: Record<string, string> = { '<': 'Backspace', '>': 'Delete', '»': 'End', '←': 'ArrowLeft' };

/** Puts the caret, or the selection, where the bars stand in the text, and presses keys. */
async function correct(field: Locator, text: string, keys: string): Promise<void> {
  // One bar gives a caret, two give a selection. The first bar shifts the second by one place,
  // hence `end - 1`: in "+7 (903) |555|-66-77" the bars stand at 9 and 13, and the range is 9 to
  // 12, exactly the three fives. With a single bar `end - 1` would fall before `start`, which
  // `Math.max` prevents. The text needs at least one bar.
  const [start, end] = [text.indexOf('|'), text.lastIndexOf('|')];
  const range = [start, Math.max(start, end - 1)] as const;
  await field.evaluate((input: HTMLInputElement, [from, to]) => input.setSelectionRange(from, to), range);
  // Keys go to whatever has the focus, and setting a range isn't relied on to give it: callers
  // fill the field just before. Signs that KEYS doesn't know, such as digits, are pressed as they
  // are.
  for (const key of keys) await field.page().keyboard.press(KEYS[key] ?? key);
}

/**
 * Reads the field back in the notation that `correct` takes, so that the expected text shows the
 * value and the caret in one string. Just the start of a selection is marked.
 */
const withCaret = (field: Locator) =>
  field.evaluate(({ value, selectionStart }: HTMLInputElement) =>
    [value.slice(0, selectionStart!), value.slice(selectionStart!)].join('|'),
  );

/**
 * Without `exact` the name would match as a part and in any case, so "Промокод" in the
 * registration form would be found as well.
 */
const codeField = (page: Page) => page.getByRole('textbox', { name: 'Код', exact: true });

async function expectLoggedIn(page: Page, stand: Stand): Promise<void> {
  // The request comes first because sheets that are gone prove little: they would also be gone if
  // the buyer had merely closed them. The long timeout leaves room for tests in which the answers
  // after the login are slow or refused.
  await expect.poll(() => stand.calls('unread-messages'), { timeout: 20_000 }).not.toEqual([]);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByText('Баланс')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Код', exact: true })).toBeVisible(); // also for a screen reader
}

// The longest way through: a second code, a child, a promo code, and the exact bodies of the
// requests at the end. Several taps are double on purpose, and the lists of bodies show that no
// request went out twice because of them.
test('a new buyer registers with a child and the code that was sent last', async ({ page, stand }) => {
  // Has to come before the app is opened, so that the countdown to the next code runs on the clock
  // that `fastForward` moves.
  await page.clock.install();
  await openApp(page);
  // The array lives in the page, and the handle lets the test read it later. It is made after
  // `openApp`, since loading a page would throw away both the array and the listeners.
  const steps = await page.evaluateHandle<string[]>(() => []);
  await steps.evaluate((list) => {
    for (const step of ['Will', 'Did'])
      addEventListener(`ionModal${step}Dismiss`, () => void list.push(step));
  });
  await openLogin(page);
  await askForCode(page, NEW_PHONE);
  await codeField(page).waitFor();
  // Skips the minute after which a new code may be asked for, instead of waiting for it.
  await page.clock.fastForward(60_000);
  await page.getByRole('button', { name: 'Запросить код' }).dblclick();
  // The countdown is back, so the second request has gone through and the code typed next belongs
  // to it.
  await expect(page.getByText('Запросите повторно через')).toBeVisible();
  await typeCode(page);

  // The digit and the space are there to be dropped: the registration below expects "Марат".
  await page.getByLabel('Имя').fill('Марат 2');
  await page.getByText('Мужчина').click();
  // This tap takes the consent away, as `is_agreed_receive_electronic_receipt: false` in the body
  // shows. The form can then be sent without an address.
  await page.getByText('Получать чеки на e-mail').click();
  // A zero-width space in front and a blank behind, as copied text may carry them. The server must
  // get "ДРУГ20416" without either.
  await page.getByLabel('Промокод').fill('\u200bДРУГ20416 ');
  await page.getByRole('button', { name: 'Добавить' }).click();
  const child = page.locator('app-add-children-modal');
  await child.getByLabel('Имя').fill('Аня-Мария');
  await child.getByRole('button', { name: 'Дата рождения' }).click();
  // The date is confirmed as the picker offers it, which is why the child's birthday is expected
  // to be today.
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  await child.getByText('Девочка').click();
  await child.getByRole('button', { name: 'Добавить' }).click();
  await expect(page.getByText('1. АняМария')).toBeVisible();
  await page.getByRole('button', { name: 'Далее' }).last().dblclick();
  await answerAlert(page, 'Вам начислено');
  // Three sheets are open by now. All three must start to leave before the first has left; one
  // after another would give Will, Did, Will, Did. The last six steps are compared because the
  // child's sheet and the date picker have left their own steps earlier in the list.
  const together = ['Will', 'Will', 'Will', 'Did', 'Did', 'Did'];
  await expect
    .poll(() => steps.evaluate((list) => list.slice(-6)), 'the sheets leave together')
    .toEqual(together);
  await answerAlert(page, 'Промокод успешно применен');
  await expectLoggedIn(page, stand);

  const sent = { captchaToken: CAPTCHA_TOKEN, type: 'phone', phone: NEW_PHONE };
  expect(await stand.bodies('send-login-confirmation-code')).toEqual([sent, sent]);
  // The id of the code isn't known beforehand, so it is taken from the login. The registration
  // must then carry the same one, which ties the two requests together.
  const [login] = await stand.bodies('login');
  expect(login).toEqual({ codeId: login['codeId'], code: '0000', type: 'phone', phone: NEW_PHONE });
  // The Swedish locale writes a date as year-month-day in local time, the form that the body has.
  // It is asked in the page because the page's clock and time zone decide what today is there.
  const today = await page.evaluate(() => new Date().toLocaleDateString('sv'));
  // The whole body is compared: places for children who weren't entered must be sent as null, not
  // left out, and there must be exactly one registration in spite of the double tap.
  expect(await stand.bodies('registration')).toEqual([
    {
      phone: NEW_PHONE,
      code: '0000',
      name: 'Марат',
      surname: '',
      gender: 'male',
      email: '',
      birth_date: '',
      referral_code: 'ДРУГ20416',
      is_agreed_receive_electronic_receipt: false,
      child1_birth_date: today,
      child1_name: 'АняМария',
      child1_gender: 'female',
      child2_birth_date: null,
      child2_name: null,
      child2_gender: null,
      child3_birth_date: null,
      child3_name: null,
      child3_gender: null,
      child4_birth_date: null,
      child4_name: null,
      child4_gender: null,
      city_id: null,
      is_refused_receive_messages: false,
      codeId: login['codeId'],
      type: 'phone',
    },
  ]);
});

// The sheets have an order here: bonus, question about messages, then the way to get the order.
// The dish was chosen before the login and has to survive all of it.
test('a newcomer reads of the welcome bonus before anything else comes, and the dish is in the cart', async ({
  page,
}) => {
  await openApp(page);
  await page.getByRole('button', { name: 'Печенье с шоколадом' }).click();
  await page.locator('app-checkout-bar').getByRole('button').last().click();
  await logIn(page, NEW_PHONE);
  await page.getByText('Получать чеки на e-mail').click();
  // Refusing the news here is what brings up the question with "Напомнить позже" after the
  // registration.
  await page.getByRole('checkbox', { name: 'Хочу узнавать об акциях' }).uncheck();
  await page.getByLabel('Имя').fill('Марат');
  await page.getByRole('button', { name: 'Далее' }).last().click();
  await answerAlert(page, 'Вам начислено 200 бонусов');
  await page.getByRole('button', { name: 'Условие согласия' }).click();
  // The terms open over the question, so two sheets lie there. Closing the terms must take away
  // the upper one alone.
  await expect(page.locator('ion-modal')).toHaveCount(2);
  await page.locator('app-agreement-text-modal').getByRole('button').last().click();
  await expect(page.locator('ion-modal')).toHaveCount(1); // the order waits for the answer
  await page.getByRole('button', { name: 'Напомнить позже' }).click();
  await chooseTakeAway(page);
  await expectNoSheet(page);
  await page.getByRole('navigation').getByRole('button', { name: 'Корзина' }).click();
  await expect(page.locator('app-shop-cart')).toContainText('Печенье с шоколадом');
});

/**
 * Kept under a name because the loop below compares `wish` with it: a dish is the one wish that
 * also asks how the order is to be received.
 */
const tapDish = async (page: Page) => {
  await page.getByRole('button', { name: 'Печенье с шоколадом' }).click();
  await page.locator('app-checkout-bar').getByRole('button').last().click();
};
const tapTab = (page: Page) => page.getByRole('navigation').getByRole('button', { name: 'Меню' }).click();

// Each row is something a guest taps before logging in, with a button that is found only where the
// tap was meant to lead. The login comes in between, and the wish must be carried out afterwards
// without a second tap.
for (const { wish, next } of [
  { wish: tapTab, next: 'Завтраки' },
  { wish: tapDish, next: 'Оформить заказ' },
  { wish: (page: Page) => fromMenu(page, 'Столик и мастер-классы'), next: 'Услуга' },
  { wish: (page: Page) => fromMenu(page, 'Оставить отзыв'), next: 'Отправить' },
  { wish: (page: Page) => fromMenu(page, 'Сообщения'), next: 'Написать нам' },
])
  test(`a buyer who refuses messages is asked about them after the login, and "${next}" comes then`, async ({
    page,
    stand,
  }) => {
    // Has to be set before the login, when the app learns who the buyer is and whether to ask
    // about messages.
    await stand.answer('buyer-info', { patch: { is_refused_receive_messages: true } });
    await openApp(page);
    await wish(page);
    await logIn(page);
    const later = page.getByRole('button', { name: 'Напомнить позже' });
    await later.waitFor();
    await page.waitForTimeout(1000); // the next sheet would lie over the question by now
    await later.click();
    if (wish === tapDish) await chooseTakeAway(page);
    await page.getByRole('button', { name: next }).click();
  });

test('a phone number fits the country that is chosen', async ({ page }) => {
  await openApp(page);
  await openLogin(page);
  const number = page.getByRole('textbox', { name: 'Номер телефона' });
  await number.pressSequentially('8912');
  await expect(number).toHaveValue('+7 (912) ___-__-__'); // the 8 stands for the country
  // Three presses for the three digits 9, 1, 2. The brackets, the blanks and the "+7" must vanish
  // with the last of them rather than need presses of their own.
  for (let digit = 0; digit < 3; digit++) await number.press('Backspace');
  await expect(number).toHaveValue('');

  // Eleven digits without a country, one more than fits. The first ten make +7 (912) 345-67-89 and
  // the second 9 at the end is dropped.
  await number.pressSequentially('91234567899'); // the last key tapped twice
  // The consent is given first, so that from here on the state of the button depends on the number
  // alone.
  await page.getByRole('checkbox').check();
  const next = page.getByRole('button', { name: 'Далее' });
  await expect(next).toBeEnabled();
  const russia = page.getByRole('button', { name: 'Россия, выбрать страну' });
  await russia.click();
  // Choosing the same country again must keep the number; the plus sign in the name picks the
  // entry of the list, not the button that opened it. A different country, just below, empties the
  // field.
  await page.getByRole('button', { name: 'Россия +' }).click();
  await expect(number).toHaveValue('+7 (912) 345-67-89');
  await russia.click();
  await page.getByRole('button', { name: 'Казахстан' }).click();
  await expect(number).toHaveValue('');
  await expect(next).toBeDisabled(); // though the number before would fit this country too

  await page.getByRole('button', { name: 'Казахстан, выбрать страну' }).click();
  await page.getByRole('button', { name: 'Беларусь' }).click();
  await number.pressSequentially('29');
  await expect(number).toHaveValue(/^\+375 \(29\) _/);
});

test('a phone number fits the country also where the catalogue is the main page', async ({ page, stand }) => {
  await stand.answer('app-start', { patch: { app_settings: { main_page_type: 2 } } });
  await openApp(page);
  // No tap on "Войти" before this: with this type of main page the sheet for the number comes by
  // itself.
  await page.getByRole('button', { name: 'Россия, выбрать страну' }).click();
  await page.getByRole('button', { name: 'Беларусь' }).click();
  const number = page.getByRole('textbox', { name: 'Номер телефона' });
  await number.pressSequentially('291234567');
  await expect(number).toHaveValue('+375 (29) 123-45-67');
});

test('a number is read as people of the country write it, and never becomes a stranger’s', async ({
  page,
}) => {
  await openApp(page);
  await openLogin(page);
  const number = page.getByRole('textbox', { name: 'Номер телефона' });
  // Composition events can't be made with Playwright's own keyboard, so they are sent over
  // Chromium's DevTools protocol. This ties the test to Chromium.
  const keyboard = await page.context().newCDPSession(page);
  // Five ways for the same text to reach the field, since each brings other events: single keys, a
  // composition for each sign, a whole value at once, an insertion behind "33" that is already
  // there, and a value set by script with a lone `input` event. The result must not depend on the
  // way.
  const enter = {
    typed: (text: string) => number.pressSequentially(text),
    'typed as some of Android’s keyboards do': async (text: string) => {
      await number.focus();
      for (const sign of text) {
        await keyboard.send('Input.imeSetComposition', { text: sign, selectionStart: 1, selectionEnd: 1 });
        await keyboard.send('Input.insertText', { text: sign });
      }
    },
    pasted: (text: string) => number.clear().then(() => number.fill(text)),
    'pasted behind a half one': async (text: string) => {
      // The half number must give way to the whole one behind it: "33" and then 9123456789 has to
      // end as +7 (912) 345-67-89, not as a mixture of both.
      await number.pressSequentially('33');
      await page.keyboard.insertText(text);
    },
    'filled in': (text: string) =>
      number.evaluate((field: HTMLInputElement, value) => {
        field.value = value;
        field.dispatchEvent(new Event('input', { bubbles: true }));
      }, text),
  };
  // Country, number shown, texts to enter. With Беларусь, "8 033 1234567" loses the 8 and 0 of a
  // call inside the country and becomes +375 (33) 123-45-67. Rows without a number to show hold
  // numbers from abroad: cutting 375331234567 to ten digits under Россия would give a number that
  // belongs to someone else, so it must not be accepted.
  const cases = [
    ['Россия', '+7 (912) 345-67-89', ['9123456789', '79123456789', '89123456789', '+7 912 345-67-89']],
    ['Россия', '', ['+375 33 123-45-67', '375331234567', '8 701 123 45 67', '+7 701 123 45 67']],
    ['Казахстан', '+7 (701) 123-45-67', ['7011234567', '+77011234567', '8 701 123 45 67', '77011234567']],
    ['Казахстан', '', ['+375 33 123-45-67', '80 33 123-45-67']],
    ['Беларусь', '+375 (33) 123-45-67', ['331234567', '+375 33 123-45-67', '80 33 1234567', '8 033 1234567']],
    ['Беларусь', '', ['+7 912 345-67-89', '8 701 123 45 67']],
  ] as const;
  await page.getByRole('checkbox').check();
  const next = page.getByRole('button', { name: 'Далее' });
  for (const [country, shown, texts] of cases) {
    // The name is matched in part, so the button is found whichever country is chosen at the
    // moment.
    await page.getByRole('button', { name: 'выбрать страну' }).click();
    await page.locator('app-country-code-select').getByRole('button', { name: country }).click();
    await expect(page.getByRole('button', { name: `${country}, выбрать страну` })).toBeVisible(); // and its mask is there
    for (const text of texts) {
      for (const [how, give] of Object.entries(enter)) {
        await give(text);
        const what = `${text} ${how}`;
        // Soft checks let the remaining combinations run after a failure, and the message names
        // the text and the way. For a number from abroad it only matters that the button stays
        // disabled; what the field shows is left open.
        if (shown) await expect.soft(number, what).toHaveValue(shown);
        await expect.soft(next, what).toBeEnabled({ enabled: !!shown });
        await number.clear();
      }
    }
  }
});

test('a number is corrected in its middle, and never becomes a stranger’s by that', async ({ page }) => {
  await openApp(page);
  await openLogin(page);
  await page.getByRole('checkbox').check();
  const number = page.getByRole('textbox', { name: 'Номер телефона' });
  const next = page.getByRole('button', { name: 'Далее' });
  // Text with the caret, keys, text with the caret afterwards. In the fourth row "<<" takes 3 and
  // 0 out of 903, and "16" makes it 916, with the caret still behind the 6. One digit too many is
  // kept without the mask: 4 typed into 903 555-66-77 gives +790354556677, because dropping a
  // digit at the end would silently make another number.
  const cases = {
    Россия: [
      ['+7 (903) 555-6|6-77', '<<<<<<<<<9161234568', '+7 (916) 123-45-68|'],
      ['+7 (903) 555-6|6-77', '<<<<<<<<<89161234568', '+7 (916) 123-45-68|'],
      ['|+7 (903) 555-66-77', '+79161234568', '+7 (916) 123-45-68|'],
      ['+7 (903|) 555-66-77', '<<16', '+7 (916|) 555-66-77'],
      ['+7 (903|) 555-66-77', '>0', '+7 (903) 0|55-66-77'],
      ['+7 (903) |555|-66-77', '801', '+7 (903) 801|-66-77'],
      ['+7 (903) 5|55-66-77', '4', '+790354|556677'], // a slip, or the old digit is still to go
      ['+7 (903) 5|55-66-77', '4>', '+7 (903) 54|5-66-77'],
      ['+7 (903) 555-66-7|7', '<88', '+79035556688|7'], // a key that was hit twice
      ['+7 (903) 555-66-7|7', '<<<1234', '+7 (903) 555-12-34|'],
      ['+7 (916|) 123-45-97', '<<03»←6', '+79031234596|7'], // a slip after a correction elsewhere
    ],
    Казахстан: [
      ['+7 (701|) 893-44-55', '<<<705', '+7 (705|) 893-44-55'],
      ['+7 (701|) 893-44-55', '<<<8705', '+7 (705|) 893-44-55'],
      ['|+7 (701|) 893-44-55', '7771234568', '+7 (777) 123-45-68|'],
    ],
    Беларусь: [
      ['+375 (29) 8|01-23-45', '<<<33', '+375 (33|) 012-34-5_'],
      ['+375 (29|) 801-23-45', '<<8044', '+375 (44|) 801-23-45'],
    ],
  };
  for (const [country, corrections] of Object.entries(cases)) {
    await page.getByRole('button', { name: 'выбрать страну' }).click();
    await page.locator('app-country-code-select').getByRole('button', { name: country }).click();
    await expect(page.getByRole('button', { name: `${country}, выбрать страну` })).toBeVisible();
    for (const [from, keys, to] of corrections) {
      // Puts in the text without its bars and gives the field the focus that `correct` needs. The
      // bars are then counted in this same text, so the mask must leave it as it is.
      await number.fill(from.replaceAll('|', ''));
      await correct(number, from, keys);
      expect.soft(await withCaret(number), `${from} ${keys}`).toBe(to);
      // Brackets mean that the digits fit the mask, an underscore that one is still due.
      // "+79035556688|7" has no brackets and "+375 (33|) 012-34-5_" has a gap, so neither may be
      // sent.
      const isWhole = to.includes('(') && !to.includes('_');
      await expect.soft(next, `${from} ${keys}`).toBeEnabled({ enabled: isWhole });
    }
  }
});

test('a new buyer whom the server has registered without the app hearing of it taps once more', async ({
  page,
  stand,
}) => {
  await openAtCode(page, NEW_PHONE);
  await typeCode(page);
  await page.getByText('Получать чеки на e-mail').click();
  await page.getByLabel('Имя').fill('Марат');
  const next = page.getByRole('button', { name: 'Далее' }).last();
  // The first answer is lost, so the app sees a broken connection although the buyer exists. The
  // second tap meets the stand's usual behaviour and has to end in a login, with no further alert.
  await stand.answer('registration', { lose: true, times: 1 });
  await next.click();
  await answerAlert(page, 'Проверьте стабильность подключения к интернету');
  await next.click();
  await expectLoggedIn(page, stand);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('the form of a new buyer is left only on purpose, and comes back with the same code', async ({
  page,
  stand,
}) => {
  await openAtCode(page, NEW_PHONE);
  await typeCode(page);
  const name = page.getByLabel('Имя');
  await name.fill('Марат');
  // A tap beside the form must not close it, or the typed name would be lost. The half second
  // after it gives a sheet that was wrongly closing the time to go.
  await mouse.close(page.locator('ion-modal').last()); // to be rid of the keyboard
  await page.waitForTimeout(500);
  await expect(name).toHaveValue('Марат');

  await page.getByRole('button', { name: 'Закрыть' }).last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The login goes straight to the code, with no number asked for. The single request counted at
  // the end shows that the first code still serves.
  await openLogin(page);
  await typeCode(page);
  await name.waitFor();
  expect(await stand.calls('send-login-confirmation-code')).toHaveLength(1);
});

test('Enter in the form of a new buyer moves on, and registers nobody', async ({ page, stand }) => {
  await openAtCode(page, NEW_PHONE);
  await typeCode(page);
  await page.getByText('Получать чеки на e-mail').click();
  await page.getByLabel('Имя').fill('Марат');
  // Enter acts as "next field" here: from the name to the surname, then to the date of birth. In
  // the promo code, further down, it must not send the form either.
  await page.getByLabel('Имя').press('Enter');
  await expect(page.getByLabel('Фамилия')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Дата рождения' })).toBeFocused();
  await page.getByLabel('Промокод').press('Enter');
  await page.getByLabel('Фамилия').fill('Галиев');
  await page.getByRole('button', { name: 'Далее' }).last().click();
  // The list must hold exactly one registration, and with the surname. One set off by an earlier
  // Enter would have gone out before the surname was filled in.
  await expect.poll(() => stand.bodies('registration')).toMatchObject([{ surname: 'Галиев' }]);
});

test('a buyer logs in by e-mail, which comes first where it is offered', async ({ page, stand }) => {
  await stand.answer('get-login-settings', {
    patch: { login_email_enabled: true, smart_captcha_enabled: false },
  });
  await openApp(page);
  await openLogin(page);
  // The address can be filled in at once, with no switch from the phone number: that is how the
  // test sees that e-mail comes first.
  await page.getByRole('textbox', { name: 'E-mail' }).fill('arina@example.com');
  await page.getByRole('checkbox').check();
  await sendByEnter(page.getByRole('button', { name: 'Далее' }));
  await typeCode(page);
  await expectLoggedIn(page, stand);

  const address = { type: 'email', email: 'arina@example.com' };
  expect(await stand.bodies('send-login-confirmation-code')).toEqual([{ captchaToken: '', ...address }]);
  const [login] = await stand.bodies('login');
  expect(login).toEqual({ codeId: login['codeId'], code: '0000', ...address });
});

test('the code by e-mail can still be typed after one by SMS', async ({ page, stand }) => {
  await stand.answer('get-login-settings', {
    patch: { login_email_enabled: true, smart_captcha_enabled: false },
  });
  const next = page.getByRole('button', { name: 'Далее' });
  // Switches from the code back to the sheet for the other way. The count makes sure that the
  // code's sheet has gone before the test goes on, so that later locators don't meet two sheets.
  const change = async (way: string) => {
    await page
      .getByRole('button', { name: `Войти по ${way}` })
      .last()
      .click();
    await expect(page.locator('ion-modal')).toHaveCount(1);
  };
  await openApp(page);
  await openLogin(page);
  await page.getByRole('textbox', { name: 'E-mail' }).fill('arina@example.com');
  await page.getByRole('checkbox').check();
  await next.click();
  await codeField(page).waitFor();
  await change('номеру телефона');
  await askForCode(page);
  await codeField(page).waitFor();
  await change('e-mail');

  // From now on the server won't send a second letter. The first one is still good, so after the
  // alert the app must offer the code field again, and the login must go out with the e-mail, not
  // with the phone number used in between.
  await stand.refuse('send-login-confirmation-code', 'Письмо уже отправлено');
  await next.click();
  await answerAlert(page, 'Письмо уже отправлено');
  await typeCode(page);
  await expectLoggedIn(page, stand);
  expect(await stand.bodies('login')).toMatchObject([{ type: 'email', email: 'arina@example.com' }]);
});

test.describe('with VK ID', () => {
  /** VK's button leaves the page; VK then sends the browser back to the address that the button was given. */
  const VK_SDK = `{
    let config;
    window.VKIDSDK = {
      Config: { init: (given) => (config = given) },
      ConfigAuthMode: {}, Scheme: {}, Languages: {}, WidgetEvents: {},
      OneTap: class {
        render({ container }) {
          const button = container.appendChild(document.createElement('button'));
          button.textContent = 'VK ID';
          const address = new URL(config.redirectUrl);
          const result = { type: 'code_v2', code: 'vk-code', state: config.state, device_id: 'vk-device' };
          for (const [name, value] of Object.entries(result)) address.searchParams.set(name, value);
          button.onclick = () => (location.href = address);
          return { on: () => undefined };
        }
      },
    };
  }`;

  // Everything is prepared before the app opens: the setting that offers VK ID, the id of the
  // application, and a small replacement for VK's script. The tap then makes the browser leave the
  // page and return with the code in the address, so a test here starts just after the return.
  test.beforeEach(async ({ page, stand }) => {
    await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
    await stand.surround({ globals: { VK_ID_CLIENT_ID: '5' } });
    await page.route('**/vk-id/index.js', (route) =>
      route.fulfill({ contentType: 'text/javascript', body: VK_SDK }),
    );
    await openApp(page);
    await openLogin(page);
    await page.getByRole('button', { name: 'VK ID' }).click();
  });

  test('a buyer comes back from VK logged in', async ({ page, stand }) => {
    await expectLoggedIn(page, stand);
    // What the replacement put into the address must reach the server, including the state it was
    // given at the start. The address of the stand itself is where VK was told to return to.
    expect(await stand.bodies('auth-social')).toEqual([
      {
        code: 'vk-code',
        type: 'code_v2',
        state: expect.stringMatching(/^state-/),
        deviceId: 'vk-device',
        redirectURI: stand.origin,
      },
    ]);
  });
});

test('a page offers no login with VK ID whose button cannot be drawn', async ({ page, stand }) => {
  await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
  const offer = page.locator('app-login-mode-vk');
  await openApp(page); // the page does not name the application at VK
  await openLogin(page);
  // Checked before the emptiness, so that the place for the button is known to be there and simply
  // has nothing in it.
  await expect(offer).toBeAttached();
  await expect(offer).toBeEmpty();

  await stand.surround({ globals: { VK_ID_CLIENT_ID: '5' } });
  let lose = () => undefined as void;
  // Holds the request for the script until `lose` is called. In between the placeholder must be
  // seen, and after the abort it must go, too, rather than stay for ever. The promise's function
  // runs at once, so `lose` is the real one before the page asks for anything.
  const lost = new Promise<void>((resolve) => (lose = resolve));
  await page.route('**/vk-id/index.js*', (route) => lost.then(() => route.abort()));
  await page.reload();
  await openLogin(page);
  await expect(offer.locator('app-skeleton-input')).toBeVisible();
  lose();
  await expect(offer).toBeEmpty();
});

test('a buyer who comes back from VK may go on to another page meanwhile', async ({ page, stand }) => {
  await stand.answer('get-login-settings', { patch: { login_vk_enabled: true }, delay: 3000 });
  await openApp(page, { at: '#/?type=code_v2&code=vk-code&state=s&device_id=vk-device' });
  // The settings have been asked for but take 3 seconds, so the change of page falls in between.
  // The code from the address must still be sent, and once only.
  await expect.poll(() => stand.calls('get-login-settings')).toHaveLength(1);
  await page.evaluate(() => (location.hash = '#/sale_point/list'));
  await expect.poll(() => stand.calls('auth-social')).toHaveLength(1);
});

test('a login that VK has refused is not tried again by a reload, and leaves the guest at the table', async ({
  page,
  stand,
}) => {
  // Runs before the app's own scripts, so the app starts as if the guest were already sitting at
  // table 7.
  await page.addInitScript(() => localStorage.setItem('OrderState', '{"deskNumber":"7"}'));
  await stand.answer('get-table-status', { reply: { success: true, found: true, open: true } });
  await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
  await stand.refuse('auth-social', 'Нет');
  await openApp(page, { at: '?type=code_v2&code=vk-code&state=s&device_id=vk-device' });
  await answerAlert(page, 'Не удалось авторизоваться');
  await page.getByRole('textbox', { name: 'Номер телефона' }).waitFor();
  // With the code gone from the address a reload has nothing to send again. The number's field
  // above shows that the guest can go on by phone.
  expect(page.url()).not.toContain('vk-code');
  expect(await page.evaluate(() => localStorage.getItem('OrderState'))).toContain('"deskNumber":"7"');
});

test.describe('in a brand with several cities', () => {
  const city = (page: Page) => page.getByRole('radio', { name: 'Самара' });
  const number = (page: Page) => page.getByRole('textbox', { name: 'Номер телефона' });

  async function chooseCity(page: Page): Promise<void> {
    await city(page).click();
    await page.getByRole('button', { name: 'Выбрать', exact: true }).click();
  }

  const cities = { kazan: 'Казань', samara: 'Самара' };
  // Makes the app ask for a city. The tests below add a `get-state` without one, since a guest
  // whose city is known wouldn't need the question.
  const severalCities = { shop_settings: { is_multi_cities_enabled: true, cities } };

  test.beforeEach(({ stand }) => stand.answer('app-start', { patch: severalCities }));

  // The same result is expected whether the server says at once or 4 seconds late that no city is
  // chosen: the city first, alone on the screen, and the login after it.
  for (const delay of [0, 4000]) {
    test(`a newcomer at a table chooses the city, then logs in, when the server tells ${delay} ms late that there is none`, async ({
      page,
      stand,
    }) => {
      await stand.answer('get-state', { reply: { success: true, city_id: null }, delay });
      await openApp(page, { at: '?qr-url-desk=table-7' });
      await city(page).waitFor();
      await page.waitForTimeout(3000); // the first screen has come to rest
      await expect(page.locator('ion-modal')).toHaveCount(1);
      await chooseCity(page);
      await logIn(page);
      await expect(page.getByRole('heading', { name: 'Столик 7' })).toBeVisible();
      await expect(page.locator('ion-modal')).toHaveCount(0);
    });
  }

  for (const { title, at, main_page_type } of [
    { title: 'the menu is the main page', main_page_type: 2 },
    { title: 'a link leads to a page for buyers', at: '#/profile/view' },
  ]) {
    test(`a newcomer chooses the city before the login that comes by itself, because ${title}`, async ({
      page,
      stand,
    }) => {
      // Prepared after the answer from `beforeEach` and for the same endpoint, so it names the
      // cities again beside the type of the main page.
      if (main_page_type)
        await stand.answer('app-start', { patch: { app_settings: { main_page_type }, ...severalCities } });
      await stand.answer('get-state', { reply: { success: true, city_id: null } });
      await openApp(page, { at });
      await city(page).waitFor();
      await page.waitForTimeout(3000);
      // Both sheets want to open at the start. One sheet after three quiet seconds means that the
      // login waits for the city instead of lying over or under it.
      await expect(page.locator('ion-modal')).toHaveCount(1);
      await chooseCity(page);
      await logIn(page);
      await expect(page.locator('ion-modal')).toHaveCount(0);
    });
  }

  test('the question for it waits for the login that the guest has begun', async ({ page, stand }) => {
    await stand.answer('get-state', { reply: { success: true, city_id: null }, delay: 4000 });
    await openApp(page);
    await openLogin(page);
    await number(page).fill('912');
    // Longer than the 4 seconds of the delayed answer, so the app already knows that the city is
    // missing. It must hold the question back until the guest closes the login, and then ask.
    await page.waitForTimeout(6000);
    await expect(page.locator('ion-modal')).toHaveCount(1);
    await mouse.close(page.locator('ion-modal'));
    await chooseCity(page);
    await expect(page.locator('ion-modal')).toHaveCount(0);
  });
});

test('the consent without which no code is sent has words, also where the café has written none', async ({
  page,
  stand,
}) => {
  await stand.answer('app-start', { patch: { app_settings: { form_personal_data_title: null } } });
  // The code can't be asked for without the consent, so arriving at its field shows that the box
  // could be found and ticked although its title is null.
  await openAtCode(page);
  await expect(codeField(page)).toBeVisible();
});

test('after a wrong code the buyer types the right one', async ({ page, stand }) => {
  await openAtCode(page);
  await codeField(page).fill('9234');
  // The field spaces the digits out, so 9234 reads "9 2 3 4". Deleting the 9 and typing 1 must
  // leave the caret behind the 1 and not throw it to the end.
  await correct(codeField(page), '9| 2 3 4', '<1');
  expect(await withCaret(codeField(page))).toBe('1| 2 3 4');
  await page.getByRole('button', { name: 'Войти', exact: true }).click();
  await answerAlert(page, 'Неверный код');
  // The wrong code has to be cleared away, so that the next one can be typed without deleting
  // anything.
  await expect(codeField(page)).toHaveValue('');
  await typeCode(page);
  await expectLoggedIn(page, stand);
});

test('the sheet that was closed takes the code that was sent, also after a new start', async ({
  page,
  stand,
}) => {
  await openAtCode(page);
  await codeField(page).waitFor();
  await mouse.close(page.locator('ion-modal').last());
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // The reload drops whatever the page held in memory, so the knowledge that a code was sent has
  // to outlive it. Otherwise the buyer would have to ask for a second one, which the count at the
  // end rules out.
  await page.reload();
  await openLogin(page);
  await typeCode(page);
  await expectLoggedIn(page, stand);
  expect(await stand.calls('send-login-confirmation-code')).toHaveLength(1);
});

test('whoever closes the sheet before the server has answered comes back to the code', async ({
  page,
  stand,
}) => {
  const sheets = page.locator('ion-modal');
  const leave = async () => {
    await mouse.close(sheets.last());
    await expect(sheets).toHaveCount(0);
  };
  const send = 'send-login-confirmation-code';
  // Five seconds in which the sheet can be closed and opened again. The request is awaited before
  // leaving, since closing earlier might mean that nothing was sent.
  await stand.answer(send, { delay: 5000, times: 1 });
  await openAtCode(page);
  await expect.poll(() => stand.calls(send)).toHaveLength(1);
  await leave();
  await openLogin(page);
  // The reopened login shows that it is still waiting for the first answer, then moves on to the
  // code by itself. The number's sheet lies under it, hence two; closing the upper one must take
  // both away.
  await expect(page.getByRole('progressbar', { name: 'Загрузка' })).toBeVisible();
  await codeField(page).waitFor();
  await expect(sheets).toHaveCount(2);
  await mouse.close(sheets.last());
  await expect(sheets).toHaveCount(0);
});

test('a buyer who loses the network goes on where they were', async ({ context, page, stand }) => {
  await openAtCode(page);
  // Breaks the first login and lets the next through: the code stays usable after a request that
  // never arrived.
  await page.route('**/api/login', (route) => route.abort(), { times: 1 });
  await typeCode(page);
  await answerAlert(page, 'Проверьте стабильность подключения к интернету');

  await context.setOffline(true);
  await page.waitForTimeout(7000); // a tunnel, longer than a line that only blinks
  await expect(codeField(page)).toBeVisible();
  await context.setOffline(false);
  await typeCode(page);
  await expectLoggedIn(page, stand);
});

test('a login that the server took stands, whatever is late or fails after it', async ({ page, stand }) => {
  await openAtCode(page);
  // Prepared after the code was asked for, so the app has started normally and the refusals meet
  // the requests that follow the login. None of them may undo the login or raise an alert.
  for (const endpoint of [
    'buyer-info',
    'main-menu',
    'order-code-generate',
    'acquiring-client-buyer-card-list',
  ])
    await stand.refuse(endpoint, 'Позже');
  await stand.answer('unread-messages', { delay: 20_000 }); // the sheet doesn't wait that long
  await typeCode(page);
  await expectLoggedIn(page, stand);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test.describe('on an iPhone', () => {
  test.use(IPHONE);
  // Used on both sides: the app is told this height in `keyboardWillShow`, and the check below
  // subtracts it from the screen. No keyboard is drawn, so the app has nothing but the event to go
  // by.
  const KEYBOARD_HEIGHT = 336;

  test('the app of VK logs a buyer in, or back to the login sheet', async ({ page, stand }) => {
    await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
    await stand.surround({ globals: { VK_ID_CLIENT_ID: '5', VK_ID_CLIENT_SECRET: 'public' } });
    // Refuses one attempt, so the first tap ends in the alert and the second logs in, both with
    // the same data from VK's app.
    await stand.refuse('auth-social', 'Нет', { times: 1 });
    const data = {
      code: 'vk-code',
      state: 's',
      deviceId: 'vk-device',
      redirectURI: 'vk5://vk.com/blank.html',
    };
    await openApp(page, { phone: 'ios', answers: { VkID: { auth: { success: true, data } } } });
    await openLogin(page);
    await page.getByRole('button', { name: 'Войти с VK ID' }).click();
    await answerAlert(page, 'Не удалось авторизоваться');
    await page.getByRole('button', { name: 'Войти с VK ID' }).click();
    await expectLoggedIn(page, stand);
    const { deviceId, ...rest } = data;
    // The last of the two requests, the one that was accepted. What VK's app gave is passed on
    // unchanged, with the type added.
    expect((await stand.bodies('auth-social')).at(-1)).toEqual({ ...rest, type: 'code_v2', deviceId });
  });

  test('a login with VK ID that cannot begin says so', async ({ page, stand }) => {
    await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
    await stand.surround({ globals: { VK_ID_CLIENT_ID: '5' } }); // a phone needs the secret, too
    await openApp(page, { phone: 'ios' });
    await openLogin(page);
    await page.getByRole('button', { name: 'Войти с VK ID' }).dblclick();
    await answerAlert(page, 'Не удалось авторизоваться');
  });

  test('a guest whom the app of VK sends back without a word tries it again, or logs in by phone whatever VK says later', async ({
    page,
    stand,
  }) => {
    await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
    await stand.surround({ globals: { VK_ID_CLIENT_ID: '5', VK_ID_CLIENT_SECRET: 'public' } });
    await openApp(page, { phone: 'ios', answers: { VkID: { auth: null } } });
    // Collects, inside the page, a function for each attempt that makes it fail. The test can so
    // decide when VK's app answers, which a ready answer handed over at the start couldn't do.
    const late = await page.evaluateHandle<(() => void)[]>(() => []);
    await late.evaluate((failures) => {
      const { answers } = (window as unknown as { fakeNative: { answers: Record<string, object> } })
        .fakeNative;
      // Every call stays open until its function in `failures` is called.
      answers['VkID'] = {
        auth: () => new Promise((_, fail) => failures.push(() => fail(new Error('Late')))),
      };
    });
    await openLogin(page);
    const withVk = page.getByRole('button', { name: 'Войти с VK ID' });
    await withVk.dblclick();
    await page.waitForTimeout(1000);
    await withVk.click(); // VK's app is slow to come
    // Three taps, one call: while an attempt is open, further taps must not start another.
    expect(await nativeCalls(page, 'VkID', 'auth')).toHaveLength(1);
    // Once the page's visibility has changed, the guest may have come back without an answer, so
    // the next tap must be allowed to start a second attempt although the first is still open.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))); // it covers ours, or has gone
    await withVk.click();
    await expect.poll(() => nativeCalls(page, 'VkID', 'auth')).toHaveLength(2);

    await askForCode(page);
    // `pop` takes the second attempt out and fails it, leaving the first for the loop below. That
    // one fails when the code field is there, and a link from VK follows. None of the three may
    // raise an alert or close the sheets of the login by phone.
    await late.evaluate((failures) => failures.pop()!()); // while the captcha looks at the guest
    await codeField(page).waitFor();
    await late.evaluate((failures) => failures.forEach((fail) => fail()));
    const url = 'vk5://vk.com/blank.html?code=c&state=s&type=code_v2&device_id=d';
    await emitNative(page, 'App', 'appUrlOpen', { url });
    await page.waitForTimeout(1000); // the app looks at such a link half a second later
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    await expect(page.locator('ion-modal')).toHaveCount(2); // the number stands under the code
    await typeCode(page);
    await expectLoggedIn(page, stand);
  });

  test('the field in use and the button stay above the keyboard', async ({ page }) => {
    await openApp(page, { phone: 'ios' });
    // An event sent before the app listens would be lost, and the checks would then measure a
    // layout that knows of no keyboard.
    await expect
      .poll(() => nativeCalls(page, 'Keyboard', 'addListener'))
      .toContainEqual({ eventName: 'keyboardWillShow' });
    // A sheet takes the focus when it has slid in: only then can a field keep it.
    await page.evaluate(() =>
      addEventListener('ionModalDidPresent', ({ target }) =>
        (target as Element).toggleAttribute('data-stands'),
      ),
    );
    // Matches a sheet that has finished sliding in, by the mark that the listener above sets.
    const standing = page.locator('ion-modal[data-stands]');
    await openLogin(page);
    await standing.getByRole('textbox', { name: 'Номер телефона' }).waitFor();
    await emitNative(page, 'Keyboard', 'keyboardWillShow', { keyboardHeight: KEYBOARD_HEIGHT });
    await expectAboveKeyboard('Номер телефона', 'Далее');
    await askForCode(page, NEW_PHONE);
    // No new event for this sheet: the keyboard is still up from the number, and the code's sheet
    // has to make room for it from the start.
    await expectAboveKeyboard('Код', 'Войти');
    await typeCode(page);
    await standing.getByLabel('Имя').waitFor();
    await emitNative(page, 'Keyboard', 'keyboardWillHide');
    // A field far down the form, focused while the keyboard is away. The app has to bring it into
    // view when the keyboard comes.
    await page.getByLabel('Промокод').focus();
    await emitNative(page, 'Keyboard', 'keyboardWillShow', { keyboardHeight: KEYBOARD_HEIGHT });
    await expectAboveKeyboard('Промокод', 'Далее');

    async function expectAboveKeyboard(field: string, button: string): Promise<void> {
      const elements = [
        page.getByRole('textbox', { name: field, exact: true }),
        page.getByRole('button', { name: button, exact: true }).last(),
      ];
      for (const element of elements) {
        await expect
          .poll(async () => {
            // Null while the element isn't visible, which simply counts as not yet. The lower edge
            // may lie at 844 - 336 = 508 at most, and the top must be on the screen. It is polled
            // because the sheet needs time to move.
            const box = await element.boundingBox();
            return box && box.y > 0 && box.y + box.height <= 844 - KEYBOARD_HEIGHT;
          })
          .toBe(true);
      }
    }
  });
});

test('a link to a page for buyers leads there after the login', async ({ page }) => {
  await openApp(page, { at: '#/promocode' });
  await logIn(page);
  await expect(page.getByRole('textbox', { name: 'Промокод' })).toBeVisible();
  // The link was opened directly, with no page of the app before it, so going back has to lead to
  // the main page.
  await page.getByRole('button', { name: 'Назад' }).last().click();
  await expect(page).toHaveURL(/#\/main$/);
});
