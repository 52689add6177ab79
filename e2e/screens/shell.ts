/*
 * Lists the screens that belong to the app as a whole: the side menu, being offline, the forced
 * update, the choice of country and a failed start. The last three depend on what the app gets as
 * it starts, so `stand` is prepared before `openApp`. The offline ones go the other way round: the
 * app must load first, and only then is the network cut.
 */
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import type { Screen } from './screen';
import { button, see, tap } from './taps';

/**
 * `ORGANIZATIONS` is a JSON string and not an array. The list of main page screens uses the same
 * object to get past this choice.
 */
export const TWO_COUNTRIES = {
  globals: {
    ORGANIZATIONS: JSON.stringify([
      { id: 'organisation-ru', name: 'Россия', countryCode: 'RU' },
      { id: 'organisation-kz', name: 'Казахстан', countryCode: 'KZ' },
    ]),
  },
};

// The page "stub" is not here: it is empty, and lies under Android's splash screen.
export const SHELL_SCREENS: Screen[] = [
  {
    name: 'side menu',
    async reach(page) {
      await openApp(page, { as: DEMO_PHONE });
      await tap(page, 'Открыть меню');
      await see(page.locator('ion-menu'), 'Мои заказы');
    },
  },
  {
    name: 'offline',
    async reach(page) {
      await openApp(page, { as: DEMO_PHONE });
      // the codes and the page itself come a moment after the first screen
      await page.waitForFunction(() => localStorage['codeTemplateHtml'] && customElements.get('ion-toast'));
      await page.context().setOffline(true);
      await page.locator('.offline__code').first().waitFor();
    },
  },
  {
    name: 'offline guest',
    async reach(page) {
      await openApp(page);
      // The guest's way waits for the toast component alone and not for stored codes, which the
      // entry above needs to show one offline.
      await page.waitForFunction(() => customElements.get('ion-toast'));
      await page.context().setOffline(true);
      await page.getByRole('heading', { name: 'Нет соединения' }).waitFor();
    },
  },
  {
    name: 'redirect_update_page',
    async reach(page, stand) {
      // Set far above any likely real version, so that the app asks for an update.
      await stand.answer('app-start', { patch: { app_settings: { major_app_version: 1000 } } });
      await openApp(page);
      await button(page, 'Установить').waitFor();
    },
  },
  {
    name: 'set_country_page',
    async reach(page, stand) {
      await stand.surround(TWO_COUNTRIES);
      await openApp(page);
      // Stops with the country picked but not confirmed.
      await page.getByRole('radio', { name: 'Россия' }).click();
    },
  },
  {
    name: 'alert failed start',
    async reach(page, stand) {
      await stand.refuse('app-start', 'Сервер не отвечает');
      await openApp(page);
      await see(page, 'Не удалось запустить приложение');
    },
  },
];
