/*
 * Drives the app in a browser against a stand whose server answers are scripted, and checks that
 * the codes shown to a till appear, can be read, and outlast a lost connection or a server that
 * gives nothing useful. Answers are set before the step that asks for them, and then the tests
 * look at the screen or at the request bodies which the stand has recorded. Reading a code means
 * decoding a real screenshot, so one that is drawn but covered or cut off fails. Where the server
 * is about to fail, the tests first wait for codeTemplateHtml in localStorage.
 */
import type { Page } from '@playwright/test';
import { scanRGBABuffer } from '@undecaf/zbar-wasm';
import sharp from 'sharp';
import { DEMO_PHONE } from '../platform/guests';
import { askForCode, openApp } from './buyer';
import { expect, IPHONE, test } from './fixtures';
import { answerAlert, bank } from './steps';

/**
 * The last digit fits the EAN-13 check sum: 4 + 3 × 6 = 22, and 8 brings it to 30. A replacement
 * that breaks the sum could not be read as that kind of barcode.
 */
const BARCODE = '4600000000008';
/**
 * It ends in the digits of the first code, so a lookup of 482916 has to be exact, or it would also
 * match text that holds this address.
 */
const QR_CODE = 'https://example.ru/guest/482916';

/** Three codes, one of each type, which work for another ten minutes. */
const list = () => {
  // Counted from the call, so each test gets a fresh limit. The iPhone test later moves its clock
  // forward by the same 600,000 ms to get past it.
  const expired_at = new Date(Date.now() + 600_000).toISOString();
  return [
    { type: 1, order_code: '482916', expired_at },
    { type: 2, order_code: BARCODE, expired_at },
    { type: 3, order_code: QR_CODE, expired_at },
  ];
};

/** What a scanner at the till reads from the screen, scrolled to the picture. */
async function scan(page: Page, code: string): Promise<string[]> {
  // The screenshot takes in the viewport and no more, so a picture below the fold would be missing
  // from it.
  await page.getByRole('img', { name: code }).scrollIntoViewIfNeeded();
  // The scanner wants four bytes for a pixel, and a screenshot may come without an alpha channel.
  // At 390 × 844 pixels that makes 1,316,640 bytes.
  const picture = sharp(await page.screenshot()).ensureAlpha();
  const { data, info } = await picture.raw().toBuffer({ resolveWithObject: true });
  // A Node Buffer can be a view into a larger block of memory. The copy gets an ArrayBuffer of
  // exactly the picture's length, which data.buffer does not promise. With no symbol found the
  // result is an empty list, and toContain fails on it.
  const symbols = await scanRGBABuffer(new Uint8Array(data).buffer, info.width, info.height);
  return symbols.map((symbol) => symbol.decode());
}

const showCode = (page: Page) => page.getByRole('button', { name: 'Код', exact: true }).click();

// Both widths are tried because a picture that can be read at 390 px may be cropped or too fine at
// 360 px.
for (const viewport of [
  { width: 390, height: 844 },
  { width: 360, height: 640 },
])
  test(`a till reads every kind of code from a screen of ${viewport.width} px`, async ({ page, stand }) => {
    await page.setViewportSize(viewport);
    await stand.answer('order-code-generate', { reply: { success: true, list: list() } });
    await openApp(page, { as: DEMO_PHONE });
    await showCode(page);
    const sheet = page.locator('ion-modal');
    // This waits for the sheet; scan takes one screenshot and does not try again.
    await expect(sheet.getByText('482916', { exact: true })).toBeVisible();
    // The other picture may be in the same screenshot, so the list is searched and not compared as
    // a whole.
    expect(await scan(page, BARCODE)).toContain(BARCODE);
    expect(await scan(page, QR_CODE)).toContain(QR_CODE);

    await sheet.getByRole('button', { name: 'Закрыть' }).last().click();
    await expect(sheet).toHaveCount(0);
  });

test('an answer about a table that comes without a connection does not cover the codes', async ({
  page,
  context,
}) => {
  const offline = page.getByRole('heading', { name: 'Нет соединения' });
  // The refusal is held back until the app itself says that the connection is gone. The test
  // fulfils it without the network, so it arrives although the context is offline.
  await page.route('**/register-table', async (route) => {
    await offline.waitFor();
    await route.fulfill({ json: { success: false, error_description: 'Столик не найден' } });
  });
  // Begun before the app opens and awaited later, or a request sent during the start could be
  // missed.
  const isAsked = page.waitForRequest('**/register-table');
  await openApp(page, { at: '?qr-url-desk=table-7', as: DEMO_PHONE });
  // The request has to be under way before the network is cut, or there might be no answer to hold
  // back.
  await isAsked;
  await context.setOffline(true);
  const answer = page.locator('ion-popover');
  // A missing popover also counts as hidden, so its presence is proved first: the answer has
  // arrived and is being kept out of sight.
  await expect(answer).toBeAttached();
  await page.waitForTimeout(500); // it would show at once
  await expect(answer).toBeHidden();
});

