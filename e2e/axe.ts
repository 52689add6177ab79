import { expect, type Locator, type Page } from '@playwright/test';
import type Axe from 'axe-core';
import { readFileSync } from 'node:fs';
import { atRest, type Hand, topScreenFinder } from './hand';

declare const axe: typeof Axe;

/** What axe finds serious or critical on the top screen, a line for each element. Frames are other people's pages. */
async function seriousFindings(page: Page): Promise<string[]> {
  if (await page.evaluate(() => typeof axe === 'undefined'))
    await page.addScriptTag({ content: readFileSync('node_modules/axe-core/axe.min.js', 'utf8') });
  return page.evaluate(
    async (topScreen) => {
      // With a page, the document's own rules are checked too.
      const scope = topScreen().matches('.ion-page') ? document : topScreen();
      const { violations } = await axe.run(scope, { resultTypes: ['violations'], iframes: false });
      return violations
        .filter(({ impact }) => impact === 'serious' || impact === 'critical')
        .flatMap(({ id, nodes }) =>
          nodes.map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
        );
    },
    await topScreenFinder(page),
  );
}

/** The same hand, which before a press scans a screen that it has not yet seen made of just these parts. */
export function scanning(hand: Hand): Hand {
  const scanned = new Set<string>();
  const scanBefore = (act: Hand['press']) => async (target: Locator) => {
    const page = target.page();
    await atRest(target);
    const parts = await page.evaluate(partsOf, await topScreenFinder(page));
    if (!scanned.has(parts)) {
      expect.soft(await seriousFindings(page), `axe, before ${target}`).toEqual([]);
    }
    scanned.add(parts);
    await act(target);
  };
  return { ...hand, press: scanBefore(hand.press), close: scanBefore(hand.close) };
}

/** Runs in the page. */
function partsOf(topScreen: () => Element): string {
  const parts = [...topScreen().querySelectorAll('*')].map(({ tagName, role }) => `${tagName} ${role}`);
  return [...new Set(parts)].sort().join();
}
