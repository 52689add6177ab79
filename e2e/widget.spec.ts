/*
 * Opens widgets in a page outside the app and checks what they draw, what they report to that page
 * and how they take taps, keys and the mouse. A test either uses a widget the stand already knows
 * or first gives the stand an answer with settings of its own, and then calls show or embed in the
 * page. These calls return before anything is drawn, so tests wait for an element or for the
 * report of the showing. The reports pile up in one list in the page, which starts anew when the
 * page is opened before each test. Tests about timing stop the page's clock before they show the
 * widget and then move it by hand.
 */
import type { Page } from '@playwright/test';
import { expect, IPHONE, type Stand, test } from './fixtures';

interface Report {
  name: string;
  widget_meta: { widget_show_id: string | null };
  widget_data?: { id: string; type?: string; value: unknown }[];
}

/** What the page without the app holds: see `platform/widget-page`. */
interface WidgetPage {
  reports: Report[];
  ecom: {
    widget: Record<'show' | 'embed' | 'close' | 'closeAll', (...request: unknown[]) => void>;
  };
}

/**
 * What comes back is a copy made at that moment. Later reports don't appear in it, so those who
 * wait for one have to ask again, as the polls do.
 */
const reports = (page: Page) => page.evaluate(() => (window as unknown as WidgetPage).reports);
const reportNames = async (page: Page) => (await reports(page)).map(({ name }) => name);

/**
 * The name and the arguments travel into the page as plain data, so functions and elements can't
 * be passed. The promise ends when the call in the page has returned, which says nothing about the
 * widget being there.
 */
function widget(
  page: Page,
  operation: keyof WidgetPage['ecom']['widget'],
  ...request: unknown[]
): Promise<void> {
  return page.evaluate(([name, args]) => (window as unknown as WidgetPage).ecom.widget[name](...args), [
    operation,
    request,
  ] as const);
}

/** Shows a popup of these elements, one under the other. */
async function showElements(page: Page, stand: Stand, ...elements: object[]): Promise<void> {
  // The second element gets the id 2 and the top 1 * 90 = 90, which leaves 10 between rows of 80.
  // The given props come last and replace these defaults; an element made taller than 90 does not
  // push the next one down.
  const elementsProps = elements.map((props, at) => ({
    id: String(at + 1),
    size: { width: 340, height: 80 },
    position: { left: 0, top: at * 90 },
    ...props,
  }));
  const animation = { appearance: 'fade', appearanceDuration: 10 };
  await stand.answer('widgets', { reply: { widgetShowId: 'own', settings: { elementsProps, animation } } });
  await widget(page, 'show', 'own');
  // The list has to hold just this one report, so the helper serves for the first widget after the
  // page was opened, not for a second one.
  await expect.poll(() => reportNames(page)).toEqual(['ecom_popup_show']);
}

test.beforeEach(({ page }) => page.goto('/control/widget-page'));

test('a guest fills in the two pages of a form; the page hears all of it, in order', async ({
  page,
  stand,
}) => {
  await widget(page, 'show', 'visit-form');
  await page.getByTitle('Оценка «5»').click();
  await page.getByText('С друзьями').click();
  await page.getByLabel('Как вас зовут?').fill('Алсу');
  await page.getByRole('button', { name: 'Дальше' }).click();

  await expect(page.getByText('Алсу, спасибо!')).toBeVisible();
  const send = page.getByRole('button', { name: 'Отправить' });
  // Both the phone number and the consent are needed: the button is looked at before either is
  // given and again with the number alone.
  await expect(send).toBeDisabled();
  await page.getByLabel('Телефон').click();
  // Ten digits are typed, and the form sends eleven: the field puts the 7 of the country in front,
  // as the values below show.
  await page.keyboard.type('9001234567');
  await expect(send).toBeDisabled();
  // The force skips Playwright's checks that the box itself can be seen and hit.
  await page.getByLabel('Согласен на обработку данных').check({ force: true });
  await send.click();
  await expect(send).toBeHidden();

  // Two clicks are reported for the two buttons pressed. Choosing the star and the company leaves
  // no report of its own.
  await expect
    .poll(() => reportNames(page))
    .toEqual([
      'ecom_popup_show',
      'ecom_popup_button_click',
      'ecom_popup_button_click',
      'ecom_popup_submit',
      'ecom_popup_close',
    ]);
  // The submit is the fourth report, as the order just checked proves, hence the index 3.
  const all = await reports(page);
  const values = all[3].widget_data?.map(({ id, value }) => [id, value]);
  // One submit carries the answers of both pages, so those of the first have to outlive the turn
  // to the second. The fields come first, in the order of the pages, and the two buttons last. The
  // rating stays a number and the consent a boolean.
  expect(values).toEqual([
    ['wexor_4', 5],
    ['wexor_5', 'friends'],
    ['wexor_6', 'Алсу'],
    ['wexor_12', '79001234567'],
    ['wexor_13', ''],
    ['wexor_14', true],
    ['wexor_16', 'demo-cafe'],
    ['wexor_7', 'Дальше'],
    ['wexor_17', 'Отправить'],
  ]);

  // The stand may have noted requests of other methods under the same name, so the one that
  // registers the showing is picked by its method. It carries no show id yet.
  const registration = (await stand.calls('widgets')).find(({ method }) => method === 'POST');
  expect(registration?.body).toEqual({
    widgetHash: 'visit-form',
    widgetShowId: null,
    sessionKey: 'test-session',
  });
  // A set folds equal ids into one. A single entry therefore means that all the reports belong to
  // the same showing, and its form shows that the id was filled in although the request had none.
  const showIds = new Set(all.map(({ widget_meta }) => widget_meta.widget_show_id));
  expect([...showIds]).toEqual([expect.stringMatching(/^show-/)]);
});

