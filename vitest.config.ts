import { defineConfig } from 'vitest/config';

// The app's own tests: `ng test` compiles them and hands them to this runner.
export default defineConfig({
  test: { testTimeout: 10_000, restoreMocks: true },
});
