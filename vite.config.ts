import { readdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { defineConfig, type UserConfig } from 'vite';
import { templates } from './scripts/templates/plugin.ts';
import { templateModules } from './scripts/templates/templateModules.ts';

/**
 * Only these layers get shared output files: code of two UI bindings must never lie in one file. The
 * pages for the sign-on need the first two alone.
 */
const sharedLayers = { base: 'core|device', framework: 'metadata|workspace|forms|kit' };

/**
 * Only some pages sign users on, draw templates or let users drag, so the layers' shared files must do
 * without these.
 */
const apart = {
  ciphers: /[\\/](@noble[\\/]|login[\\/]passphraseCipher|signOn[\\/]signOnAnswer)/,
  templates: /[\\/](handlebars|workspace[\\/]templates)[\\/]/,
  dragging: /[\\/](sortablejs[\\/]|dragLists)/,
};

const isInLayer = (names: string) => (file: string) =>
  new RegExp(`[\\\\/]src[\\\\/](${names})[\\\\/]`).test(file) &&
  !Object.values(apart).some((test) => test.test(file));

const entries = (folder: string, output: string) =>
  readdirSync(folder)
    .filter((file) => file.endsWith('.ts'))
    .map((file) => [`${output}/${path.basename(file, '.ts')}`, path.resolve(folder, file)]);

/** Builds one file for each module id, one for each page and those of other scripts into a package folder. */
export function appBuild(
  modules: string,
  pages: string,
  outDir: string,
  scripts: Record<string, string> = {},
): UserConfig {
  return {
    base: './',
    publicDir: false,
    logLevel: 'warn',
    plugins: [
      {
        name: 'remove-old-output',
        buildStart() {
          const templateFolders = Object.values(templateModules).map((one) => one.packageFolder);
          for (const folder of ['fulfilment/module', 'js', ...templateFolders]) {
            rmSync(path.join(outDir, folder), { recursive: true, force: true });
          }
        },
      },
      templates(),
    ],
    build: {
      outDir,
      emptyOutDir: false,
      target: ['chrome100', 'safari15.4'],
      sourcemap: true,
      modulePreload: false,
      rolldownOptions: {
        preserveEntrySignatures: 'allow-extension',
        input: Object.fromEntries([
          ...entries(modules, 'fulfilment/module'),
          ...entries(pages, 'js'),
          ...Object.entries(scripts),
        ]),
        output: {
          entryFileNames: '[name].js',
          chunkFileNames: 'fulfilment/module/shared/[name]-[hash].js',
          assetFileNames: 'fulfilment/module/[name][extname]',
          // A source file runs when it is imported, not as soon as its output file is loaded.
          strictExecutionOrder: true,
          codeSplitting: {
            groups: [
              { name: 'library', test: /node_modules[\\/]jquery[\\/]/ },
              ...Object.entries(sharedLayers).map(([name, layers]) => ({
                name,
                test: isInLayer(layers),
                minShareCount: 2,
              })),
              ...Object.entries(apart).map(([name, test]) => ({ name, test, minShareCount: 2 })),
              // Each application layout of the phone is a module, and all build on the same heads.
              { name: 'heads', test: /[\\/]src[\\/]phone[\\/]heads[\\/]/, minShareCount: 2 },
            ],
          },
        },
      },
    },
  };
}

/** No page of the app loads it; one that shows the demonstration form does. */
const demonstration = {
  pluginAdapterListener: 'src/device/demonstration/pluginAdapterListener.ts',
};

export default defineConfig(appBuild('src/modules', 'src/pages', 'www', demonstration));
