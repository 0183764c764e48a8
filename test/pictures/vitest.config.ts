import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: { include: ['test/pictures/takePictures.ts'], testTimeout: 120_000 },
});
