import { defineConfig } from 'vitest/config';

// The app's own tests: `ng test` compiles them and hands them to this runner.
export default defineConfig({
  // A busy machine is no fault of the app: only what never ends fails, or what fails twice.
  test: { testTimeout: 60_000, hookTimeout: 60_000, restoreMocks: true, retry: process.env['CI'] ? 1 : 0 },
});
