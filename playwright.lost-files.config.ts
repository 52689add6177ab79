import { defineConfig } from '@playwright/test';
import walks from './playwright.config';

/** `npm run lost-files`, before a release. */
export default defineConfig(walks, { testMatch: 'screens/lost-files.ts' });
