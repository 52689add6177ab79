import { expect, type Locator } from '@playwright/test';
import { atRest, type Hand, topScreenFinder } from './hand';

const MOST_KEYS_TO_A_TARGET = 80;

/** A screen of the app, on which this hand notes what it has used last. */
type Screen = Element & { usedLast?: Element };

/**
 * Gets everywhere by Tab, Shift+Tab and the arrows. It fails unless the focus goes into a screen that opens, comes back
 * to where it was when that one closes, and can be seen at every stop.
 */
export const keyboard: Hand = {
  press: async (target) => {
    await reach(target);
    const isTick = await target.evaluate((element) => element.matches('input, [role=radio]'));
    await target.page().keyboard.press(isTick ? 'Space' : 'Enter');
  },
  type: async (field, text) => {
    await reach(field);
    await field.page().keyboard.type(text);
  },
  close: async (sheet) => {
    await atRest(sheet);
    await sheet.page().keyboard.press('Escape');
  },
};

async function reach(target: Locator): Promise<void> {
  const page = target.page();
  const topScreen = await topScreenFinder(page);
  const expectNo = (fault: typeof faultAtStop, when: string) =>
    expect
      .configure({ soft: true })
      .poll(() => page.evaluate(fault, topScreen), {
        message: `the focus ${when} ${target}`,
        intervals: [50],
      })
      .toBe('');

  await atRest(target);
  await expectNo(faultAtStart, 'before the way to');
  const element = (await target.elementHandle())!;
  let keys = 0;
  for (let key; (key = await element.evaluate(keyTowards));) {
    if (++keys > MOST_KEYS_TO_A_TARGET) throw new Error(`The keyboard does not reach ${target}`);
    await page.keyboard.press(key);
    await expectNo(faultAtStop, `after ${key} on the way to`);
  }
  await page.evaluate((find: () => Screen) => void (find().usedLast = document.activeElement!), topScreen);
}

// What follows runs in the page.

function keyTowards(target: Element): string | undefined {
  const focused = document.activeElement!;
  if (!document.hasFocus()) return 'Tab'; // the target is in a frame, and the focus not yet
  if (focused === target) return undefined;
  const isAhead = focused.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_FOLLOWING;
  const group = (element: Element) => element.matches('input[type=radio]') && element.getAttribute('name');
  if (group(target) && group(target) === group(focused)) return isAhead ? 'ArrowDown' : 'ArrowUp';
  return isAhead ? 'Tab' : 'Shift+Tab';
}

function faultAtStart(topScreen: () => Screen): string {
  const screen = topScreen();
  const focused = document.activeElement!;
  const usedLast = screen.matches('ion-menu') ? undefined : screen.usedLast; // the menu opens afresh each time
  const place = focused.outerHTML.slice(0, 200);
  if (!usedLast) {
    // The page that the app opens on is entered from the browser's own bar.
    const isFirstPage = screen.matches('ion-router-outlet > app-main:only-child');
    return screen.contains(focused) || isFirstPage ? '' : `has not gone into the screen: ${place}`;
  }
  // From an element that has gone or was switched off, the browser goes on by itself.
  const isStillThere = usedLast.checkVisibility() && !usedLast.matches(':disabled');
  return isStillThere && focused !== usedLast ? `has not come back: ${place}` : '';
}

function faultAtStop(topScreen: () => Screen): string {
  const host = document.activeElement!;
  const focused = host.shadowRoot?.activeElement ?? host;
  const place = focused.outerHTML.slice(0, 200);
  if (!topScreen().contains(host)) return `has left the top screen: ${place}`;
  if (focused.matches('iframe')) return ''; // its page draws its own ring

  const [{ x, y, width, height }] = focused.getClientRects();
  const seen = document.elementFromPoint(x + width / 2, y + height / 2);
  if (!host.parentElement!.contains(seen)) return `is out of sight: ${place}`;
  const hasCaret = focused.matches('textarea, input:not([type=radio], [type=checkbox])');
  const { outlineStyle, opacity } = getComputedStyle(focused);
  return hasCaret || (outlineStyle !== 'none' && opacity !== '0') ? '' : `has no ring: ${place}`;
}