test('a widget in the page shows every kind of element', async ({ page }) => {
  const place = page.locator('#place');
  const setDisplay = (display: string) =>
    place.evaluate((node, value) => (node.style.display = value), display);
  await setDisplay('none'); // the visitor is elsewhere while the widget comes
  // The wait is set up before the widget is asked for; begun later, it could miss a response that
  // had already come.
  const mask = page.waitForResponse(/images\?url=/); // none comes when the browser refuses it
  await widget(page, 'embed', 'every-element', 'place');
  // The report has to come even though the place isn't displayed at this moment.
  await expect.poll(() => reportNames(page)).toEqual(['ecom_popup_show']);
  await setDisplay('');
  // The drink may be either of two and the price anything from 100 to 199, so the pattern fixes
  // only the shape of the sentence.
  await expect(place.getByText(/^Сегодня (раф|какао) за 1\d\d ₽$/)).toBeVisible();
  expect((await mask).ok()).toBe(true);
  // An element without height takes up no room for the visitor. Their ids are returned, not their
  // number, so that a failure names the ones that are missing.
  const unseen = await place
    .locator('.d2lkz2v0-widget-element')
    .evaluateAll((elements) =>
      elements.filter((element) => !(element as HTMLElement).offsetHeight).map(({ id }) => id),
    );
  expect(unseen, 'only the hidden input and the tooltip').toHaveLength(2);

  await place.getByText('С собой').click();
  await expect(place.getByText('Положим приборы в пакет')).toBeVisible();
  await place.getByRole('button', { name: 'Столик' }).click();
  await place.getByRole('option', { name: 'На веранде' }).click();
  // The first table was never clicked here: it is chosen from the start, and the click adds the
  // second to it.
  await expect(place.getByRole('button', { name: 'Столик' })).toHaveText('У окна, На веранде');
  // A click on the page outside the widget has to close the list.
  await page.getByText('Страница без приложения').click();
  await expect(place.getByRole('option', { name: 'На веранде' })).toBeHidden();
});

test('an open list lies over what follows in the page, also when a keyboard makes that low', async ({
  page,
  stand,
}) => {
  // Six options make the list much taller than its field of 56, so that it reaches over what
  // follows.
  const tables = ['У окна', 'На веранде', 'В зале', 'В саду', 'За стойкой', 'У камина'];
  const options = tables.map((label, at) => ({ id: `${at}`, label, value: label }));
  const size = { width: 340, height: 56 };
  const required = { use: true, message: 'Выберите столик' };
  const list = { id: '1', elementType: 'multiselect', label: 'Столик', size, select: { options }, required };
  const elementsProps = [list];
  await stand.answer('widgets', { reply: { settings: { elementsProps } } });
  // A positioned block that comes later in the document is painted over what has no higher place
  // in the stack. Playwright clicks an option only if nothing else takes the click there, so a
  // list that lies under this block fails the test.
  await page.locator('#place').evaluate((place) => {
    const next = document.createElement('div');
    next.style.cssText = 'position: relative; height: 300px; background: white';
    place.after(next);
  });
  await widget(page, 'embed', 'own', 'place');
  const field = page.getByRole('button', { name: 'Столик' });
  await field.click();
  await page.getByRole('option', { name: 'На веранде' }).click();
  await expect(field).toHaveText('На веранде');
  // A view 260 high stands for what a keyboard leaves free. The list is opened anew in it, so its
  // place is worked out for the low view.
  await page.setViewportSize({ width: 390, height: 260 });
  await field.click();
  await page.getByRole('option', { name: 'У окна' }).click();
  // This list holds one choice: the second table replaces the first, where the list of the test
  // above adds to it.
  await expect(field).toHaveText('У окна');
});

