import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { ANDROID, expect, test } from './fixtures';

test('opens without an error in the console', async ({ page }) => {
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  page.on('pageerror', (error) => errors.push(error.message));
  await openApp(page);
  await expect(page.getByText('Профиль')).toBeVisible();
  expect(errors).toEqual([]);
});

test('a guest who is logged in asks for their messages', async ({ page, stand }) => {
  await openApp(page, { as: DEMO_PHONE });
  await expect.poll(() => stand.calls('unread-messages')).not.toEqual([]);
});

test.describe('on an Android phone', () => {
  test.use(ANDROID);

  test('starts as a native app and tells the server so', async ({ page, stand }) => {
    await openApp(page, { phone: 'android' });
    await expect(page.getByText('Профиль')).toBeVisible();
    const [start] = await stand.calls('app-start');
    expect(start.body).toMatchObject({ os_platform: 'android', os_version: '15' });
  });
});