test('the codes are there when the server does not answer, and when the network has gone', async ({
  page,
  context,
  stand,
}) => {
  await stand.answer('order-code-generate', { reply: { success: true, list: list() } });
  await openApp(page, { as: DEMO_PHONE });
  // The server may fail only after the app has stored its template, or the test would look at a
  // first start without one.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('codeTemplateHtml'))).not.toBeNull();
  await stand.answer('order-code-generate', { status: 502 });
  await showCode(page);
  const sheet = page.locator('ion-modal');
  await expect(sheet.getByText('482916', { exact: true })).toBeVisible();
  await expect(page.locator('ion-alert')).toHaveCount(0); // it would lie over the codes
  expect(await scan(page, QR_CODE)).toContain(QR_CODE);

  // The code in hand may be one that pays, and the offline page has only the common ones.
  await context.setOffline(true);
  // Right after the cut the scan would pass before the app has noticed anything. The pause gives
  // the offline page time to push the sheet away, which it must not do.
  await page.waitForTimeout(5000);
  expect(await scan(page, QR_CODE)).toContain(QR_CODE);
  await sheet.getByRole('button', { name: 'Закрыть' }).last().click();
  await expect(page.getByRole('heading', { name: 'Нет соединения' })).toBeVisible();
  // Looked for in the whole page now, because the sheet is closed and the offline page shows the
  // codes.
  await expect(page.getByText('482916', { exact: true })).toBeVisible();
  expect(await scan(page, BARCODE)).toContain(BARCODE);
  expect(await scan(page, QR_CODE)).toContain(QR_CODE);
});

// The demo guest already has a card, 4417, and goes through the changes of mind. The other one
// goes straight to the form for a new card and leaves at the early return.
for (const [which, phone] of [
  ['the first', '79000000002'],
  ['another', DEMO_PHONE],
])
  test(`who has just saved ${which} card at the till pays with it, until they choose again`, async ({
    page,
    stand,
  }) => {
    const params = { balance_generate_code: true, balance_card_payment_code: true };
    await stand.answer('main-page', { patch: { blocks: [{ type: 'balance', id: 'balance', params }] } });
    await openApp(page, { as: phone });
    const card = page.getByRole('button', { name: 'Банковская карта' });
    const code = page.locator('#order-code-modal-page-number-code');
    const apply = page.getByRole('button', { name: 'Применить' });
    /** The codes for a time without a line are asked for whenever they are old. */
    const charged = async () =>
      (await stand.bodies('order-code-generate')).filter((body) => body['card_payment']).at(-1)?.['card_id'];

    await page.getByRole('button', { name: 'Оплатить картой' }).click();
    if (phone === DEMO_PHONE) {
      await expect(card).toContainText('4417');
      await expect(code).toBeVisible();
      // Requests without card_payment are skipped, so an ordinary request for codes that comes
      // later does not hide the card charged last. The id card-mir belongs to the card shown as
      // 4417.
      expect(await charged()).toBe('card-mir');
      await card.click();
      await page.getByRole('radio', { name: 'Оплатить другой картой' }).click();
      // Once another card is wanted, the number that charges the old one has to leave the page.
      await expect(code).toHaveCount(0);
      await page.keyboard.press('Escape'); // and thinks better of it
      await expect(card).toContainText('4417');
      await expect(code).toBeVisible();
      await card.click();
      await page.getByRole('radio', { name: 'Оплатить другой картой' }).click();
    }
    await apply.click();
    await bank(page).getByLabel('Номер карты').fill('2200 7000 0000 2024');
    await bank(page).getByRole('button', { name: 'Сохранить' }).click();
    await expect(card).toContainText('2024');
    await expect(code).toBeVisible();
    // A digit must follow the dash, so card-mir does not match: the new card is the one charged.
    expect(await charged()).toMatch(/^card-\d/);
    if (phone !== DEMO_PHONE) return;

    await card.click();
    // The delay leaves a second in which the new card's code could wrongly stay on the screen.
    // Refusing once lets the later retry succeed.
    await stand.refuse('order-code-generate', 'Касса закрыта', { delay: 1000, times: 1 });
    await page.getByRole('radio', { name: '4417' }).click();
    await expect(code).toHaveCount(0);
    await apply.click();
    await answerAlert(page, 'Касса закрыта');
    // The stand records refused requests too; before this one the last card was the new one.
    expect(await charged()).toBe('card-mir');
    await expect(card).toContainText('4417');
    await expect(code).toHaveCount(0);
    await page.getByRole('button', { name: 'Попробовать снова' }).click();
    await expect(code).toBeVisible();
    expect(await charged()).toBe('card-mir');
  });