test('the message under a required list takes no taps from its options', async ({ page, stand }) => {
  const select = { options: [{ id: '1', label: 'У окна', value: 'window' }] };
  const required = { use: true, message: 'Выберите столик' };
  await showElements(page, stand, { elementType: 'multiselect', label: 'Столик', select, required });
  await page.getByRole('button', { name: 'Столик' }).click();
  // Aims 4 pixels below the option's upper edge, close to the field, where a message under the
  // field would lie. A plain click would go to the middle of the option and could miss the
  // overlap.
  await page.getByRole('option').click({ position: { x: 20, y: 4 } });
  await expect(page.getByRole('button', { name: 'Столик' })).toHaveText('У окна');
});

test('the next page of a long form begins in sight', async ({ page, stand }) => {
  // Makes a button that is alone in leading away from its page. It takes the page's id as its own,
  // so the heading needs a third one.
  const button = (pageId: string, title: string, top: number, next: string) => ({
    id: pageId,
    pageId,
    elementType: 'button',
    title,
    size: { width: 340, height: 56 },
    position: { left: 0, top },
    buttonAction: { type: 'page', pageId: next },
  });
  const heading = { id: '3', pageId: '1', elementType: 'arbitraryText', size: { width: 340, height: 40 } };
  // The first page ends at 1400 + 56 = 1456, the second at 56, so the turn makes the widget far
  // shorter while the visitor is still down at the first button.
  const elementsProps = [heading, button('1', 'Дальше', 1400, '2'), button('2', 'Назад', 0, '1')];
  await stand.answer('widgets', {
    reply: { settings: { pages: [{ id: '1' }, { id: '2' }], elementsProps } },
  });
  // Keeps the document long after the form has shrunk. Without this the browser itself would have
  // to scroll back up, and the button would come into sight with no help from the widget.
  await page.evaluate(() => (document.body.style.paddingBottom = '1500px'));
  await widget(page, 'embed', 'own', 'place');
  await page.getByRole('button', { name: 'Дальше' }).click();
  // The ratio of 1 asks for the whole button, not just an edge of it.
  await expect(page.getByRole('button', { name: 'Назад' })).toBeInViewport({ ratio: 1 });
});

test('a page keeps its scroll position when a keyboard opens, be it while another page covers it', async ({
  page,
}) => {
  // Moves the place into a box that scrolls by itself, and hands back the live element, so that
  // later steps work on the same one.
  const scroller = await page.evaluateHandle(() => {
    const around = document.createElement('div');
    around.style.cssText = 'height: 600px; overflow: auto';
    document.body.append(around);
    around.append(document.querySelector('#place')!);
    return around;
  });
  await widget(page, 'embed', 'every-element', 'place');
  await expect.poll(() => reportNames(page)).toEqual(['ecom_popup_show']);
  // Runs in one go inside the page. Setting the scroll position to the full height takes the box
  // to its end, and the position really reached is read back.
  const positions = await scroller.evaluate((node) => {
    node.scrollTop = node.scrollHeight;
    const atFirst = node.scrollTop;
    // Sends a resize as a keyboard would, with the box shown or hidden meanwhile, then shows it
    // and reads the position. A hidden box has no measures, so a widget that lays itself out by
    // them then would shrink, and the position would be lost.
    const afterKeyboard = (display: string) => {
      node.style.display = display;
      window.dispatchEvent(new Event('resize'));
      node.style.display = '';
      return node.scrollTop;
    };
    return [atFirst, afterKeyboard(''), afterKeyboard('none')];
  });
  // Makes sure that the box did scroll. Three positions of 0 would also be equal to each other.
  expect(positions[0]).toBeGreaterThan(1000);
  expect(positions).toEqual(positions.map(() => positions[0]));
});

