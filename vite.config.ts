import { readdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { defineConfig, type UserConfig } from 'vite';
import { buildFolder, contentNames, moduleNamesMark } from './scripts/bundle/contentNames.ts';
import { importsOnDemand } from './scripts/bundle/importsOnDemand.ts';
import { type SharingSettings, sharedFiles } from './scripts/bundle/sharedFiles.ts';
import { sourceMapsIn } from './scripts/bundle/sourceMaps.ts';
import { bindings } from './scripts/layers.mjs';
import { cascadeLayers } from './scripts/styles/cascadeLayers.ts';
import { type StyleSettings, styleDelivery } from './scripts/styles/styleDelivery.ts';
import { templates } from './scripts/templates/plugin.ts';
import { templateModules } from './scripts/templates/templateModules.ts';

const entries = (folder: string, output: string) =>
  readdirSync(folder)
    .filter((file) => file.endsWith('.ts'))
    .map((file) => [`${output}/${path.basename(file, '.ts')}`, path.resolve(folder, file)]);

export interface AppFolders extends StyleSettings, SharingSettings {
  modules: string;
  /** The folders of the cascade layers, lowest first, if they are not the app's. */
  layers?: string[];
  /** The package. */
  outDir: string;
  sourceMaps: string;
}

/** Builds one file for each module id, one for each page and those of other scripts into a package folder. */
export function appBuild(folders: AppFolders, scripts: Record<string, string> = {}): UserConfig {
  const { modules, pages, outDir } = folders;
  const loadedByAddress = {
    ...Object.fromEntries(entries(modules, 'fulfilment/module')),
    ...scripts,
  };
  return {
    // Nothing in the package names this address. A relative one would add the file's own to each import on demand.
    base: '/',
    define: { 'import.meta.env.MODULE_NAMES': JSON.stringify(moduleNamesMark) },
    publicDir: false,
    logLevel: 'warn',
    plugins: [
      {
        name: 'remove-old-output',
        buildStart() {
          const templateFolders = Object.values(templateModules).map((one) => one.packageFolder);
          for (const folder of ['fulfilment/module', 'js', 'styles', ...templateFolders]) {
            rmSync(path.join(outDir, folder), { recursive: true, force: true });
          }
        },
      },
      templates(),
      cascadeLayers(folders.layers),
      styleDelivery(folders),
      importsOnDemand(),
      sharedFiles(folders),
      contentNames(folders),
      sourceMapsIn(folders.sourceMaps),
    ],
    build: {
      outDir,
      emptyOutDir: false,
      target: ['chrome100', 'safari15.4'],
      sourcemap: 'hidden',
      modulePreload: false,
      // A journey holds the weights. The warning would count the source maps of `npm run dev`.
      chunkSizeWarningLimit: Number.POSITIVE_INFINITY,
      // A style sheet holds its pictures, so it works at any address.
      assetsInlineLimit: () => true,
      rolldownOptions: {
        checks: { pluginTimings: false },
        preserveEntrySignatures: 'allow-extension',
        // No file imports a module's own file: the server may give that another address, and it would run twice.
        experimental: { chunkOptimization: false },
        input: { ...loadedByAddress, ...Object.fromEntries(entries(pages, 'js')) },
        output: {
          entryFileNames: ({ name }) => `${buildFolder}/${path.basename(name)}-[hash].js`,
          chunkFileNames: `${buildFolder}/[name]-[hash].js`,
          // The name of a script changes with the names of its style sheets.
          assetFileNames: 'styles/[name]-[hash][extname]',
        },
      },
    },
  };
}

export const ownScripts = {
  /** The pages load it in a browser, and not on a phone. */
  'js/browserPhone': 'src/device/container/browser/standIn.ts',
  /** No page of the app loads it; one that shows the demonstration form does. */
  pluginAdapterListener: 'src/device/demonstration/pluginAdapterListener.ts',
};

export const appFolders: AppFolders = {
  modules: 'src/modules',
  pages: 'src/pages',
  bindings: bindings.map((name) => `src/${name}`),
  firstScreens: {
    VQHome: ['IMPL_APPL_ZAV_JQTBS', 'WSPACE_ORDERS_WS', 'MV_JQTBS_CLASSIC_LIST'],
    VQ_Home: ['IMPL_APPL_TAB_EXT', 'WSPACE_ORDERS_WS'],
    VQTouch: ['IMPL_APPL_CARD_JQM', 'VQ_READY', 'MV_jqm_LIST'],
    VQWeb: ['IMPL_APPL_STACK_JQUI', 'IMPL_JQUI_READY', 'VQ_READY'],
  },
  roomyPages: ['VQ_Home', 'VQTouch', 'VQWeb'],
  outDir: 'www',
  sourceMaps: 'build/maps',
};

export default defineConfig(appBuild(appFolders, ownScripts));
