import { test as base, devices, expect } from '@playwright/test';
import { startPlatform, type Platform } from '../platform/app';
import type { LoggedCall, Rule, Surroundings } from '../platform/control';

export { expect };

/** Makes the browser look like a phone: `test.use(ANDROID)`. The native side comes with `openApp(page, { phone })`. */
export const ANDROID = phone('Pixel 7');
export const IPHONE = phone('iPhone 14');

/** The stand-in platform of this worker, as a test steers it. Every test finds it clean. */
export class Stand {
  constructor(private readonly platform: Platform) {}

  get origin(): string {
    return this.platform.origin;
  }

  /** `stand.answer('app-start', { patch: { shop_settings: { is_brands_enabled: true } } })` */
  async answer(endpoint: string, rule: Omit<Rule, 'endpoint'>): Promise<void> {
    await this.post('rules', { endpoint, ...rule });
  }

  /** Refuses the call with a text that the app shows. */
  async refuse(
    endpoint: string,
    error_description: string,
    rule: Omit<Rule, 'endpoint'> = {},
  ): Promise<void> {
    await this.answer(endpoint, { reply: { success: false, error_description }, ...rule });
  }

  /** Another brand, globals of the page, or a clock that stands still: set before the page opens. */
  async surround(surroundings: Surroundings): Promise<void> {
    await this.post('surroundings', surroundings);
  }

  /** What the app has asked this endpoint, oldest first. */
  async calls(endpoint: string): Promise<LoggedCall[]> {
    const reply = await fetch(`${this.origin}/control/calls`);
    return ((await reply.json()) as LoggedCall[]).filter((call) => call.endpoint === endpoint);
  }

  /** The bodies of those requests. */
  async bodies(endpoint: string): Promise<Record<string, unknown>[]> {
    return (await this.calls(endpoint)).map(({ body }) => body as Record<string, unknown>);
  }

  async reset(): Promise<void> {
    await this.post('reset', {});
  }

  private async post(what: string, body: object): Promise<void> {
    const reply = await fetch(`${this.origin}/control/${what}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
    if (!reply.ok) throw new Error(`/control/${what} answered ${reply.status}`);
  }
}

interface WorkerFixtures {
  /** the built app; another build with `test.use({ appFolder })` */
  appFolder: string;
  platform: Platform;
}

export const test = base.extend<{ stand: Stand }, WorkerFixtures>({
  appFolder: ['dist/app/browser', { option: true, scope: 'worker' }],
  platform: [
    async ({ appFolder }, use) => {
      const platform = await startPlatform({ appFolder, control: true });
      await use(platform);
      await platform.close();
    },
    { scope: 'worker' },
  ],
  stand: [
    async ({ platform }, use) => {
      const stand = new Stand(platform);
      await stand.reset();
      await use(stand);
    },
    { auto: true },
  ],
  baseURL: ({ platform }, use) => use(platform.origin),
});

function phone(name: string) {
  const { userAgent, isMobile, hasTouch, deviceScaleFactor } = devices[name];
  return { userAgent, isMobile, hasTouch, deviceScaleFactor };
}
