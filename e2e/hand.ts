import type { Locator } from '@playwright/test';

/** How a guest works the app. A step that takes a hand can be gone through with any of them. */
export interface Hand {
  /** Presses a button, or ticks a box or a choice. */
  press(target: Locator): Promise<void>;
  /** Types into a field, key by key. */
  type(field: Locator, text: string): Promise<void>;
}

/** For the walks that do not care. */
export const mouse: Hand = {
  press: (target) => target.click(),
  type: (field, text) => field.pressSequentially(text),
};
