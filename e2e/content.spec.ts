/*
 * Takes guests through articles, menus, ratings, bookings and consent to messages, with the
 * server's answers scripted by the stand. A test usually changes or refuses an answer first, acts
 * through the visible labels, and then compares the screen with the request bodies that were
 * recorded. Counting those bodies shows whether repeated taps, retries or lost answers have sent
 * something twice. Promises for requests and file choosers are created before the tap that causes
 * them, because an event that has already passed is not reported.
 */
import type { Page } from '@playwright/test';
import { content } from '../platform/brand/content';
import { DEMO_PHONE } from '../platform/guests';
import { celvaroBonusContent } from '../src/deployment/brand-categories';
import { logIn, nativeCalls, openApp } from './buyer';
import { ANDROID, expect, test } from './fixtures';
import { answerAlert, expectNoSheet, fromMenu, typeWhileSending } from './steps';
import { startTranslator } from './translator';

// Pages that heed this setting do not animate, so positions can be measured and sheets counted
// without waiting for a movement to end.
test.use({ contextOptions: { reducedMotion: 'reduce' } });

/**
 * Earlier pages and sheets can stay in the document under the newest one, so the last match is
 * taken. A plain string also matches part of a longer label; where that matters the tests pass an
 * anchored pattern such as /^Забронировать$/.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();

/** Before the screen has had time to answer the first. */
const tapFiveTimes = (page: Page, name: string | RegExp) =>
  button(page, name).evaluate((element: HTMLElement) => {
    // The clicks run in one go, with no drawing and no promise callbacks between them. A button
    // that is disabled at the next drawing still gets all five, so the app has to remember the
    // first tap at once.
    for (let tap = 0; tap < 5; tap++) element.click();
  });

