import { defineConfig } from '@playwright/test';
import walks from './playwright.config';

/** `npm run look`; docs/look.md tells of it. */
export default defineConfig(walks, {
  testMatch: 'screens/look.ts',
  use: { actionTimeout: 30_000, launchOptions: { ...walks.use?.launchOptions, args: ['--disable-gpu'] } },
});
