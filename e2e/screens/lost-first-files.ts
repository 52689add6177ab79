// `npm run lost`: the two files that nobody fetches by `import()`, the app's first script and its style sheet.
import type { Page, Route } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { loggedInToken, openApp } from '../buyer';
import { expect, test } from '../fixtures';

const SCRIPT = /\/main-[^/]+\.js$/;
/**
 * Allows a query after the name, as in `/styles-ab.css?x`. The script's pattern ends at `.js`, so
 * a script with a query would pass by the losses.
 */
const STYLE_SHEET = /\/styles-[^/]+\.css(\?|$)/;
const breaksOff = (route: Route) => route.abort();
const comes = (route: Route) => route.continue();
/**
 * A promise that never settles leaves the route unanswered, so the request stays pending instead
 * of failing.
 */
const hangs = () => new Promise<void>(() => undefined);

/** Opens a table's address, while the first requests for a file are lost. Answers how often the page was loaded. */
async function openTable(page: Page, file: RegExp, losses: ((route: Route) => Promise<void>)[]) {
  const address = `/?t=${await loggedInToken(page, DEMO_PHONE)}&qr-url-desk=table-7`;
  let loads = 0;
  page.on('domcontentloaded', () => loads++);
  // Each matching request takes the next loss off the list, and once it is empty the file comes.
  // With `[breaksOff, breaksOff]` the first two requests fail and the third succeeds.
  await page.route(file, (route) => (losses.shift() ?? comes)(route));
  // By default `goto` waits for the load event, which a hanging script would hold back. `commit`
  // returns as soon as the document begins to arrive.
  await page.goto(address, { waitUntil: 'commit' });
  return () => loads;
}
const table = (page: Page) => page.getByRole('heading', { name: 'Столик 7' });
const help = (page: Page) => page.getByRole('button', { name: 'Загрузить снова' });

test('the first script breaks off: the page loads itself anew, also where the line comes back late', async ({
  page,
}) => {
  let isBack = false;
  // The first navigation is a document request and has to pass while `isBack` is still false.
  // Other requests for the page's address fail until the flag turns, which the handler reads anew
  // each time.
  await page.route('/?*', (route) =>
    isBack || route.request().resourceType() === 'document' ? route.continue() : route.abort(),
  );
  await openTable(page, SCRIPT, [breaksOff]);
  await page.waitForTimeout(3000);
  isBack = true;
  await expect(table(page)).toBeVisible();
});

test('the first script breaks off again after the new start: the guest is asked', async ({ page }) => {
  await openTable(page, SCRIPT, [breaksOff, breaksOff]);
  await expect(page.getByText('Не удалось загрузить приложение')).toBeVisible();
  await help(page).click();
  await expect(table(page)).toBeVisible();
  await expect(help(page)).toBeHidden();
});

test('the first script hangs, and so does its copy: one tap is enough', async ({ page }) => {
  await openTable(page, SCRIPT, [hangs, hangs]);
  await help(page).click({ timeout: 30_000 });
  await expect(table(page)).toBeVisible({ timeout: 30_000 });
});

test('the first script hangs, and the host closes for a while: a tap shows its page', async ({ page }) => {
  await openTable(page, SCRIPT, [hangs]);
  // Registered after the page has loaded, so the first document is the real one and only the new
  // start meets this answer.
  await page.route('/?*', (route) => route.fulfill({ contentType: 'text/html', body: 'Back at noon' }));
  await help(page).click({ timeout: 30_000 });
  await expect(page.getByText('Back at noon')).toBeVisible();
});

test('the first script is lost while its copy comes: the copy is not broken off', async ({ page }) => {
  // The empty functions are replaced at once, because a promise runs its executor immediately.
  // From then on `lose` and `letCome` decide when the first request fails and when the copy may go
  // on.
  let [lose, letCome] = [() => {}, () => {}];
  const isLost = new Promise<void>((resolve) => (lose = resolve));
  const mayCome = new Promise<void>((resolve) => (letCome = resolve));
  await openTable(page, SCRIPT, [
    (route) => isLost.then(() => breaksOff(route)),
    (route) => mayCome.then(() => comes(route)),
  ]);
  await help(page).waitFor({ timeout: 30_000 });
  // The wait is set up before the click; the other way round, the copy could be requested before
  // anyone listens.
  const [copy] = await Promise.all([page.waitForRequest(SCRIPT), help(page).click()]);
  lose();
  await page.waitForTimeout(1000); // for the start that should not come
  letCome();
  await expect(table(page)).toBeVisible();
  // A new start would have cancelled the copy, which was still held back during that second, and
  // `failure()` would then give a reason instead of null.
  expect(copy.failure()).toBeNull();
});

test('the first script is slow: a tap neither breaks it off nor starts the app twice', async ({ page }) => {
  let letCome = () => {};
  const mayCome = new Promise<void>((resolve) => (letCome = resolve));
  const loads = await openTable(page, SCRIPT, [(route) => mayCome.then(() => comes(route)), hangs]);
  await help(page).waitFor({ timeout: 30_000 });
  const [copy] = await Promise.all([page.waitForRequest(SCRIPT), help(page).click()]);
  letCome();
  await expect(table(page)).toBeVisible();
  // The copy hangs, so it can end only by being cancelled. That happens some time after the app
  // has started, hence the polling.
  await expect.poll(() => copy.failure()).toBeTruthy(); // whole, it would load the page anew
  expect(loads()).toBe(1);
});

test('the first script comes when the guest has asked for a new start: the app stays as it is', async ({
  page,
}) => {
  let [letScript, letPage] = [() => {}, () => {}];
  const scriptMayCome = new Promise<void>((resolve) => (letScript = resolve));
  const pageMayCome = new Promise<void>((resolve) => (letPage = resolve));
  const loads = await openTable(page, SCRIPT, [(route) => scriptMayCome.then(() => comes(route))]);
  // Holds back the new start but not the first load, which is over by now. The script is released
  // before the page, so the app is already running when the late document could replace it.
  await page.route('/?*', (route) => pageMayCome.then(() => comes(route)));
  await help(page).click({ timeout: 30_000 });
  letScript();
  await expect(table(page)).toBeVisible();
  letPage();
  await page.waitForTimeout(1000); // for the start that should not come
  expect(loads()).toBe(1);
});

for (const [manner, lose] of Object.entries({ 'breaks off': breaksOff, hangs }))
  test(`the style sheet ${manner}: it comes all the same, without a reload`, async ({ page }) => {
    const loads = await openTable(page, STYLE_SHEET, [lose]);
    // The computed `z-index` shows that the rules are applied, which a finished request alone
    // would not prove.
    await expect(page.locator('.head').first()).toHaveCSS('z-index', '2', { timeout: 30_000 });
    await expect(table(page)).toBeVisible();
    expect(loads()).toBe(1);
  });

test('the style sheet of the marketing widgets, which some browsers block, is asked for once', async ({
  page,
}) => {
  let questions = 0;
  // The comma counts the request and still returns the promise of `abort()` to Playwright.
  await page.route(/widgetBundle\.css/, (route) => (questions++, route.abort()));
  await openApp(page);
  await expect.poll(() => questions).toBe(1);
  // The poll above is content with the first request; this pause leaves time for a second one to
  // show itself.
  await page.waitForTimeout(2500);
  expect(questions).toBe(1);
});
