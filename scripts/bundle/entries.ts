import { liesIn } from './liesIn.ts';

export interface Folders {
  pages: string;
  bindings: string[];
}

/** An entry is a page, a module, or a file that is imported on demand. */
export interface Entry {
  /** The full path of its source file. */
  id: string;
  /** All source files that it imports, directly or indirectly. */
  sources: Set<string>;
}

/** Returns the folder of the binding that a file imports, if any. Throws when it imports several. */
export function bindingOf({ id, sources }: Entry, { bindings }: Folders): string | undefined {
  const found = bindings.filter((folder) => [...sources].some((source) => liesIn(folder, source)));
  if (found.length > 1) throw new Error(`${id} imports ${found.join(' and ')}.`);
  return found[0];
}

/**
 * Sorts the entries into pages and modules, and gives each module the pages that may load it.
 * A module loads on the pages of its binding. One without a binding loads on those of every binding.
 * A page without a binding loads no modules.
 */
export function pagesAndModules<T extends Entry>(entries: T[], folders: Folders) {
  const bindings = new Map(entries.map((entry) => [entry, bindingOf(entry, folders)]));
  const mayLoad = (page: T, module: T) => {
    const binding = bindings.get(page);
    return binding !== undefined && binding === (bindings.get(module) ?? binding);
  };
  const pages = entries.filter(({ id }) => liesIn(folders.pages, id));
  const modules = entries
    .filter((entry) => !pages.includes(entry))
    .map((module) => ({ ...module, pages: pages.filter((page) => mayLoad(page, module)) }));
  return { pages, modules };
}
