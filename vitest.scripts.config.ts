import { defineConfig } from 'vitest/config';

// Tests of what is not Angular: the widget script, the stand-in platform, and the build's own scripts.
export default defineConfig({
  test: {
    projects: [
      { test: { name: 'widget', include: ['widget-js/**/*.spec.ts'], environment: 'jsdom' } },
      { test: { name: 'platform', include: ['platform/**/*.spec.ts'], environment: 'node' } },
      { test: { name: 'scripts', include: ['scripts/**/*.spec.mjs'], environment: 'node' } },
    ],
  },
});