test('a popup is drawn although its styles did not come at the start', async ({ page }) => {
  // Refuses the first request for the styles and lets later ones through. The page was already
  // opened before the test, so it takes the reload to meet this refusal.
  await page.route('**/widgetCss', (route) => route.abort(), { times: 1 });
  await page.reload();
  // Waits for the widget's element with an empty shadow root. While the element itself is missing,
  // the comparison is with undefined and fails, so the wait covers both.
  await page.waitForFunction(
    () => document.querySelector('wexor-widget')?.shadowRoot?.childElementCount === 0,
  );
  await widget(page, 'show', 'visit-form');
  // The fixed position comes from the styles, so it proves that they were fetched again for the
  // popup.
  await expect(page.locator('.d2lkz2v0-widget')).toHaveCSS('position', 'fixed');
});

test('who can’t see hears of a popup, closes it by two keys and is back where they were', async ({
  page,
  stand,
}) => {
  // A button of the page's own holds the focus before the popup comes, so there is a definite
  // place to return to.
  await page.evaluate(() => document.body.prepend(document.createElement('button')));
  await page.locator('body > button').focus();
  const text = { elementType: 'arbitraryText', textContent: 'Скидка до вечера' };
  await showElements(page, stand, { elementType: 'rectangle' }, text, { elementType: 'close' });
  // The dialog gets its name from the text, although a rectangle stands before it, and has the
  // focus itself, not a control within it.
  await expect(page.getByRole('dialog', { name: 'Скидка до вечера' })).toBeFocused();
  // From the dialog one Tab leads to the cross, and Enter there closes the popup.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(page.locator('body > button')).toBeFocused();
});

test('a popup that comes under a finger takes keys at once, but taps only when it has been seen', async ({
  page,
  stand,
}) => {
  const size = { width: 340, height: 80 };
  const button = { id: '1', elementType: 'button', title: 'В меню', size, buttonAction: { type: 'cancel' } };
  const settings = { elementsProps: [button], overlay: { use: true, clickable: true } };
  await stand.answer('widgets', { reply: { settings } });
  const toMenu = page.getByRole('button', { name: 'В меню' });
  // Sends a touch to a point of the screen, 40 by 40 into a button of 340 by 80. It goes to
  // whatever lies there, as a finger's would.
  const tap = async () => {
    const { x, y } = (await toMenu.boundingBox())!;
    await page.touchscreen.tap(x + 40, y + 40);
  };
  // The clock is installed and stopped before the popup is asked for. From then on the page's
  // timers move only by the amounts given to runFor, so the limits below don't depend on how fast
  // the machine is.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  await widget(page, 'show', 'offer', 'a-show');
  await expect(toMenu).toBeVisible();
  // At 690 ms both the tap on the button and the one on the overlay are ignored, though the
  // overlay is set to be clickable. The list of reports still holds just the showing.
  await page.clock.runFor(690);
  await tap();
  await page.touchscreen.tap(20, 20); // beside it
  expect(await reportNames(page)).toEqual(['ecom_popup_show']);
  // At the same moment a key works: the rest is for touches, not for the keyboard.
  await toMenu.press('Enter');
  await expect(toMenu).toBeHidden();

  // The delay of 300 ms moves the limit along: a tap at 990 is still ignored, one at 990 + 10 =
  // 1000 is taken. That is 700 ms after the delay, which fits the refusal at 690 above.
  const animation = { appearance: 'fade', appearanceDuration: 10, appearanceDelay: 300 };
  await stand.answer('widgets', { reply: { settings: { ...settings, animation } } });
  await widget(page, 'show', 'late-offer', 'a-show');
  await expect(toMenu).toBeVisible();
  await page.clock.runFor(990);
  await tap();
  await expect(toMenu).toBeVisible();
  await page.clock.runFor(10);
  await tap();
  await expect(toMenu).toBeHidden();
});

