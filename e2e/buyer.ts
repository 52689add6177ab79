import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

export interface OpenOptions {
  /** page and query, such as "#/shop/cart" or "?qr-url-desk=…" */
  at?: string;
  /** plays this phone's native side; together with `test.use(ANDROID)` or `test.use(IPHONE)` */
  phone?: 'android' | 'ios';
  /** what plugins answer, by plugin and method, where the test needs other than the usual */
  answers?: Record<string, Record<string, unknown>>;
}

/** What a guest does, in their words. */
export async function openApp(page: Page, { at = '', phone, answers }: OpenOptions = {}): Promise<void> {
  if (phone) {
    const script = readFileSync('src/testing/fake-native.js', 'utf8');
    const options = JSON.stringify({ platform: phone, answers });
    await page.addInitScript({ content: `${script}\ninstallFakeNative(${options});` });
  }
  await page.goto(`/${at}`);
}
