// `npm run lost`: each script that a page fetches later fails once, on the way to every screen.
import type { Page, Route } from '@playwright/test';
import { SCREENS } from '.';
import { test } from '../fixtures';

/** Fetched by `import()`, unlike the scripts of other makers. */
const OF_THE_APP = /\/chunk-[^/]+$/;
const NEW_LINE_MS = 300;

/** What becomes of a lost request. */
const LOSSES: Record<string, (route: Route, page: Page) => Promise<void>> = {
  'breaks off': (route) => route.abort(),
  // The line has gone without a word. Soon the device reports that there is another one.
  'is never answered': async (_route, page) => {
    await new Promise((resolve) => setTimeout(resolve, NEW_LINE_MS));
    await page.evaluate(() => dispatchEvent(new Event('online')));
  },
};

/**
 * The first request for each script is lost. For a file of the app that the browser itself asks for this is final: the
 * older ones remember such a failure.
 */
async function loseEachOnce(page: Page, lose: (typeof LOSSES)[string]): Promise<void> {
  const asked = new Set<string>();
  const remembered = new Set<string>();
  await page.route(/^[^?]*\.js(\?|$)/, (route) => {
    const request = route.request();
    const url = request.url().replace(/[?&]_=\d+$/, ''); // so the app marks its second try for another maker's script
    if (/\/main-[^/]+$/.test(url)) return route.continue();
    if (asked.has(url) && !remembered.has(url)) return route.continue();
    asked.add(url);
    if (request.resourceType() === 'script' && OF_THE_APP.test(url)) remembered.add(url);
    return lose(route, page);
  });
}

// On a phone the files lie beside the app.
for (const [manner, lose] of Object.entries(LOSSES)) {
  for (const screen of SCREENS.filter(({ device }) => !device)) {
    test(`${screen.name}, when each request for a script ${manner} once`, async ({ browser, stand }) => {
      const page = await browser.newPage();
      await loseEachOnce(page, lose);
      await screen.reach(page, stand);
      await page.unrouteAll({ behavior: 'ignoreErrors' }); // the screen may stand before every script has come
      await page.close();
    });
  }
}
