/*
 * Counts what the app asks the server when it starts with the storage of an earlier start. The
 * tests first open the app to the end, then load it again while a route holds back its main
 * script, so that whatever the stand receives meanwhile was asked without that script. Counts are
 * compared as differences, since the stand goes on counting over both starts.
 */
import type { Page } from '@playwright/test';
import { logIn, openApp } from './buyer';
import { ANDROID, expect, test, type Stand } from './fixtures';

const mainPage = (page: Page) => page.locator('main-page-block-card button').first();
/**
 * Gives the counts in a fixed order, app-start first and main-page second; the pairs expected
 * below, such as [1, 0], are read the same way.
 */
const howOften = (stand: Stand) =>
  Promise.all(['app-start', 'main-page'].map(async (name) => (await stand.calls(name)).length));

/** Opens the app anew, and counts the questions for start and main page that go out before the app's script runs. */
async function countEarly(page: Page, stand: Stand, at = ''): Promise<number[]> {
  // From the app's own page, an address that differs only after the # would not load the document
  // again, and there would be no second start to count.
  await page.goto('about:blank');
  const before = await howOften(stand);
  let letRun!: () => void;
  const mayRun = new Promise<void>((resolve) => (letRun = resolve));
  await page.route('**/main-*.js', (route) => mayRun.then(() => route.continue()));
  // The default wait for the load event would hang here, because the script it needs is released
  // only further down.
  await page.goto(`/${at}`, { waitUntil: 'commit' });
  await page.waitForTimeout(1000); // also for what must not be asked
  const after = await howOften(stand);
  letRun();
  // With [1, 2] before and [2, 3] after, the result is [1, 1]. The inner `at` is the place in the
  // list, not the address.
  return after.map((count, at) => count - before[at]);
}

/**
 * Returns only when a card of the main page is there, so the first start has its answers before a
 * test changes the stand or starts again.
 */
async function openOnce(page: Page, phone?: 'android'): Promise<void> {
  await openApp(page, { phone });
  await mainPage(page).waitFor();
}

/** The saved cart tells the next start its city. */
const knowsCity = (page: Page) =>
  page.waitForFunction(() =>
    Object.entries(localStorage).some((entry) => /_cart,.*cityId":"/.test(`${entry}`)),
  );

test('a second start asks while its script is read, and opens with what was answered', async ({
  page,
  stand,
}) => {
  await openOnce(page);
  await knowsCity(page);
  // At this point app-start was asked once and main-page twice, first without a city and then with
  // it, as the bodies at the end of the test show.
  const [starts, pages] = await howOften(stand);
  let questions = 0;
  // Lets the first question through and aborts those after it: `questions++` gives 0, which is
  // false, only once.
  await page.route('**/api/main-page', (route) => (questions++ ? route.abort() : route.continue()));
  expect(await countEarly(page, stand)).toEqual([1, 1]);
  await mainPage(page).waitFor(); // only the early question for it has an answer
  // An app that asked again for itself would bring app-start to `starts + 2`.
  expect(await howOften(stand)).toEqual([starts + 1, pages + 1]);
  const [first, second] = await stand.bodies('app-start');
  expect(second).toEqual(first);
  // The first start has learnt the city, and the second one begins there.
  expect(await stand.bodies('main-page')).toEqual([{}, { city_id: 'kazan' }, { city_id: 'kazan' }]);
});

test('a second start of a buyer asks the server nothing twice', async ({ page, stand }) => {
  await openApp(page);
  await mainPage(page).click();
  await logIn(page);
  await expect.poll(() => stand.calls('unread-messages')).not.toEqual([]);
  await knowsCity(page);
  const asked: string[] = [];
  // Takes what follows /api/ as the name, so an address ending in /api/main-menu adds 'main-menu'.
  // Other requests give an empty list and add nothing.
  page.on('request', (request) => asked.push(...(/\/api\/(.+)/.exec(request.url())?.slice(1) ?? [])));
  await page.reload();
  await expect.poll(() => asked).toContain('acquiring-client-buyer-card-list');
  await page.waitForTimeout(2000); // for what should not be asked
  // The whole list is compared, so a question asked twice fails the test just as a new one does.
  // Names added here must keep the alphabetical order of the sort.
  expect(asked.sort()).toEqual([
    'acquiring-client-buyer-card-list',
    'app-start',
    'buyer-info',
    'get-login-settings',
    'get-state',
    'main-menu',
    'main-page',
    'order-code-generate',
    'unread-messages',
  ]);
});

test('a second start begins in the colours of the first, and goes on in those that the server has now', async ({
  page,
  stand,
}) => {
  const paint = (mainPageBackgroundColor: string) =>
    stand.answer('app-start', { patch: { style: { mainPageBackgroundColor } } });
  await paint('#000010');
  await openOnce(page);
  await paint('#000020');
  let letRun!: () => void;
  const mayRun = new Promise<void>((resolve) => (letRun = resolve));
  await page.route('**/main-*.js', (route) => mayRun.then(() => route.continue()));
  await page.reload({ waitUntil: 'commit' });
  // The app's script is still held back, so this colour can't be its work: it is #000010 from the
  // first start, though the server already answers #000020, which is rgb(0, 0, 32).
  await expect(page.locator('body')).toHaveCSS('background-color', 'rgb(0, 0, 16)');
  letRun();
  await expect(page.locator('.page.main')).toHaveCSS('background-color', 'rgb(0, 0, 32)');
});

// The last entry of each row is what may go out early, as app-start and main-page. Another page
// still needs the start but not the main page; with another query, version or organisation neither
// question is asked early.
for (const [change, at, globals, early] of [
  ['another page', '#/shop/category-list', {}, [1, 0]],
  ['another query', '?qr-url-desk=table-7', {}, [0, 0]],
  ['another version', '', { APP_VERSION: '77.2.0' }, [0, 0]],
  ['another organisation', '', { ORGANIZATION_ID: 'organisation-kz' }, [0, 0]],
] as const)
  test(`a start with ${change} asks nothing early that would be wrong`, async ({ page, stand }) => {
    await openOnce(page);
    await stand.surround({ globals });
    expect(await countEarly(page, stand, at)).toEqual(early);
  });

test('a server that needs the order of the two is asked for the start alone', async ({ page, stand }) => {
  await openOnce(page);
  const deployment = await page.evaluate(() => (window as { DEPLOYMENT?: object }).DEPLOYMENT);
  // The deployment is spread into the new one so that its other settings stay as they were and
  // only the order of asking changes.
  await stand.surround({ globals: { DEPLOYMENT: { ...deployment, asksInTurn: true } } });
  // The start before this one ran without the setting, and nothing goes out early. Once this start
  // has finished, the next one asks early for app-start, and main-page has to wait for its turn.
  expect(await countEarly(page, stand)).toEqual([0, 0]);
  await mainPage(page).waitFor();
  expect(await countEarly(page, stand)).toEqual([1, 0]);
  await mainPage(page).waitFor();
});

test.describe('on a phone', () => {
  test.use(ANDROID);

  test("the questions and the token come from the phone's own storage", async ({ page, stand }) => {
    await openOnce(page, 'android');
    expect(await countEarly(page, stand)).toEqual([1, 1]);
    await mainPage(page).waitFor();
  });
});