test('a popup that comes under a resting mouse stays on its page until that points at something', async ({
  page,
  stand,
}) => {
  const size = { width: 340, height: 200 };
  const text = { elementType: 'arbitraryText', size };
  // The rectangle turns to the second page when the mouse comes over it, so the text in sight
  // tells whether a hover was heard.
  const elementsProps = [
    { ...text, id: '1', pageId: '1', textContent: 'Скидка' },
    {
      id: '2',
      pageId: '1',
      elementType: 'rectangle',
      size,
      elementActionHover: { type: 'page', endpoint: '2' },
    },
    { ...text, id: '3', pageId: '2', textContent: 'До вечера' },
  ];
  await stand.answer('widgets', {
    reply: { settings: { pages: [{ id: '1' }, { id: '2' }], elementsProps } },
  });
  const { width, height } = page.viewportSize()!;
  const point = (x: number) => page.mouse.move(width / 2 + x, height / 2);
  // The mouse is at the middle of the view before the popup comes, so the popup appears under it
  // without any movement.
  await point(0);
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  await widget(page, 'show', 'offer', 'a-show');
  await expect(page.getByText('Скидка')).toBeVisible();
  // After 800 ms a move of 2 pixels still turns no page: the mouse has not left the place where
  // the popup found it.
  await page.clock.runFor(800);
  await point(2);
  await expect(page.getByText('Скидка')).toBeVisible();
  // An element 340 wide in the middle of the view ends 170 to the left, so 190 is beside it.
  // Coming back from there counts as pointing at it.
  await point(-190);
  await point(0);
  await expect(page.getByText('До вечера')).toBeVisible();
});

test('a widget in the page hears a mouse that comes over its own margin', async ({ page, stand }) => {
  const size = { width: 340, height: 200 };
  const elementActionHover = { type: 'page', endpoint: '2' };
  const elementsProps = [
    { id: '1', pageId: '1', elementType: 'rectangle', size, elementActionHover },
    { id: '2', pageId: '2', elementType: 'arbitraryText', textContent: 'До вечера', size },
  ];
  // The margins of 40 on both sides belong to the widget but hold no element.
  const settings = { pages: [{ id: '1' }, { id: '2' }], margins: { left: 40, right: 40 }, elementsProps };
  await stand.answer('widgets', { reply: { widgetShowId: 'own', settings } });
  await widget(page, 'embed', 'offer', 'place');
  await expect.poll(() => reportNames(page)).toEqual(['ecom_popup_show']);
  const place = page.locator('#place');
  // At x 10 the mouse is in the left margin, 40 wide, and at x 100 over the rectangle. The widget
  // has to notice the first, or it could take the second for a mouse that rested there from the
  // start.
  await place.hover({ position: { x: 10, y: 50 } });
  await place.hover({ position: { x: 100, y: 50 } });
  await expect(page.getByText('До вечера')).toBeVisible();
});

test('a popup waits for its pictures; without them it shows what can be read, or stays away', async ({
  page,
  stand,
}) => {
  const imageUrl = `${stand.origin}/pictures/promo-1.svg`;
  const picture = { elementType: 'rectangle', imageUrl };
  // Counts the requests still to be refused. The first one fails; the next is held until bring is
  // called, which settles the promise that the route waits for.
  let losses = 1;
  let bring = (): void => undefined;
  const isHere = new Promise<void>((done) => (bring = done));
  await page.route('**/promo-1.svg*', async (route) => {
    if (losses-- > 0) return route.abort();
    await isHere;
    return route.continue();
  });
  // Ends with the second request for the picture, which shows that the widget tries again after a
  // loss. It is set up before the popup is asked for, so that the first request isn't missed.
  const again = page.waitForRequest(/promo-1/).then(() => page.waitForRequest(/promo-1/));
  // Not awaited here: the helper waits for the report of the showing, which can't come while the
  // picture is held back.
  const isShown = showElements(page, stand, picture);
  await again;
  const popup = page.locator('.d2lkz2v0-widget__wrapper');
  await expect(popup).toBeHidden();
  bring();
  await isShown;
  await expect(popup).toBeVisible();

  await widget(page, 'closeAll');
  // Taking one from Infinity leaves Infinity, so from here on each request for the picture fails.
  losses = Infinity;
  const warning = page.waitForEvent('console', (message) => message.type() === 'warning');
  await stand.answer('widgets', { reply: { settings: { elementsProps: [{ id: '1', ...picture }] } } });
  await widget(page, 'show', 'lost', 'a-show');
  // A popup that is nothing but a picture stays away, and a warning in the console tells why.
  expect((await warning).text()).toContain('pictures');
  await expect(popup).toHaveCount(0);

  // The button has a title that can be read, so it comes without its picture. The query makes this
  // another address than that of the picture already loaded, and the route's pattern still covers
  // it.
  const button = { id: '1', elementType: 'button', title: 'Забрать', imageUrl: `${imageUrl}?2` };
  await stand.answer('widgets', { reply: { settings: { elementsProps: [button] } } });
  await widget(page, 'show', 'button', 'a-show');
  await expect(page.getByText('Забрать')).toBeVisible();
});

