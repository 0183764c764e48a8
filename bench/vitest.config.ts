/*
 * Runs the `.bench.ts` files, with ten minutes for each test.
 */
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: { include: ['bench/**/*.bench.ts'], testTimeout: 600_000, hookTimeout: 60_000 },
});
