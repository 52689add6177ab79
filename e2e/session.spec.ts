import { openWithCart } from './cart';
import { expect, test } from './fixtures';

test('calls that end the session together show one alert and start the app afresh once', async ({
  page,
  stand,
}) => {
  // The copies for a time without a network ask for the cards too, and must not get the refusal.
  const cardsAreKept = page.waitForResponse('**/acquiring-client-buyer-card-list');
  await openWithCart(page, { syrniki: 1 });
  await cardsAreKept;
  const checkOut = page.getByRole('button', { name: 'Оформить заказ' });
  await expect(checkOut).toBeEnabled();
  // The order page asks for these at once.
  const endpoints = ['shop-calc-cart', 'acquiring-client-buyer-card-list'];
  for (const endpoint of endpoints) await stand.refuse(endpoint, 'Ошибка авторизации', { times: 1 });
  let reloads = 0;
  page.on('load', () => reloads++);

  await checkOut.click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText('Автоматический перезапуск произойдет через 5 секунд');
  await expect(alert).toHaveCount(1);
  expect(reloads).toBe(0);

  await expect.poll(() => reloads).toBe(1);
  await page.locator('app-bottom-menu').getByText('Профиль').waitFor();
  expect(reloads).toBe(1);
  await expect(alert).toHaveCount(0);
});