test.describe('on an iPhone with a connection through which nothing gets', () => {
  test.use(IPHONE);

  for (const [manner, isSilent] of [
    ['the line is silent', true],
    ['a Wi-Fi answers with its own page', false],
  ] as const)
    test(`${manner}: the codes are there, and the start goes on behind them`, async ({ page, stand }) => {
      await stand.answer('order-code-generate', { reply: { success: true, list: list() } });
      // Installed before the page opens, so that the app's timers and dates follow the clock that
      // is moved forward at the end.
      await page.clock.install();
      await openApp(page, { as: DEMO_PHONE, phone: 'ios' });
      await expect.poll(() => page.evaluate(() => localStorage.getItem('codeTemplateHtml'))).not.toBeNull();

      // The executor of a Promise runs at once, so bringBack is set before anyone calls it; the
      // compiler cannot see that, hence the exclamation mark.
      let bringBack!: () => void;
      const isBack = new Promise<void>((resolve) => (bringBack = resolve));
      const body = '<html><body>Войдите в сеть</body></html>';
      // A silent line holds the requests and lets them through later. The Wi-Fi gives each a
      // successful answer that is HTML instead of JSON, so the status alone does not show the
      // failure.
      await page.route('**/api/**', (route) =>
        isSilent ? isBack.then(() => route.continue()) : route.fulfill({ contentType: 'text/html', body }),
      );
      const starts = async () => (await stand.calls('app-start')).length;
      const before = await starts();
      await page.reload();
      const code = page.getByText('482916', { exact: true });
      await expect(code).toBeVisible();

      // Held requests now go on by themselves. After the HTML answers the app has to ask again of
      // its own accord.
      if (isSilent) bringBack();
      else await page.unroute('**/api/**');
      await expect.poll(starts).toBe(before + 1);
      await page.waitForTimeout(1000);
      await expect(code).toBeInViewport(); // the cashier may be reading it
      await expect(page.getByRole('heading', { name: 'Соединение восстановлено' })).toBeVisible();
      if (isSilent) await page.getByRole('button', { name: 'Обновить' }).click();
      else await page.clock.fastForward(600_000); // it has expired, and nothing keeps the guest here
      await expect(page.getByRole('button', { name: 'Код', exact: true })).toBeVisible();
      // Leaving the codes, by the button or by their expiry, must not start the app a second time.
      expect(await starts()).toBe(before + 1);
    });
});

test.describe('on a small phone with larger text', () => {
  test.use({ viewport: { width: 360, height: 640 }, isMobile: true });

  test('the balance and a long code stay whole', async ({ page, stand }) => {
    // Thirteen digits take the place of six, while the entry keeps its type 1.
    const order_code = BARCODE;
    await stand.answer('order-code-generate', {
      reply: { success: true, list: [{ ...list()[0], order_code }] },
    });
    await stand.answer('main-page', { patch: { card: { balance_total: 25480 } } });
    await openApp(page, { as: DEMO_PHONE });
    // Added after the app has opened, since loading a page would drop the style.
    await page.addStyleTag({ content: 'html, body { text-size-adjust: 160% !important; }' });
    const expectWhole = async (number: string) => {
      const text = page.getByText(number, { exact: true });
      await expect(text).toBeVisible();
      await expect
        .poll(() =>
          text.evaluate((element) => {
            // The range measures the text itself; the element's box can fit while its text runs
            // out of it. On 360 px the bounds 16 and 344 leave 16 px at each side.
            const range = document.createRange();
            range.selectNodeContents(element);
            const { left, right } = range.getBoundingClientRect();
            return left >= 16 && right <= 344;
          }),
        )
        .toBe(true);
    };
    await expectWhole('25480');
    await showCode(page);
    await expectWhole(BARCODE);
  });

  test('the number and the code of a login stay whole', async ({ page }) => {
    await openApp(page);
    await page.addStyleTag({ content: 'html, body { text-size-adjust: 200% !important; }' });
    await page.getByRole('button', { name: 'Войти' }).click();
    const expectWhole = async (name: string, text: string) => {
      const field = page.getByRole('textbox', { name, exact: true });
      await field.fill(text);
      // An input scrolls a text that is too long, which makes scrollWidth greater than
      // clientWidth. A difference of 0 means that the whole text is in view.
      await expect.poll(() => field.evaluate((box) => box.scrollWidth - box.clientWidth)).toBe(0);
      await field.fill('');
    };
    await expectWhole('Номер телефона', '9000000000');
    await askForCode(page);
    await expectWhole('Код', '0000');
  });
});
