import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['test/pictures/takePictures.ts'],
    testTimeout: 120_000,
    // One wait may take in a whole start of the app.
    expect: { poll: { timeout: 30_000 } },
  },
});
