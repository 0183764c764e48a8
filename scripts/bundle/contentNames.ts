import { createHash } from 'node:crypto';
import path from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { pagesAndModules } from './entries.ts';
import { packagePages } from './packagePages.ts';
import type { SharingSettings } from './sharedFiles.ts';

type Script = Rolldown.OutputChunk;

/** The names of all files in here change with what they hold. */
export const buildFolder = 'fulfilment/module/shared';

/** In the script of a page, this stands for the names of the modules that it may load. */
export const moduleNamesMark = 'MODULE_NAMES';

/** The bundler's hashes have this form, too. */
export const hashOf = (text: string): string =>
  createHash('sha256').update(text).digest('base64url').slice(0, 8);

const withoutHash = (name: string) => name.slice(0, -8);

/** Scripts name each other by their files. The lists of modules leave out the ending. */
const nameOf = (file: string) => path.basename(file, '.js');
const possibleName = /[\w-]{10,}/g;

/**
 * Returns a new name for each script. Its hash changes with the text, and with that of all scripts that this one names,
 * at once or through others.
 */
function newNames(scripts: Map<string, string>): Map<string, string> {
  const named = new Map<string, Set<string>>();
  const hashes = new Map<string, string>();
  for (const [name, text] of scripts) {
    const found = new Set<string>();
    const withoutHashes = text.replace(possibleName, (one) => {
      if (!scripts.has(one)) return one;
      found.add(one);
      return withoutHash(one);
    });
    named.set(name, found);
    hashes.set(name, hashOf(withoutHashes));
  }
  const newName = (name: string) => {
    const reached = new Set([name]);
    for (const one of reached) for (const next of named.get(one) ?? []) reached.add(next);
    const [own, ...others] = [...reached].map((one) => withoutHash(one) + hashes.get(one));
    return withoutHash(name) + hashOf([own, ...others.sort()].join());
  };
  return new Map([...scripts.keys()].map((name) => [name, newName(name)]));
}

/** Returns the source files of a script and of all that it imports. */
function sourcesOf(script: Script, bundle: Rolldown.OutputBundle): Set<string> {
  const scripts = new Set([script]);
  for (const { imports } of scripts) {
    for (const file of imports) scripts.add(bundle[file] as Script);
  }
  return new Set([...scripts].flatMap(({ moduleIds }) => moduleIds));
}

/**
 * Gives each script and style sheet a name that no other content ever has. So browsers may keep the file, and a page
 * never gets that of another build in its place. The bundler's own hashes don't tell which styles a script carries.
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
        const { pages, modules } = pagesAndModules(
          entries.map((script) => ({
            script,
            id: script.facadeModuleId ?? '',
            sources: sourcesOf(script, bundle),
          })),
          folders,
        );
        for (const page of pages) {
          const loaded = modules.filter((one) => one.pages.includes(page));
          const names = loaded.map(({ script }) => nameOf(script.fileName));
          page.script.code = page.script.code.replace(moduleNamesMark, names.join(' '));
        }

        const names = newNames(
          new Map(scripts.map(({ fileName, code }) => [nameOf(fileName), code])),
        );
        const rename = (text: string) => text.replace(possibleName, (one) => names.get(one) ?? one);
        for (const { fileName, code } of scripts) {
          const map = bundle[`${fileName}.map`] as Rolldown.OutputAsset | undefined;
          delete bundle[fileName];
          delete bundle[`${fileName}.map`];
          emit(rename(fileName), rename(code));
          if (map) emit(`${rename(fileName)}.map`, String(map.source));
        }

        /** The files of the build, by the addresses that don't change. */
        const files = new Map<string, string>();
        for (const { name, fileName } of entries) files.set(`${name}.js`, rename(fileName));
        for (const [address, sheet] of Object.entries(bundle)) {
          if (!/^styles\/.*\.css$/.test(address) || sheet.type !== 'asset') continue;
          const name = `${path.basename(address, '.css')}-${hashOf(String(sheet.source))}.css`;
          files.set(address, `${buildFolder}/${name}`);
          delete bundle[address];
          emit(`${buildFolder}/${name}`, String(sheet.source));
        }
        for (const [address, file] of files) {
          const way = path.posix.relative(path.posix.dirname(address), file);
          const quoted = JSON.stringify(way.startsWith('.') ? way : `./${way}`);
          emit(address, address.endsWith('.css') ? `@import${quoted};` : `export*from${quoted};`);
        }
        for (const [name, text] of packagePages(folders.pages, files)) emit(name, text);
      },
    },
  };
}
