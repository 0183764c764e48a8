/*
 * Builds into `build/bench`, which is emptied first, with relative addresses and the project's own
 * template and style plugins.
 */
import { defineConfig } from 'vite';
import { cascadeLayers } from '../scripts/styles/cascadeLayers.ts';
import { templates } from '../scripts/templates/plugin.ts';

export default defineConfig({
  base: './',
  logLevel: 'error',
  plugins: [templates(), cascadeLayers()],
  build: {
    outDir: 'build/bench',
    emptyOutDir: true,
  },
});
