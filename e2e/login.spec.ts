import { logIn, openApp } from './buyer';
import { expect, test } from './fixtures';

test('a known buyer logs in by phone', async ({ page, stand }) => {
  await openApp(page);
  await page.getByText('Профиль').click();
  await logIn(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect.poll(() => stand.calls('unread-messages')).not.toEqual([]);
});
