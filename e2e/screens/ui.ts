/*
 * Says how to bring each of these modals onto the screen. Every entry pairs a name with a `reach`
 * that starts the app on the page it is given, taps its way to the modal and resolves only when
 * something inside the modal is there. Steps shared by several entries come from the helpers in
 * taps.
 */
import { openApp } from '../buyer';
import type { Screen } from './screen';
import { button, NEWCOMER, openFromMenu, openProfileSection, tap } from './taps';

export const UI_SCREENS: Screen[] = [
  {
    name: 'AgreementTextModalComponent',
    async reach(page) {
      await openApp(page);
      await tap(page, 'Войти');
      await page.getByRole('link', { name: 'Согласие на обработку' }).click();
      await page.locator('app-agreement-text-modal .button').waitFor();
    },
  },
  {
    name: 'CrossModal',
    async reach(page) {
      await openFromMenu(page, 'Наши соседи');
      // The heading belongs to the document inside the iframe, so a plain page locator would not
      // find it.
      await page.frameLocator('cross-modal iframe').getByRole('heading').waitFor();
    },
  },
  {
    name: 'DateWheelModal',
    async reach(page) {
      await openProfileSection(page, /^Дата рождения/, { as: NEWCOMER });
      await button(page, 'Выбрать').waitFor();
      await page.locator('ion-datetime.datetime-ready').waitFor();
    },
  },
  {
    name: 'UrlInternalModal',
    async reach(page) {
      await openFromMenu(page, 'Журнал');
      await tap(page, /Наше первое кафе/);
      await tap(page, 'Соседи');
      await page.frameLocator('ion-modal iframe').getByRole('heading').waitFor();
    },
  },
];
