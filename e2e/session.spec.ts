/*
 * Tests what the app does when a session ends or changes under it: calls refused for want of
 * authorisation, a table code that meets such a refusal, and a logout in a neighbouring tab. The
 * stand refuses chosen calls a set number of times, and the tests count load events to tell how
 * often the app has started afresh. Listeners and waits are put in place before the step that sets
 * them off.
 */
import { DEMO_PHONE } from '../platform/guests';
import { emitNative, logIn, nativeCalls, openApp } from './buyer';
import { openWithCart } from './cart';
import { ANDROID, expect, test } from './fixtures';
import { answerAlert, fromMenu } from './steps';

test('calls that end the session together show one alert and start the app afresh once', async ({
  page,
  stand,
}) => {
  // The copies for a time without a network ask for the cards too, and must not get the refusal.
  const cardsAreKept = page.waitForResponse('**/acquiring-client-buyer-card-list');
  // The wait for the cards was begun before this line and is awaited after it; begun later, it
  // could miss a response that comes while the app opens.
  await openWithCart(page, { syrniki: 1 });
  await cardsAreKept;
  const checkOut = page.getByRole('button', { name: 'Оформить заказ' });
  await expect(checkOut).toBeEnabled();
  // The order page asks for these at once.
  const endpoints = ['shop-calc-cart', 'acquiring-client-buyer-card-list'];
  // Each endpoint refuses only once, so the same calls succeed after the restart and don't end the
  // new session as well.
  for (const endpoint of endpoints) await stand.refuse(endpoint, 'Ошибка авторизации', { times: 1 });
  let reloads = 0;
  // Counting begins after the app has opened, so its first load is left out and 1 means a single
  // restart.
  page.on('load', () => reloads++);

  await checkOut.click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Автоматический перезапуск произойдет через 5 секунд');
  await expect(alert).toHaveCount(1);
  expect(reloads).toBe(0);

  await expect.poll(() => reloads).toBe(1);
  await page.locator('app-bottom-menu').getByText('Профиль').waitFor();
  // Checked again once the restarted app shows its tabs: a second restart, set off by the other
  // refused call, would have made it 2.
  expect(reloads).toBe(1);
  await expect(alert).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(ANDROID);

  test('a table whose code ends the session is taken after the restart and a login', async ({
    page,
    stand,
  }) => {
    await openApp(page, { phone: 'android', as: DEMO_PHONE });
    await stand.refuse('register-table', 'Ошибка авторизации', { times: 1 });
    await fromMenu(page, 'Заказать за столиком');
    await page.getByRole('button', { name: 'Отсканировать QR-код' }).click();
    // The code is sent only after the app has asked for a scan, as a scanner would do it.
    await expect.poll(() => nativeCalls(page, 'BarcodeScanner', 'startScan')).toHaveLength(1);
    const barcodes = [{ rawValue: 'https://cafe.test/?qr-url-desk=table-4' }];
    await emitNative(page, 'BarcodeScanner', 'barcodesScanned', { barcodes });
    // The wait for the load stands first in the list, so a restart that follows the tap at once is
    // not missed.
    await Promise.all([page.waitForEvent('load'), page.getByRole('button', { name: 'OK' }).click()]);

    await logIn(page);
    await expect(page.getByRole('heading', { name: 'Столик 4' })).toBeVisible();
    // The same code goes out twice: the first time it is refused, the second time it is sent again
    // after the login without another scan.
    expect(await stand.bodies('register-table')).toEqual([{ code_qr: 'table-4' }, { code_qr: 'table-4' }]);
    expect(page.url()).not.toContain('table-4');
  });
});

test('a tab starts anew when the guest turns to it after its buyer has logged out in another one', async ({
  page,
  context,
  stand,
}) => {
  await stand.answer('get-state', { patch: { city_id: 'kazan' } }); // else the logout leads to the question for it
  const tab = await context.newPage();
  const enter = page.locator('app-main').getByText('Войти', { exact: true });
  const logInAs = async (phone: string) => {
    await page.bringToFront();
    await enter.click();
    await logIn(page, phone);
    await page.getByText('Баланс').waitFor();
  };
  let starts = 0;
  // Counts the loads of the second tab alone; those of `page` don't matter here.
  tab.on('load', () => starts++);
  // Without a window the browser takes each tab for the one in sight.
  const setHidden = (isHidden: boolean) =>
    tab.evaluate((value) => {
      // An own property on the document hides the browser's value. It must be configurable, as the
      // same document may be told first that it is hidden and then that it is not.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isHidden);
  const turnToTab = async () => {
    await tab.bringToFront();
    await setHidden(false);
  };

  await openApp(page);
  await openApp(tab);
  await logInAs(DEMO_PHONE);
  await turnToTab();
  await tab.waitForTimeout(2000);
  expect(starts, 'a first login is no reason').toBe(1);

  // The tab was opened before the login, so it has to load again to show this buyer; that is its
  // second start.
  await tab.reload();
  const phone = tab.getByText('Баланс по карте');
  await expect(phone).toContainText('00-00');
  await tab.waitForTimeout(3000); // what follows a start asks in the name of this buyer
  // The tab is hidden before the logout, so that turning to it later is a real change from hidden
  // to visible.
  await setHidden(true);
  await page.bringToFront();
  await page.goto('#/profile/view');
  await page.getByRole('button', { name: 'Выйти' }).click();
  await Promise.all([page.waitForEvent('load'), answerAlert(page, 'Выйти из приложения?', 'Да')]);
  await logInAs('79000000001');
  await turnToTab();
  await expect(phone).toContainText('00-01');
  // One load for the opening, one for the reload in the test, and one that the app made itself
  // when the guest turned to the tab.
  expect(starts).toBe(3);
});
