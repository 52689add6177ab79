import type { Page } from '@playwright/test';
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { DEMO_PHONE } from '../platform/guests';
import { mouse } from './hand';

export interface OpenOptions {
  /** query and page, such as "#/shop/cart" or "?qr-url-desk=table-7" */
  at?: string;
  /** comes already logged in with this phone number, such as `DEMO_PHONE` of `platform/guests` */
  as?: string;
  /** plays this phone's native side; together with `test.use(ANDROID)` or `test.use(IPHONE)` */
  phone?: 'android' | 'ios';
  /** what plugins answer, by plugin and method, where the test needs other than the usual */
  answers?: Record<string, Record<string, unknown>>;
}

/** What a guest does, in their words. */
export async function openApp(page: Page, { at = '', as, phone, answers }: OpenOptions = {}): Promise<void> {
  if (phone) {
    const script = readFileSync('src/testing/fake-native.js', 'utf8');
    const options = JSON.stringify({ platform: phone, answers });
    await page.addInitScript({ content: `${script}\ninstallFakeNative(${options});` });
  }
  const [query, hash] = at.replace(/^\?/, '').split(/#(.*)/); // a page may have a "#" of its own
  const token = as && `t=${await loggedInToken(page, as)}`;
  const search = [token, query].filter(Boolean).join('&');
  await page.goto(`/${search && `?${search}`}${hash ? `#${hash}` : ''}`);
}

/** The app takes a token from its address as that of a logged-in guest. */
export async function loggedInToken(page: Page, phone: string): Promise<string> {
  const token = randomUUID();
  const post = async (endpoint: string, data: object) => {
    const reply = await page.request.post(`/api/${endpoint}`, { headers: { Authorization: token }, data });
    return reply.json();
  };
  const sent = await post('send-login-confirmation-code', { type: 'phone', phone });
  const reply = await post('login', { type: 'phone', phone, codeId: sent.data.codeId, code: '0000' });
  if (!reply.success || reply.registration_required) throw new Error(`Nobody has the number ${phone}`);
  return token;
}

interface NativeCall {
  plugin: string;
  method: string;
  options?: unknown;
}

interface FakeNative {
  calls: NativeCall[];
  emit(plugin: string, event: string, data: object): void;
}

const fakeNative = (page: Page) => page.evaluateHandle<FakeNative>('fakeNative');

/** What the app has asked this plugin of the pretended phone, oldest first. */
export async function nativeCalls(page: Page, plugin: string, method: string): Promise<unknown[]> {
  const calls = await (await fakeNative(page)).evaluate((native) => native.calls);
  return calls.filter((call) => call.plugin === plugin && call.method === method).map((call) => call.options);
}

/** Something happens on the pretended phone. */
export async function emitNative(page: Page, plugin: string, event: string, data = {}): Promise<void> {
  await (
    await fakeNative(page)
  ).evaluate((native, args) => native.emit(...args), [plugin, event, data] as const);
}

/** Android's back button, as the phone's shell reports it to the page. */
export const pressBack = (page: Page) =>
  page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));

/**
 * Goes through the login sheet, which is open. A phone number that the server does not know leads to the registration.
 * A test that is not about logging in starts with `openApp(page, { as: DEMO_PHONE })`, which is quicker.
 */
export async function logIn(page: Page, phone = DEMO_PHONE, hand = mouse): Promise<void> {
  await askForCode(page, phone, hand);
  await typeCode(page, '0000', hand);
}

export async function askForCode(page: Page, phone = DEMO_PHONE, hand = mouse): Promise<void> {
  const number = page.getByRole('textbox', { name: 'Номер телефона' });
  const byPhone = page.getByRole('button', { name: 'Войти по номеру телефона' });
  const consent = page.getByRole('checkbox', { name: 'Согласие на обработку персональных данных' });
  await number.or(byPhone).waitFor();
  if (await byPhone.isVisible()) await hand.press(byPhone);
  await hand.type(number, phone.slice(1)); // the field has the country's code
  if (!(await consent.isChecked())) await hand.press(consent);
  await hand.press(page.getByRole('button', { name: 'Далее' }));
}

export async function typeCode(page: Page, code = '0000', hand = mouse): Promise<void> {
  await hand.type(page.getByRole('textbox', { name: 'Код', exact: true }), code);
  await hand.press(page.getByRole('button', { name: 'Войти', exact: true }));
}
