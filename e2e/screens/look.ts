// `npm run look`: photographs every screen in three windows and two sets of colours. It judges nothing.
import type { Page } from '@playwright/test';
import { mkdir } from 'node:fs/promises';
import sharp from 'sharp';
import { SCREENS } from '.';
import { CAFE_COLOURS, colours, DARK_COLOURS } from '../../platform/brand/colours';
import { test } from '../fixtures';

const FOLDER = '.look';
const GAP = 12;
const USUAL = { width: 390, height: 844 };
const SMALL = { width: 360, height: 640 };
const DESKTOP = { width: 1440, height: 800 };

type Photos = Record<'small' | 'usual' | 'desktop', Buffer>;

for (const screen of SCREENS) {
  test(screen.name, async ({ browser, stand }) => {
    const photos: Photos[] = [];
    for (const scheme of [CAFE_COLOURS, DARK_COLOURS]) {
      Object.assign(colours, scheme); // the stand-in runs in this process
      await stand.reset();
      const page = await browser.newPage({ ...screen.device, deviceScaleFactor: 1 });
      await screen.reach(page, stand);
      photos.push({
        usual: await photograph(page, USUAL),
        small: await photograph(page, SMALL),
        desktop: await photograph(page, DESKTOP),
      });
      await page.close();
    }
    await join(photos, `${FOLDER}/${screen.name.replace(/[^\p{L}\d]+/gu, '-')}.png`);
  });
}

async function photograph(page: Page, size: typeof USUAL): Promise<Buffer> {
  await page.setViewportSize(size);
  await page.waitForTimeout(500); // sheets, sliders and the grid follow a new size by timers
  await page.evaluate(() => document.fonts.ready);
  return page.screenshot({ animations: 'disabled' });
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
