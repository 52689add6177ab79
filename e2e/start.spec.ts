import { openApp } from './buyer';
import { ANDROID, expect, test } from './fixtures';

test('opens without an error in the console', async ({ page }) => {
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  page.on('pageerror', (error) => errors.push(error.message));
  await openApp(page);
  await expect(page.locator('ion-app')).toBeVisible();
  expect(errors).toEqual([]);
});

test.describe('on an Android phone', () => {
  test.use(ANDROID);

  test('the app believes to run natively', async ({ page }) => {
    await openApp(page, { phone: 'android' });
    await expect(page.locator('html')).toHaveClass(/plt-android.*plt-capacitor|plt-capacitor.*plt-android/);
  });
});
