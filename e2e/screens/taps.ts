import type { Locator, Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import { fromMenu } from '../steps';

/** A buyer of the demo café who has bought nothing yet: all her lists are empty. */
export const NEWCOMER = '79000000002';

/** Of several such buttons the last: sheets stand behind the page in the document. */
export const button = (page: Page, name: string | RegExp): Locator =>
  page.getByRole('button', { name, exact: true }).last();

export const tap = (page: Page, name: string | RegExp): Promise<void> => button(page, name).click();

/** Waits until these words can be seen. */
export const see = (within: Page | Locator, text: string | RegExp): Promise<void> =>
  within.getByText(text).filter({ visible: true }).first().waitFor();

export const topSheet = (page: Page): Locator => page.locator('ion-modal').last();

/** Opens the app as a buyer and takes an item of the side menu. */
export async function openFromMenu(
  page: Page,
  item: string,
  { as = DEMO_PHONE, at = '' } = {},
): Promise<void> {
  await openApp(page, { as, at });
  await fromMenu(page, item);
}

export async function openProfile(page: Page, { as = DEMO_PHONE, brand = '' } = {}): Promise<void> {
  await openApp(page, { as, at: `${brand && `?brand=${brand}`}#/profile/view` });
  await button(page, 'Настройки профиля').waitFor();
}

/** Opens what stands behind the profile's round button. */
export async function openProfileSection(page: Page, section: string | RegExp, who = {}): Promise<void> {
  await openProfile(page, who);
  await tap(page, 'Настройки профиля');
  await tap(page, section);
}
