import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.mjs';

/** Walks through the built app, each worker with a server of its own: run `npm run build` before them. */
export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: '75%',
  // A busy machine is no fault of the app: only what never comes fails.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  retries: process.env['CI'] ? 1 : 0,
  reporter: [['list']],
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    geolocation: { latitude: 55.79, longitude: 49.11 },
    permissions: ['geolocation'],
    trace: 'on-first-retry',
    launchOptions: { executablePath: findChromium() },
  },
});