test.describe('on an iPhone with larger text', () => {
  test.use(IPHONE);

  test('the cross lies below the status bar, and the offer is whole', async ({ page, stand }) => {
    // The insets of a phone's notch and home bar are set through the browser's own protocol, for
    // which this session is needed.
    const phone = await page.context().newCDPSession(page);
    const insets = { top: 59, bottom: 34 };
    await phone.send('Emulation.setSafeAreaInsetsOverride', { insets });
    await page.addStyleTag({ content: 'html { text-size-adjust: 130% }' });
    const text = {
      elementType: 'arbitraryText',
      size: { width: 200, height: 56 },
      fontSize: 22,
      lineHeight: 30,
    };
    // The rectangle is the fourth element, so it starts at 3 * 90 = 270 and ends at 270 + 574 =
    // 844. This makes a popup so tall that its cross would come under the status bar if the insets
    // were not heeded.
    await showElements(
      page,
      stand,
      { elementType: 'close', size: { width: 44, height: 44 } },
      { ...text, textContent: 'ПЕРВЫЙ-2026' },
      { ...text, textContent: 'Скидка на первый заказ до воскресенья', size: { width: 200, height: 76 } },
      { elementType: 'rectangle', size: { width: 390, height: 574 } },
    );
    const cross = await page.getByRole('button', { name: 'Закрыть' }).boundingBox();
    expect(cross?.y).toBeGreaterThanOrEqual(insets.top);
    // The pattern ignores case and so finds both the code in capitals and the sentence below it.
    const cutOff = await page.getByText(/перв/i).evaluateAll((texts) =>
      texts.filter((node) => {
        // A range around the contents measures the letters themselves, also where they run out of
        // their box. They are compared with the parent's box, and one pixel is allowed for
        // rounding.
        const letters = document.createRange();
        letters.selectNodeContents(node);
        const [inner, box] = [letters, node.parentElement!].map((part) => part.getBoundingClientRect());
        return inner.right > box.right + 1 || inner.bottom > box.bottom + 1;
      }),
    );
    expect(cutOff).toEqual([]);
  });
});

const ANIMATIONS =
  'bounce bounceUp bounceDown bounceLeft bounceRight fade fadeUp fadeDown fadeLeft fadeRight flipX flipY ' +
  'rotate rotateDownLeft rotateDownRight rotateUpLeft rotateUpRight zoom';

