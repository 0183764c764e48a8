import { defineConfig, type UserConfig } from 'vite';
import { layers } from '../../scripts/layers.mjs';
import { appBuild } from '../../vite.config.ts';

/** Builds the page that shows the desktop's classes. It is no part of the package. */
export const showcaseBuild = (outDir: string): UserConfig => ({
  ...appBuild({
    modules: 'test/desktop/modules',
    pages: 'test/desktop/pages',
    bindings: ['src/desktop'],
    layers: [...layers.modules.map((name) => `src/${name}`), 'test/desktop'],
    outDir,
    sourceMaps: `${outDir}/maps`,
  }),
  publicDir: 'test/desktop/public',
});

export default defineConfig({ ...showcaseBuild('build/showcase'), logLevel: 'info' });