test('a page shows hostile markup without running it, and keeps its CSS to itself', async ({
  page,
  stand,
}) => {
  // An error handler, a script, a script in a frame, a javascript: link and CSS that closes its
  // own style element would each set the title to "broken", so one look at the title covers them.
  const item = {
    title: '<i>О нас</i>',
    images: null,
    text: `<p class="loud">Печём <img src="/nothing" onerror="document.title = 'broken'">хлеб</p>
      <script>document.title = 'broken'</script><iframe srcdoc="<script>top.document.title = 'broken'</script>"></iframe>
      <a href="javascript:document.title = 'broken'">ссылка</a> <b class="close-window">уйти</b>`,
    custom_css: `.element { background: rgb(0, 0, 40) } .element .loud { color: rgb(200, 0, 0) } </style><script>document.title = 'broken'</script>`,
  };
  // The missing article is opened before the answer is patched, so its refusal comes from the
  // stand as it is.
  await openApp(page, { at: '#/content/show/gone' });
  await answerAlert(page, 'Страница не найдена');
  await stand.answer('content-item', { patch: { item } });
  await fromMenu(page, 'О нас');
  await expect(page.getByRole('heading', { level: 1, name: '<i>О нас</i>' })).toBeVisible();
  // The colour shows that the article's own CSS still works within it, and the joined words that
  // nothing visible is left between them.
  await expect(page.getByText('Печём хлеб')).toHaveCSS('color', 'rgb(200, 0, 0)');
  const frame = page.locator('app-content-show > app-page'); // on the way back only this moves, and so must the ground
  await expect(frame).toHaveCSS('background-color', 'rgb(0, 0, 40)');
  await expect(page.locator('app-content-text img')).toBeHidden(); // it is nowhere
  // The link keeps its words but loses its href, so the tap on it that follows must lead nowhere.
  // The close-window class is still obeyed and leads to the main page.
  await expect(page.locator('app-content-text :is(script, iframe, [onerror], [href])')).toHaveCount(0);
  await page.getByText('ссылка').click();
  await page.getByText('уйти').click();
  await expect(page).toHaveURL(/#\/main$/);
  // Read after the taps, so that a script which needs one would have run by now.
  expect(await page.title()).not.toBe('broken');
});

// The same text goes into the article and into a block of the main page; only the address that is
// opened differs.
for (const place of ['an article', 'the main page'])
  test(`what an office program has measured for a large screen fits into ${place}`, async ({
    page,
    stand,
  }) => {
    // The patch replaces the whole text, so the stand's own article is fetched first and the two
    // pictures are added to it.
    const reply = await page.request.post('/api/content-item', { data: { id: 'pasted' } });
    const { item } = await reply.json();
    const text = `${item.text}<p><img src="/nowhere.png" width="900" height="900"></p>
      <img id="banner" src="${stand.origin}/pictures/table-window.svg" style="width: 100%; height: 120px; object-fit: cover">`;
    await stand.answer('content-item', { patch: { item: { text } } });
    await stand.answer('main-page', { patch: { blocks: [{ type: 'text', text_content: { text } }] } });
    await openApp(page, { at: place === 'an article' ? '#/content/show/pasted' : '' });

    const media = page.locator('.long-text :is(img, iframe, video):visible');
    // This also waits for the media to be there, because all() takes what it finds at that moment.
    await expect(media).toHaveCount(5); // without the lost picture
    for (const one of await media.all()) {
      await one.scrollIntoViewIfNeeded();
      // The right edge is tested and not just the width: a picture 380 px wide that begins at 20
      // would end at 400 and fail.
      const { x, width } = (await one.boundingBox())!;
      expect(x + width).toBeLessThanOrEqual(390);
    }
    // The pictures with a description are square, so equal sides show that shrinking the width has
    // shrunk the height too. The banner and the lost picture have no alt and are left out.
    for (const picture of await page.locator('.long-text img[alt]:not([alt=""])').all()) {
      const { width, height } = (await picture.boundingBox())!;
      expect(height).toBeCloseTo(width);
    }
    await expect(page.locator('#banner')).toHaveCSS('height', '120px'); // it is meant to be cut
    const price = page.getByRole('cell', { name: '7 500 ₽' });
    // The wheel turns whatever lies under the pointer, so the pointer is put on the table first.
    // The far column must then come fully into view.
    await page.getByRole('cell', { name: '2 500 ₽' }).hover();
    await page.mouse.wheel(900, 0);
    await expect(price).toBeInViewport({ ratio: 1 });
  });

test("an article's script asks for a login, and its button leads on once it has run", async ({
  page,
  stand,
}) => {
  await stand.refuse('mobile-trigger', 'Сбой', { times: 1 });
  await openApp(page);
  await fromMenu(page, 'Журнал');
  await button(page, /Угощение для читателей/).click();
  await button(page, 'Забрать бонусы').click();
  // The guest taps once, and the script runs by itself after the login; that is the request which
  // gets the refusal.
  await logIn(page);
  await answerAlert(page, 'Произошла ошибка, попробуйте позже');
  // Five taps may add one request to the refused one, which makes the two bodies expected below.
  await tapFiveTimes(page, 'Забрать бонусы');
  await expect(page).toHaveURL(/#\/main$/);
  await expect(page.getByText('1290')).toBeVisible();
  expect(await stand.bodies('mobile-trigger')).toEqual([{ scriptId: 'treat' }, { scriptId: 'treat' }]);
});

test("a brand's menu leads to its sub-menu, whose items open without pictures, once from the server, and lead to a gift", async ({
  page,
  stand,
}) => {
  await openApp(page, { at: `?brand=celvaro#/content/list/${celvaroBonusContent.idMenu}` });
  await button(page, 'Завтраки').click();
  await expect(page).toHaveURL(new RegExp(celvaroBonusContent.idSubMenu.bar.to));
  const sheet = page.locator('app-content-show-modal');
  // The second opening has to do without the server, so both rounds together leave a single call.
  for (let opening = 0; opening < 2; opening++) {
    await button(page, /^Сырники/).click();
    await expect(sheet.getByRole('heading', { name: 'Сырники' })).toBeInViewport();
    await expect(sheet.locator('img')).toHaveCount(0);
    await sheet.getByRole('button', { name: 'Закрыть' }).press('Enter');
    await expect(sheet).toHaveCount(0);
  }
  expect(await stand.calls('content-item')).toHaveLength(1);

  const text = '<b class="take-gift-celvaro">Подарок</b>';
  const gift = { id: 'gift', button_text: 'Забрать', button_action: 'home' };
  // Limited to one answer, so that the gift's own request gets the next one. Another item is
  // opened here, because one that was already shown would not be asked for again.
  await stand.answer('content-item', { patch: { item: { text } }, times: 1 });
  await page.locator('app-content-grid').getByRole('button').last().click();
  await expect(sheet).toContainText('Подарок');
  // Set only after the sheet shows the first text, or the item might have received the gift's
  // answer.
  await stand.answer('content-item', { reply: { success: true, item: gift } });
  await sheet.getByText('Подарок').click();
  await button(page, 'Забрать').click();
  await expect(page).toHaveURL(/#\/main$/);
  await expect(sheet).toHaveCount(0);
});

for (const isTranslated of [false, true])
  test(`a link in a sheet's text leads to a page that nothing covers${isTranslated ? ', also in a translated page' : ''}`, async ({
    page,
    stand,
  }) => {
    if (isTranslated) await startTranslator(page);
    const text = '<font color="red"><b class="invite-friend">Друзьям</b></font>';
    await stand.answer('content-item', { patch: { item: { text } } });
    await openApp(page, { as: DEMO_PHONE, at: '?brand=rellisk#/content/list/journal' });
    await button(page, /Наше первое кафе/).click();
    await page.locator('.invite-friend', { hasText: 'Друзьям' }).click();
    await expect(page).toHaveURL(/invite_friend/);
    // The new address alone would not do: the page could have changed while the sheet still lay
    // over it.
    await expectNoSheet(page);
  });

test('a visit is rated with five photos, and shows among the ratings', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Оставить отзыв');
  // The café is filled in without a choice, and this waits for it before anything is sent.
  await expect(page.locator('#feedback-choose-sale-point')).toHaveText('Сдобрина на Баумана');
  await page.getByRole('radio', { name: '3 из 5' }).click();
  await page.getByRole('textbox', { name: 'Ваш отзыв' }).fill('Кофе остыл');

  const photo = 'platform/brand/pictures/logo.svg';
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'прикрепить файл').click();
  await (
    await chooser
  ).setFiles({ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('no picture') });
  // The text file does reach the upload. Waiting for that call keeps the next check from passing
  // simply because nothing has happened yet.
  await expect.poll(() => stand.calls('upload-image')).toHaveLength(1);
  await expect(page.locator('.file-section')).toHaveCount(0);
  // The files go straight into the input; the button is kept for the sixth attempt, which must
  // bring the alert and not a chooser.
  for (let count = 0; count < 5; count++) await page.locator('#feedbackFileInput').setInputFiles(photo);
  await button(page, 'прикрепить файл').click();
  await answerAlert(page, 'Максимально возможное количество файлов - 5');

  await button(page, 'Отправить').click();
  await answerAlert(page, 'Ваш отзыв принят.');
  const images = Array.from({ length: 5 }, () => expect.stringMatching(/^photo-/));
  // Equality allows exactly one request. The rejected text file must not be among the images, and
  // a visit to a café carries no purchase.
  expect(await stand.bodies('send-brand-rating-with-image')).toEqual([
    {
      type: 'restaurant',
      sale_point_id: 'baumana',
      purchase_id: null,
      rating: 3,
      message: 'Кофе остыл',
      images,
    },
  ]);
  await fromMenu(page, 'Мои отзывы');
  await expect(page.getByRole('article').first()).toContainText(/Сдобрина на Баумана\s*3\s*Кофе остыл/);
});

test('a rating sent at once names the café of the last visit, and has the whole text', async ({
  page,
  stand,
}) => {
  // The text is written and sent while the list of purchases is still two seconds away, so sending
  // has to wait for the café or the rating would go without it.
  await stand.answer('purchase-list', { delay: 2000 });
  await openApp(page, { as: DEMO_PHONE });
  await fromMenu(page, 'Оставить отзыв');
  const text = page.getByRole('textbox', { name: 'Ваш отзыв' });
  await text.fill('Кофе остыл');
  await typeWhileSending(text, button(page, 'Отправить'));
  await answerAlert(page, 'Ваш отзыв принят.');
  // Further fields are allowed in the body, but the length of the list counts: a second rating
  // would fail.
  expect(await stand.bodies('send-brand-rating-with-image')).toMatchObject([
    { sale_point_id: 'baumana', message: 'Кофе остыл' },
  ]);
});

test('a booking whose answer was lost is made again only if the guest wants it', async ({ page, stand }) => {
  // Without a required address the form can be sent as it is, and the test can keep to the lost
  // answer.
  await stand.answer('signup-page', { patch: { data: { is_address_required: false } } });
  // The request arrives and is counted, but its answer does not come back, so the guest cannot
  // know whether the booking was made.
  await stand.answer('sign-up', { lose: true, delay: 1000, times: 1 });
  await openApp(page, { as: DEMO_PHONE, at: '#/sign_up' });
  const wish = page.getByRole('textbox', { name: 'Ваш комментарий' });
  await wish.fill('У окна');
  await button(page, 'Записаться').click();
  await answerAlert(page, 'Подтверждаете?', 'Да');
  await answerAlert(page, 'Проверьте стабильность подключения');
  await expect(wish).toHaveValue('У окна');
  await button(page, 'Записаться').click();
  await answerAlert(page, 'Заявка могла дойти', 'Отмена');
  // Refusing the second attempt sends nothing, so the count stays at 1; agreeing to it later makes
  // it 2.
  expect(await stand.calls('sign-up')).toHaveLength(1);
  await button(page, 'Записаться').click();
  await answerAlert(page, 'Заявка могла дойти', 'Отправить ещё раз');
  await answerAlert(page, 'Заявка успешно принята!');
  expect(await stand.calls('sign-up')).toHaveLength(2);
});

test.describe('on a phone', () => {
  test.use(ANDROID);

  test('an order is rated from the messages with a photo of the camera, and the store is offered', async ({
    page,
    stand,
  }) => {
    await stand.refuse('push-notification-list', 'Сбой', { times: 1 });
    // Refused without a limit on times: the store must open even though the server did not take
    // the report about it.
    await stand.refuse('send-feedback-to-store', 'Сбой');
    await openApp(page, { as: DEMO_PHONE, phone: 'android' });
    await fromMenu(page, 'Сообщения');
    await answerAlert(page, 'Сбой');
    await button(page, 'Попробовать снова').click();
    await expect(page.locator('app-message-item')).toHaveCount(3);
    // Three messages are listed, but two ids are reported as read, together in one request.
    expect(await stand.bodies('push-notifications-read')).toEqual([{ ids: ['message-1', 'message-2'] }]);

    await button(page, 'Написать нам').click();
    await page.getByRole('radio', { name: 'Самовывоз' }).click();
    await button(page, /^Заказ от/).click();
    await button(page, /A-1064.*1\. Сырники/).click();
    await button(page, 'прикрепить файл').click();
    await answerAlert(page, 'Добавить', 'Сделать фотографию');
    await expect(page.getByRole('img', { name: 'Фото 1' })).toBeVisible();
    // The width is handed to the camera, so the photo comes back already reduced and not at the
    // size of the sensor.
    expect(await nativeCalls(page, 'Camera', 'takePhoto')).toMatchObject([{ targetWidth: 640 }]);
    await button(page, 'Отправить').click();
    await answerAlert(page, 'Ваш отзыв принят.');
    // Listens on the context, because the store may open in a page of its own, whose requests this
    // page would not report.
    const store = page
      .context()
      .waitForEvent('request', (request) => request.url().includes('/store/apps/details'));
    await answerAlert(page, 'оцените приложение в Play Market', 'Оценить');
    expect((await store).url()).toContain('id=example.sdobrina');

    // No star was tapped, so 5 is what the form starts with. An order is named by its purchase,
    // and the café stays null.
    expect(await stand.bodies('send-brand-rating-with-image')).toMatchObject([
      { type: 'takeAway', purchase_id: 'purchase-31', sale_point_id: null, rating: 5 },
    ]);
    await expect(page.locator('app-message-item').first()).toContainText(/Отзыв\s*5/);
  });
});

test.describe('far from the café', () => {
  test.use({ timezoneId: 'America/Los_Angeles' });

  test('late in the evening a service is booked for the next morning, and so is a second one', async ({
    page,
    stand,
  }) => {
    // 22:40 on the 4th at eight hours behind UTC is already 06:40 on the 5th in UTC. Code that
    // mixes local and UTC dates would land on the wrong day here.
    await page.clock.install({ time: '2026-03-04T22:40:00-08:00' });
    await openApp(page, { as: DEMO_PHONE });
    await fromMenu(page, 'Столик и мастер-классы');
    await button(page, /^Забронировать$/).click();
    await answerAlert(page, 'Поле "Адрес" обязательно');
    await button(page, /Адрес\/Заведение/).click();
    await page.locator('ion-modal').getByText('Сдобрина на Пушкина').click();
    await button(page, /Услуга/).click();
    const services = page.locator('message-modal .choice');
    // A list of expected texts demands the same number in the same order, with the empty choice
    // first.
    await expect(services).toHaveText([/Не выбран/, ...content.services.map(({ name }) => name)]);
    await button(page, /^Столик у окна/).click();
    await button(page, /Время/).click();
    await expect(page.getByRole('group', { name: 'Часы' })).toBeVisible();
    const hour = page.getByRole('button', { name: '11', exact: true });
    await hour.click();
    await expect(hour).toHaveAttribute('aria-pressed', 'true');
    // The value has no time zone: it is the hour on the café's wall, and must not be shifted by
    // the zone of the phone.
    await expect(page.locator('ion-datetime')).toHaveJSProperty('value', '2026-03-05T11:00:00');
    await button(page, 'Выбрать').click();
    await button(page, /Дата/).click(); // a look at the date leaves the time as it is
    await button(page, 'Выбрать').click();
    await page.getByRole('textbox', { name: 'Количество персон' }).fill('2');
    await expect(button(page, /Время/)).toContainText('11:00');
    await button(page, /^Забронировать$/).click();
    await answerAlert(page, 'Подтверждаете?', 'Да');
    await answerAlert(page, 'Заявка успешно принята!');

    // The month and the day go out without leading zeros, and the number of persons as a number,
    // although it was typed as text.
    expect(await stand.bodies('sign-up')).toEqual([
      {
        sign_up_at: '2026-3-5 11:00',
        salePointId: 'pushkina',
        service: 'Столик у окна',
        person: 2,
        comment: '',
      },
    ]);
    // After the booking the form starts afresh: the service is cleared and the hour is 10:00
    // again, not the 11:00 just booked, while the day is still the next morning.
    await expect(page.locator('app-signup-choices')).toContainText(/не выбран.*05\.03\.2026.*10:00/);
  });
});

test('a buyer who refuses messages is asked at every start, until they allow them', async ({
  page,
  stand,
}) => {
  await stand.answer('buyer-info', { patch: { is_refused_receive_messages: true } });
  // Refused once, so that the guest sees the error and the tap after it can succeed.
  await stand.refuse('buyer-update', 'Попробуйте ещё раз', { times: 1 });
  const sheet = page.locator('app-accept-notifications-modal');
  await openApp(page, { as: DEMO_PHONE });
  await sheet.getByRole('button', { name: 'Закрыть' }).press('Enter');
  await button(page, 'Условие согласия').click();
  await page.locator('app-agreement-text-modal .button').click();
  await button(page, 'Напомнить позже').click();
  await expect(sheet).toHaveCount(0);

  // Putting the question off sends no update, so the next start must ask again.
  await page.reload();
  await button(page, 'Разрешить уведомления').click();
  await answerAlert(page, 'Попробуйте ещё раз');
  await tapFiveTimes(page, 'Разрешить уведомления');
  await expect(sheet).toHaveCount(0);
  const allowed = { is_refused_receive_messages: false };
  // One refused request and one that went through; the other four taps have added nothing.
  expect(await stand.bodies('buyer-update')).toEqual([allowed, allowed]);
});

test('messages that are allowed over the open profile stay allowed when it is saved', async ({
  page,
  stand,
}) => {
  await stand.answer('buyer-info', { patch: { is_refused_receive_messages: true } });
  // The profile loads underneath while the guest is still marked as refusing, so its form may hold
  // the old value when the sheet changes it.
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view#info' });
  await button(page, 'Разрешить уведомления').click();
  await expect(page.locator('app-accept-notifications-modal')).toHaveCount(0);
  await button(page, 'Сохранить').click();
  await answerAlert(page, 'Профиль обновлен');
  // The last body is the one sent by saving the profile. It must carry the new consent and not put
  // back the refusal that was loaded at first.
  expect((await stand.bodies('buyer-update')).at(-1)).toMatchObject({ is_refused_receive_messages: false });
});

test('the ratings ask for a login first; the recipes and the booking page open', async ({ page, stand }) => {
  await stand.answer('buyer-info', { patch: { is_refused_receive_messages: true } });
  await openApp(page, { at: '#/feedback/list' });
  await logIn(page);
  await expect(page).toHaveURL(/feedback/);
  await button(page, 'Напомнить позже').click(); // still there, though the page has closed all sheets
  await expect(page.getByText('Борщ как дома')).toBeVisible();
  await button(page, 'Назад').click();
  await fromMenu(page, 'Рецепты');
  // An img element exists even when its file fails to load; a natural width of 480 shows that the
  // picture has arrived.
  await expect(page.getByRole('img', { name: 'Рецепт 1' })).toHaveJSProperty('naturalWidth', 480);
  await page.goto('/#/sign_up');
  await button(page, 'Записаться').click();
  await answerAlert(page, 'Поле "Адрес" обязательно');
});