test('popups and their elements come and go by every animation', async ({ page }) => {
  const names = ANIMATIONS.split(' ');
  // The 18 names give 18 popups, and zoom-each makes 19. It adds no name of its own to the
  // keyframes expected below.
  const hashes = [...names, 'zoom-each'].map((name) => `animation-${name}`);
  // One call in the page goes through the whole list, so all the popups are told at the same stop
  // of the clock.
  const all = (operation: 'show' | 'close') =>
    page.evaluate(
      ([op, list]) =>
        list.forEach((hash) => (window as unknown as WidgetPage).ecom.widget[op](hash, 'a-show')),
      [operation, hashes] as const,
    );
  // Collects the names of the animations in the shadow root. Several elements may run the same
  // one, so doubles are dropped, and sorting makes the order in which they began irrelevant.
  const moving = () =>
    page.evaluate(() => {
      const animations = document.querySelector('wexor-widget')?.shadowRoot?.getAnimations() ?? [];
      return [...new Set(animations.map((animation) => (animation as CSSAnimation).animationName))].sort();
    });
  // Turns a setting's name into that of its keyframes: bounceUp becomes bounce-up-appearance,
  // flipX becomes flip-x-appearance. The list is sorted after that, as the names it is compared
  // with are.
  const keyframes = (suffix: string) =>
    names.map((name) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`) + suffix).sort();

  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000); // what moves stays until the clock goes on
  await all('show');
  await expect(page.locator('.d2lkz2v0-widget')).toHaveCount(hashes.length, { timeout: 20_000 });
  expect(await moving()).toEqual(keyframes('-appearance'));
  // Lets the appearance come to its end, so that after closing only the disappearances are found.
  await page.clock.runFor(300);
  await all('close');
  expect(await moving()).toEqual(keyframes('-disappearance'));
  await page.clock.runFor(300);
  await expect(page.locator('.d2lkz2v0-widget')).toHaveCount(0);
});

test('a popup stands still while its tooltip and another popup come by the same animation', async ({
  page,
  stand,
}) => {
  const text = { elementType: 'arbitraryText', textContent: 'Скидка' };
  // Ties the second text to the first, whose id is 1 by its place in the list.
  const tooltip = { useAsTooltip: true, elementId: '1', position: 'bottom' };
  await showElements(page, stand, text, { ...text, textContent: 'До вечера', tooltip });
  // Listens from the moment the popup already stands, so its own appearance isn't noted. The event
  // bubbles, so starts of the elements within are heard too. The handle keeps hold of the list in
  // the page, which goes on filling until it is read at the end.
  const starts = await page.evaluateHandle(() => {
    const [popup] = document.querySelector('wexor-widget')!.shadowRoot!.querySelectorAll('.d2lkz2v0-widget');
    const ids: string[] = [];
    popup.addEventListener('animationstart', ({ target }) => ids.push((target as Element).id));
    return ids;
  });
  await page.getByText('Скидка').tap();
  // Waits until the tooltip's animation is over and taken off, before the next popup comes.
  await expect(page.getByText('До вечера')).toHaveCSS('animation-name', 'none');
  await widget(page, 'show', 'another');
  await expect.poll(() => reportNames(page)).toHaveLength(2);
  // A second entry would mean that the first popup or its text had started its animation again.
  expect(await starts.jsonValue(), 'only the tooltip itself').toEqual(['d2lkz2v0-2']);
});

test('hostile settings run nothing and leave the page alone', async ({ page, stand }) => {
  // If this address were ever run, it would change the page's title, which the test compares at
  // the end.
  const attack = 'javascript:document.title="hacked"';
  // Four ways in for a script: a picture that fails to load, a script element, a frame and a link.
  const html = `<img src=x onerror='document.title="hacked"'><script>document.title="hacked"</script>
    <iframe src='${attack}'></iframe><a href='${attack}'>Приз</a>`;
  // Tries to end the declaration it is put in, and then to hide the whole page by a rule of its
  // own.
  const css = 'red;} body{display:none} @import "//evil.example";';
  // Puts the foreign styles into each setting for a font, a colour or a border. The props come
  // last, so an element can add its own, and the id gives the row: 3 starts at 3 * 44 = 132.
  const element = (id: string, elementType: string, props: object) => ({
    id,
    elementType,
    size: { width: 300, height: 40 },
    position: { left: 0, top: Number(id) * 44 },
    fontFamily: css,
    textColor: css,
    placeholderColor: css,
    border: { size: `1px ${css}`, color: css },
    ...props,
  });
  // Each kind of element gets the text or the address in the fields peculiar to it. The rating
  // asks for a billion stars, which would choke the page if they were drawn as told.
  const elementsProps = [
    element('1', 'html-input', { defaultHtml: html }),
    element('2', 'socials', { elementSubtype: 'facebookPost', postHtml: html }),
    element('3', 'arbitraryText', { textContent: html }),
    element('4', 'link', { link: { value: attack, label: 'Ссылка', color: { link: css, visited: css } } }),
    element('5', 'button', { title: 'Кнопка', buttonAction: { type: 'link', link: attack } }),
    element('6', 'textInput', {
      placeholder: html,
      icon: { class: `wexor-heart" ${html}`, position: 'left' },
    }),
    element('7', 'rectangle', { imageUrl: `x"); } body{display:none} ${html}`, maskUrl: `x") ${css}` }),
    element('8', 'video', { video: { link: `${attack}//youtube.com/embed/` } }),
    element('9', 'star-rating', { starsCount: 1e9, activeStarColor: css, unActiveStarColor: css }),
  ];
  const reply = { widgetShowId: 'hostile', settings: { elementsProps, animation: { appearance: css } } };
  await stand.answer('widgets', { reply });
  // Goes through both ways of drawing: a popup stands in the widget's own element, an embedded
  // widget in the place on the page.
  for (const operation of ['show', 'embed'] as const) {
    await widget(page, operation, 'hostile', 'place');
    await expect.poll(async () => (await reports(page)).at(-1)?.name).toBe('ecom_popup_show');
    const drawn = operation === 'show' ? page.locator('wexor-widget') : page.locator('#place');
    for (const name of ['Приз', 'Ссылка', 'Кнопка']) {
      // The event is sent straight to the element, so the handlers run even if something covers it
      // or it can't be seen.
      await drawn.getByText(name, { exact: true }).first().dispatchEvent('click');
    }
    await widget(page, 'closeAll');
  }
  // The title proves that no script ran, the visible body that no foreign rule took hold, and the
  // single page that no window was opened.
  await expect(page).toHaveTitle('Виджеты');
  await expect(page.locator('body')).toBeVisible();
  expect(page.context().pages()).toHaveLength(1);
});

