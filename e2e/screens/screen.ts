import type { Page } from '@playwright/test';
import type { ANDROID, Stand } from '../fixtures';

/** A page or sheet of the app in one of its states, and the way there. */
export interface Screen {
  /** the route or the sheet's name, plus a word for a variant */
  name: string;
  /** `ANDROID` or `IPHONE`, for a screen that only a phone has */
  device?: typeof ANDROID;
  /** Opens the app and goes there as a guest would; ends when the screen stands. */
  reach(page: Page, stand: Stand): Promise<void>;
}
