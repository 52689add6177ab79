// `npm run look`: photographs every screen in three windows, in two sets of colours and with larger text. It judges nothing.
import type { Page } from '@playwright/test';
import { mkdir } from 'node:fs/promises';
import sharp from 'sharp';
import { SCREENS } from '.';
import { DARK_COLOURS } from '../../platform/brand/colours';
import { themeVariables } from '../../src/app/shell/root/theme-style';
import { test } from '../fixtures';

const FOLDER = '.look';
const GAP = 12;
const USUAL = { width: 390, height: 844 };
const SMALL = { width: 360, height: 640 };
const DESKTOP = { width: 1440, height: 800 };

const WINDOWS = { usual: USUAL, small: SMALL, desktop: DESKTOP };
/** What the app would make of the dark brand's record, laid over the page: so each way is gone only once. */
const DARK = `${themeVariables(DARK_COLOURS)} *, ::before { transition: none; }`.replaceAll(
  ';',
  ' !important;',
);

/** What a phone does on which the guest has chosen larger text. */
const LARGE_TEXT = 'html, body { text-size-adjust: 130% !important; }';

/** By the name of the window. */
type Photos = Record<string, Buffer>;

for (const screen of SCREENS) {
  test(screen.name, async ({ browser, stand }) => {
    const page = await browser.newPage({
      isMobile: true, // else there is no larger text
      ...screen.device,
      deviceScaleFactor: 1,
      reducedMotion: 'reduce',
    });
    await screen.reach(page, stand);
    const photos: Photos[] = [{}, {}];
    for (const [name, size] of Object.entries(WINDOWS)) {
      await resize(page, size);
      photos[0][name] = await page.screenshot();
      photos[1][name] = await page.screenshot({ style: name === 'small' ? LARGE_TEXT : DARK });
    }
    await page.close();
    await join(photos, `${FOLDER}/${screen.name.replace(/[^\p{L}\d]+/gu, '-')}.png`);
  });
}

async function resize(page: Page, size: typeof USUAL): Promise<void> {
  await page.setViewportSize(size);
  await page.waitForTimeout(500); // sheets, sliders and the grid follow a new size by timers
  await page.waitForFunction(
    () =>
      document.fonts.status === 'loaded' &&
      [...document.images].every((image) => {
        const { x, y, width, height } = image.getBoundingClientRect();
        return image.complete || document.elementFromPoint(x + width / 2, y + height / 2) !== image;
      }),
  );
}

/** The phones side by side; to their right the desktop windows at half size, one above the other. */
async function join(photos: Photos[], file: string): Promise<void> {
  const pair = SMALL.width + USUAL.width + 2 * GAP;
  const half = { width: DESKTOP.width / 2, height: DESKTOP.height / 2 };
  const right = photos.length * pair;
  const parts = await Promise.all(
    photos.map(async ({ small, usual, desktop }, n) => [
      { input: small, left: n * pair, top: 0 },
      { input: usual, left: n * pair + SMALL.width + GAP, top: 0 },
      { input: await sharp(desktop).resize(half).toBuffer(), left: right, top: n * (half.height + GAP) },
    ]),
  );
  await mkdir(FOLDER, { recursive: true });
  await sharp({
    create: { width: right + half.width, height: USUAL.height, channels: 3, background: '#888' },
  })
    .composite(parts.flat())
    .toFile(file);
}