test('settings that nobody can read show nothing and warn once', async ({ page, stand }) => {
  const warnings: string[] = [];
  page.on('console', (message) => message.type() === 'warning' && warnings.push(message.text()));
  // Wrong at four depths: the settings as a whole, the list of elements, an element that lacks its
  // options, and an entry that is no element.
  const broken = [
    'nonsense',
    { elementsProps: 'nonsense' },
    { elementsProps: [{ id: '1', elementType: 'radioBtn' }] },
    { elementsProps: [null] },
  ];
  for (const settings of broken) {
    await stand.answer('widgets', { reply: { settings } });
    await widget(page, 'show', 'broken', 'a-show');
    await expect.poll(() => warnings.length).toBe(1);
    // Empties the very array the listener writes to, so that the next settings are counted from
    // zero again.
    warnings.length = 0;
  }
  await expect(page.locator('.d2lkz2v0-widget')).toHaveCount(0);
  // What was not shown must not be reported as shown either.
  expect(await reports(page)).toEqual([]);
});

test.describe('in a browser whose language has a decimal point', () => {
  test.use({ locale: 'en-US' });

  test('a comma in a number is that point', async ({ page, stand }) => {
    // Both kinds of element get the same field of numbers, so the rule is checked for the two of
    // them.
    const field = { type: 'number', label: 'Вес', numberProps: { fractional: true } };
    await showElements(
      page,
      stand,
      { ...field, elementType: 'numInput' },
      { ...field, elementType: 'textInput' },
    );
    for (const input of await page.getByLabel('Вес').all()) {
      // Types key by key, so the field meets the comma as a visitor's keyboard sends it. The value
      // is compared after the field has lost the focus.
      await input.pressSequentially('2,5');
      await input.blur();
      await expect(input).toHaveValue('2.5');
    }
  });
});

test('an empty address opens nothing', async ({ page, stand }) => {
  await showElements(
    page,
    stand,
    { elementType: 'link', link: { value: '', label: 'Ссылка' } },
    { elementType: 'button', title: 'Кнопка', buttonAction: { type: 'link', link: ' ' } },
  );
  // Replaces the opening of windows by something that leaves a trace: a call would change the
  // title, and no window would come.
  await page.evaluate(() => (window.open = () => ((document.title = 'opened'), null)));
  await page.getByText('Кнопка').click();
  // A soft check lets the test go on to the link, so one run tells about both elements.
  await expect.soft(page).toHaveTitle('Виджеты');
  await expect(page.getByText('Ссылка')).not.toHaveAttribute('href');
});

test('a timer and a phone number are drawn at the sizes of their settings', async ({ page, stand }) => {
  const icon = { class: 'wexor-heart', position: 'left' };
  await showElements(
    page,
    stand,
    { elementType: 'timer', fontSize: 7, timestamp: { type: 'forAWhile', value: '2026-01-01T03:21:45' } },
    { elementType: 'phoneInput', elementSubtype: 'homeland', fontSize: 20, label: 'Телефон', icon },
  );
  // The sizes are multiples of the setting: 7 * 6.068 = 42.476 for the digits and 7 * 2 = 14 for
  // the words beside them.
  await expect.soft(page.locator('.d2lkz2v0-timer__num').first()).toHaveCSS('font-size', '42.476px');
  await expect.soft(page.locator('.d2lkz2v0-timer__text').first()).toHaveCSS('font-size', '14px');
  await expect.soft(page.getByLabel('Телефон')).toHaveCSS('padding-left', '2px');
  expect(
    (await page.getByLabel('Страна').boundingBox())!.width,
    '"RU" and the air before it',
  ).toBeGreaterThan(36);
});
