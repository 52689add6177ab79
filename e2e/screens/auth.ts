/*
 * Leads a page to the screens of login and registration, and to the sheet that asks a guest for a
 * phone number. The two helpers form a chain: registration starts from the login page, and most
 * entries go on from one of them. Entries that change the server's answers or the page's globals
 * do so through `stand` before the app opens, so that its first requests already meet them. Each
 * `reach` gets a page of its own making and keeps nothing between runs.
 */
import type { Page } from '@playwright/test';
import { askForCode, openApp, typeCode } from '../buyer';
import { IPHONE } from '../fixtures';
import type { Screen } from './screen';
import { button, openProfileSection, tap } from './taps';

async function openLogin(page: Page): Promise<void> {
  await openApp(page);
  await tap(page, 'Войти');
  await page.locator('app-login-page').getByRole('textbox').waitFor();
}

/**
 * Gives `askForCode` a number of its own, where LoginConfirmPage calls it without one. The surname
 * field is the sign that the code was taken and the form for a new guest stands.
 */
async function openRegistration(page: Page): Promise<void> {
  await openLogin(page);
  await askForCode(page, '79123456789');
  await typeCode(page);
  await page.getByLabel('Фамилия').waitFor();
}

export const AUTH_SCREENS: Screen[] = [
  { name: 'LoginPage', reach: openLogin },
  {
    name: 'LoginPage countries',
    async reach(page) {
      await openLogin(page);
      await tap(page, /выбрать страну/);
      await button(page, /Беларусь/).waitFor();
    },
  },
  {
    name: 'LoginPage every way',
    device: IPHONE,
    async reach(page, stand) {
      await stand.answer('get-login-settings', {
        patch: { login_email_enabled: true, login_vk_enabled: true },
      });
      await stand.surround({ globals: { VK_ID_CLIENT_ID: '5', VK_ID_CLIENT_SECRET: 'public' } });
      await openApp(page, { phone: 'ios' });
      await tap(page, 'Войти');
      await button(page, 'Войти с VK ID').waitFor();
    },
  },
  {
    name: 'AgreementPage',
    async reach(page) {
      await openLogin(page);
      await page.locator('app-agreement').getByRole('link').click();
      await page.locator('app-agreement-page').waitFor();
    },
  },
  {
    name: 'LoginConfirmPage',
    async reach(page) {
      await openLogin(page);
      await askForCode(page);
      // Types key by key, with key events for each digit, where `fill` would set the value at
      // once. The way ends after two digits, without sending anything on purpose.
      await page.getByRole('textbox', { name: 'Код', exact: true }).pressSequentially('00');
    },
  },
  {
    name: 'LoginConfirmPage VK ID',
    device: IPHONE,
    async reach(page, stand) {
      await stand.answer('get-login-settings', { patch: { login_vk_enabled: true } });
      await stand.surround({ globals: { VK_ID_CLIENT_ID: '5', VK_ID_CLIENT_SECRET: 'public' } });
      // The handler neither continues, fulfils nor aborts the route, and so the request stays
      // pending.
      await page.route('**/api/auth-social', () => undefined); // the sheet stands until the server answers
      // The 5 in `redirectURI` is the `VK_ID_CLIENT_ID` set above, so the two have to change
      // together.
      const data = {
        code: 'vk-code',
        state: 's',
        deviceId: 'vk-device',
        redirectURI: 'vk5://vk.com/blank.html',
      };
      await openApp(page, { phone: 'ios', answers: { VkID: { auth: { success: true, data } } } });
      await tap(page, 'Войти');
      await tap(page, 'Войти с VK ID');
      await page.locator('app-vk-auth-message').waitFor();
    },
  },
  { name: 'RegistrationPage', reach: openRegistration },
  {
    name: 'RegistrationPage end',
    async reach(page) {
      await openRegistration(page);
      // A screenshot shows the window and not the whole form, so its last checkbox has to be
      // brought into view first.
      await page.locator('app-registration-page').getByRole('checkbox').last().scrollIntoViewIfNeeded();
    },
  },
  {
    name: 'AddChildrenModalComponent',
    async reach(page) {
      await openRegistration(page);
      await tap(page, 'Добавить');
      await page.locator('app-add-children-modal').getByLabel('Имя').waitFor();
    },
  },
  {
    name: 'SetPhoneModalComponent',
    async reach(page, stand) {
      await stand.answer('buyer-info', { patch: { phone: '' } });
      await openProfileSection(page, 'Мои данные');
      await page.getByRole('group', { name: 'Номер телефона' }).getByRole('button').click();
      await page.locator('app-set-phone-modal').getByRole('textbox').waitFor();
    },
  },
];
