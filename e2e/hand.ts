import { expect, type JSHandle, type Locator, type Page } from '@playwright/test';

/** How a guest works the app. A step that takes a hand can be gone through with any of them. */
export interface Hand {
  /** Presses a button, or ticks a box or a choice. */
  press(target: Locator): Promise<void>;
  /** Types into a field, key by key. */
  type(field: Locator, text: string): Promise<void>;
  /** Closes a sheet without an answer. */
  close(sheet: Locator): Promise<void>;
}

/** A sheet's element covers the whole window, and the sheet itself never its top. */
const BESIDE_THE_SHEET = { position: { x: 8, y: 8 } };

/** For the walks that do not care. */
export const mouse: Hand = {
  press: (target) => target.click(),
  type: (field, text) => field.pressSequentially(text),
  close: (sheet) => sheet.click(BESIDE_THE_SHEET),
};

let lastTap = 0;

export const thumb: Hand = {
  press: async (target) => {
    // The app takes two quick taps on one place for one, and a guest reads before the next.
    await new Promise((resolve) => setTimeout(resolve, lastTap + 500 - Date.now()));
    await target.tap();
    lastTap = Date.now();
  },
  type: async (field, text) => {
    await field.tap();
    await field.selectText(); // as a field that Tab leads to has it
    await field.page().keyboard.type(text);
  },
  close: async (sheet) => {
    await atRest(sheet);
    await sheet.tap(BESIDE_THE_SHEET);
  },
};

/** Waits until the target can be used and nothing slides or fades. Spinners and skeletons never rest, and don't count. */
export async function atRest(target: Locator): Promise<void> {
  await expect(target).toBeVisible();
  await expect(target).toBeEnabled();
  await expect(target.locator('xpath=ancestor-or-self::*[@inert]')).toHaveCount(0);
  await target.page().waitForFunction(() => {
    const isMoving = ({ playState, effect }: Animation) =>
      playState === 'running' && effect?.getTiming().iterations !== Infinity;
    return (
      !document.querySelector('.ion-page-invisible, .overlay-hidden') &&
      !document.getAnimations().some(isMoving)
    );
  });
}

/** Gives the page a function that finds its top screen: the menu, sheet or question that lies last, or else the page. */
export function topScreenFinder(page: Page): Promise<JSHandle<() => Element>> {
  return page.evaluateHandle(() => () => {
    const last = (selector: string) => [...document.querySelectorAll(selector)].at(-1);
    return (
      last('ion-menu.show-menu, ion-modal, ion-popover, ion-alert') ??
      last('ion-router-outlet > .ion-page:not(.ion-page-hidden)') ??
      document.body
    );
  });
}

/** Puts a finger on the middle of what can be seen of the target and moves it up or down. Answers with what lets go. */
export async function drag(target: Locator, by: number): Promise<() => Promise<void>> {
  const page = target.page();
  await atRest(target);
  const { x, y } = await target.evaluate((element) => {
    const { left, width, top, bottom } = element.getBoundingClientRect();
    return { x: left + width / 2, y: (Math.max(top, 0) + Math.min(bottom, innerHeight)) / 2 };
  });
  return moveFinger(page, { x, y }, { x, y: y + by });
}

interface Spot {
  x: number;
  y: number;
}

/** Puts a finger down and moves it. Answers with what lets go. */
export async function moveFinger(page: Page, from: Spot, to: Spot): Promise<() => Promise<void>> {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Spot[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', from);
  for (let step = 1; step <= 20; step++) {
    const on = (start: number, end: number) => start + ((end - start) * step) / 20;
    await touch('touchMove', { x: on(from.x, to.x), y: on(from.y, to.y) });
    await page.waitForTimeout(16); // else the browser hears only of the last place
  }
  return async () => {
    await touch('touchEnd');
    await session.detach();
  };
}
