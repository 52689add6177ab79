import { defineConfig } from 'vitest/config';

/** A busy machine is no fault of the code: only what never ends fails. */
const PATIENT = { testTimeout: 60_000, hookTimeout: 60_000 };

// Tests of what is not Angular: the widget script, the stand-in platform, and the build's own scripts.
export default defineConfig({
  test: {
    projects: [
      { test: { ...PATIENT, name: 'widget', include: ['widget-js/**/*.spec.ts'], environment: 'jsdom' } },
      { test: { ...PATIENT, name: 'platform', include: ['platform/**/*.spec.ts'], environment: 'node' } },
      { test: { ...PATIENT, name: 'scripts', include: ['scripts/**/*.spec.mjs'], environment: 'node' } },
    ],
  },
});
