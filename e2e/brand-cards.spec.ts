import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { logIn, openApp } from './buyer';
import { expect, test } from './fixtures';

const BRAND_FOLDER = /kvr-upload\/brands\/([\w-]+)/g;
const SCRIPTS = /\.js$/;

/** The scripts that bring the code of brand cards, and the files of the stores. */
function watchLoads(page: Page): { code: string[]; files: string[] } {
  const loads = { code: [] as string[], files: [] as string[] };
  page.on('response', (response) => {
    if (response.url().includes('/stores/')) loads.files.push(response.url());
    if (!SCRIPTS.test(response.url())) return;
    response.text().then(
      (text) => /bc-box|\.bc-card/.test(text) && loads.code.push(text),
      () => undefined, // the page has gone
    );
  });
  return loads;
}

test("a guest logs in on the brand's card and shows the code, and loads nothing of another brand", async ({
  page,
}) => {
  const loads = watchLoads(page);
  await openApp(page, { at: '?brand=tavrin' });
  const card = page.locator('#main-page-block-balance > block-card-tavrin');
  await card.getByRole('button', { name: 'Войти' }).click();
  await logIn(page);
  await expect(card.locator('.tavrin-bonus-value')).toHaveText('1240');
  await card.getByRole('button', { name: 'Показать код' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();

  await expect.poll(() => loads.files.join()).toContain('MuseoSansCyrl-500.woff');
  for (const texts of [loads.code, loads.files]) {
    const folders = [...texts.join().matchAll(BRAND_FOLDER)].map(([, folder]) => folder);
    expect(new Set(folders)).toEqual(new Set(['tavrin']));
  }
});

test('a brand without a card of its own gets the default one, and no code of the others', async ({
  page,
}) => {
  const loads = watchLoads(page);
  await openApp(page, { at: '?brand=casperin' });
  await expect(page.locator('block-card-default')).toBeVisible();
  expect(loads).toEqual({ code: [], files: [] });
});

test("the brand's card is asked for beside the start; while it fails to come, the default one serves", async ({
  page,
}) => {
  let isAskedFor = false;
  let letThrough = () => undefined as void;
  const isLetThrough = new Promise<void>((go) => (letThrough = go));
  await page.route(SCRIPTS, async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes('quillet-main')) {
      isAskedFor = true;
      await isLetThrough;
    }
    await route.fulfill({ response });
  });
  await page.route('**/app-start', async (route) => {
    await expect.poll(() => isAskedFor, 'the card is asked for before the start has answered').toBe(true);
    await route.continue();
  });
  await openApp(page, { at: '?brand=quilletFerrow', as: DEMO_PHONE });

  await expect(page.locator('block-card-default')).toContainText('1240');
  letThrough();
  await expect(page.locator('block-card-quillet-ferrow')).toContainText('1240');
  await expect(page.locator('block-card-default')).toBeHidden();
  await expect(page.locator('#main-page-block-balance')).toHaveCSS('margin', '0px');
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test("ulvick's strip chooses the order type once, however often it is tapped", async ({ page, stand }) => {
  await openApp(page, { at: '?brand=ulvick', as: DEMO_PHONE });
  const takeAway = page.locator('block-card-ulvick .self');
  await takeAway.click({ trial: true });
  await takeAway.evaluate((button: HTMLElement) => [1, 2, 3, 4, 5].forEach(() => button.click()));
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(takeAway).toHaveClass(/active/);
  await expect(page).toHaveURL(/#\/main/);
  const timesTold = async () =>
    (await stand.bodies('set-state')).filter(
      (body) => JSON.stringify(body) === '{"items":{"type":"takeaway"}}',
    ).length;
  await expect.poll(timesTold).toBe(1);
  await expect(async () => {
    await page.keyboard.press('Escape'); // it takes no key before it has come to rest
    await expect(page.locator('ion-modal')).toHaveCount(0, { timeout: 1000 });
  }).toPass();
  expect(await timesTold()).toBe(1);
});
