import { defineConfig } from 'vitest/config';

// Tests of what is not Angular: the widget script, the code that both scripts share, and the stand-in platform.
export default defineConfig({
  test: {
    projects: [
      { test: { name: 'widget', include: ['widget-js/**/*.spec.ts'], environment: 'jsdom' } },
      { test: { name: 'platform', include: ['platform/**/*.spec.ts'], environment: 'node' } },
    ],
  },
});
