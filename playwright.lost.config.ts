import { defineConfig } from '@playwright/test';
import walks from './playwright.config';

/** `npm run lost`, before a release: `npm test` would be too long with it. docs/shipping.md tells of it. */
export default defineConfig(walks, {
  testMatch: ['lost-answers.ts', 'screens/lost-files.ts', 'screens/lost-first-files.ts'],
});
