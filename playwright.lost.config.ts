import { defineConfig } from '@playwright/test';
import walks from './playwright.config';

/** `npm run lost`: after `npm run build`, beside `npm test`, which it would make too long. */
export default defineConfig(walks, { testMatch: 'lost-answers.ts' });
