import path from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { pagesAndModules } from './entries.ts';
import { packagePages } from './packagePages.ts';
import { hashOf, renaming } from './scriptNames.ts';
import type { SharingSettings } from './sharedFiles.ts';

type Script = Rolldown.OutputChunk;
type Bundle = Rolldown.OutputBundle;

/** The names of all files in here change with what they hold. */
export const buildFolder = 'fulfilment/module/shared';

/** In the script of a page, this stands for the names of the modules that it may load. */
export const moduleNamesMark = 'MODULE_NAMES';

const nameOf = ({ fileName }: Script) => path.basename(fileName, '.js');

/** Returns the source files of a script and of all that it imports. */
function sourcesOf(script: Script, bundle: Bundle): Set<string> {
  const scripts = new Set([script]);
  for (const { imports } of scripts) {
    for (const file of imports) scripts.add(bundle[file] as Script);
  }
  return new Set([...scripts].flatMap(({ moduleIds }) => moduleIds));
}

/** Tells each page the names of its modules. What lies beside the pages' own scripts loads with the page. */
function nameModules(entries: Script[], bundle: Bundle, folders: SharingSettings): void {
  const entryOf = (script: Script) => ({
    script,
    id: script.facadeModuleId ?? '',
    sources: sourcesOf(script, bundle),
  });
  const { pages, modules } = pagesAndModules(entries.map(entryOf), folders);
  for (const page of pages) {
    const names = modules
      .filter((one) => one.pages.includes(page) && !one.script.name.startsWith('js/'))
      .map(({ script }) => nameOf(script));
    page.script.code = page.script.code.replace(moduleNamesMark, names.join(' '));
  }
}

/** Returns the text of a file that leads from one address to another. */
function leadingTo(file: string, address: string): string {
  const way = path.posix.relative(path.posix.dirname(address), file);
  const quoted = JSON.stringify(way.startsWith('.') ? way : `./${way}`);
  return address.endsWith('.css') ? `@import${quoted};` : `export*from${quoted};`;
}

/**
 * Gives each script and style sheet a name that no other content ever has. So browsers may keep the file, and a page
 * never gets that of another build in its place.
 *
 * What others load by its address, such as `fulfilment/module/ID.js`, also has a file there, which leads to the script.
 */
export function contentNames(folders: SharingSettings): Plugin {
  return {
    name: 'content-names',
    enforce: 'post',
    generateBundle: {
      // Vite has a last step of its own, which needs the scripts.
      order: 'post',
      handler(_options, bundle) {
        const emit = (fileName: string, source: string) =>
          this.emitFile({ type: 'asset', fileName, source });
        const scripts = Object.values(bundle).filter((file) => file.type === 'chunk');
        const entries = scripts.filter(({ isEntry }) => isEntry);
        nameModules(entries, bundle, folders);

        const rename = renaming(new Map(scripts.map((script) => [nameOf(script), script.code])));
        for (const { fileName, code } of scripts) {
          const map = bundle[`${fileName}.map`] as Rolldown.OutputAsset | undefined;
          delete bundle[fileName];
          delete bundle[`${fileName}.map`];
          emit(rename(fileName), rename(code));
          if (map) emit(`${rename(fileName)}.map`, String(map.source));
        }

        /** The files by the addresses that stay the same in all builds. */
        const files = new Map(
          entries.map(({ name, fileName }) => [`${name}.js`, rename(fileName)]),
        );
        for (const [address, sheet] of Object.entries(bundle)) {
          if (!/^styles\/.*\.css$/.test(address) || sheet.type !== 'asset') continue;
          const text = String(sheet.source);
          const file = `${buildFolder}/${path.basename(address, '.css')}-${hashOf(text)}.css`;
          files.set(address, file);
          delete bundle[address];
          emit(file, text);
        }
        for (const [address, file] of files) emit(address, leadingTo(file, address));
        for (const [name, text] of packagePages(folders.pages, files)) emit(name, text);
      },
    },
  };
}
