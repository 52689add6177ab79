// `npm run lost`: each script that a page fetches later fails once, on the way to every screen.
import type { Page } from '@playwright/test';
import { SCREENS } from '.';
import { test } from '../fixtures';

/** Fetched by `import()`, unlike the scripts of other makers. */
const OF_THE_APP = /\/chunk-[^/]+$/;

/**
 * The first request for each script breaks off. For a file of the app that the browser itself asks for this is final: the
 * older ones remember such a failure.
 */
async function loseEachOnce(page: Page): Promise<void> {
  const asked = new Set<string>();
  const remembered = new Set<string>();
  await page.route(/^[^?]*\.js(\?|$)/, (route) => {
    const request = route.request();
    const url = request.url();
    if (/\/main-[^/]+$/.test(url)) return route.continue();
    if (asked.has(url) && !remembered.has(url)) return route.continue();
    asked.add(url);
    if (request.resourceType() === 'script' && OF_THE_APP.test(url)) remembered.add(url);
    return route.abort();
  });
}

// On a phone the files lie beside the app.
for (const screen of SCREENS.filter(({ device }) => !device)) {
  test(screen.name, async ({ browser, stand }) => {
    const page = await browser.newPage();
    await loseEachOnce(page);
    await screen.reach(page, stand);
    await page.close();
  });
}
