import type { Plugin, Rolldown } from 'vite';
import { type Folders, pagesAndModules } from '../bundle/entries.ts';

type Bundle = Rolldown.OutputBundle;
type Script = Rolldown.OutputChunk;

export interface StyleSettings extends Folders {
  /** For each page, the ids of the modules that draw its first screen. */
  firstScreens?: Record<string, string[]>;
}

/** Returns the scripts with everything that they import, in the order in which they run. */
function withImports(bundle: Bundle, scripts: Script[]): Script[] {
  const seen = new Set<Script>();
  const visit = (script: Script): Script[] => {
    if (seen.has(script)) return [];
    seen.add(script);
    return [...script.imports.flatMap((file) => visit(bundle[file] as Script)), script];
  };
  return scripts.flatMap(visit);
}

const sheetsOf = (scripts: Script[]): string[] => [
  ...new Set(scripts.flatMap((script) => [...(script.viteMetadata?.importedCss ?? [])])),
];

const addingToPage = (css: string): string =>
  `\n;document.head.appendChild(document.createElement("style")).textContent=${JSON.stringify(css)};`;

/**
 * Loads the styles that a source file imports before the code of that file draws. The styles of a page and its first
 * screen form the single sheet that the page links, `styles/PAGE.css`. All others are part of their script, so they
 * need no request and are never late.
 */
export function styleDelivery({ firstScreens = {}, ...folders }: StyleSettings): Plugin {
  return {
    name: 'style-delivery',
    enforce: 'post',
    generateBundle(_options, bundle) {
      const scripts = Object.values(bundle).filter((file) => file.type === 'chunk');
      const textOf = (sheets: string[]) =>
        sheets.map((sheet) => (bundle[sheet] as Rolldown.OutputAsset).source).join('');
      const moduleNamed = (id: string) =>
        scripts.find(({ name }) => name.endsWith(`/module/${id}`)) ??
        this.error(`There is no module ${id}.`);
      const entryOf = (script: Script) => ({
        script,
        id: script.facadeModuleId ?? '',
        sources: new Set(withImports(bundle, [script]).flatMap(({ moduleIds }) => moduleIds)),
      });

      const entries = scripts.filter((script) => script.isEntry || script.isDynamicEntry);
      const { pages, modules } = pagesAndModules(entries.map(entryOf), folders);
      const unlinked = new Set<string>();
      for (const page of pages) {
        const name = page.script.name.replace('js/', '');
        const firstScreen = [page.script, ...(firstScreens[name] ?? []).map(moduleNamed)];
        const linked = sheetsOf(withImports(bundle, firstScreen));
        this.emitFile({ type: 'asset', fileName: `styles/${name}.css`, source: textOf(linked) });

        const later = modules.filter((one) => one.pages.includes(page)).map(({ script }) => script);
        for (const sheet of sheetsOf(withImports(bundle, later))) {
          if (!linked.includes(sheet)) unlinked.add(sheet);
        }
      }

      const allSheets = sheetsOf(scripts);
      for (const script of scripts) {
        const carried = sheetsOf([script]).filter((sheet) => unlinked.has(sheet));
        if (carried.length > 0) script.code += addingToPage(textOf(carried));
        script.viteMetadata?.importedCss.clear();
      }
      for (const sheet of allSheets) delete bundle[sheet];
    },
  };
}
