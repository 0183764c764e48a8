import path from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { bindingOf, type Entry, type Folders, pagesAndModules } from './entries.ts';
import { liesIn } from './liesIn.ts';

export interface SharingSettings extends Folders {
  /**
   * Pages that may load more than they import: what their modules import, and everything that the others share with
   * any home page, but for scripts that only act. This saves the other pages from loading many small files.
   */
  roomyPages?: string[];
  /** The modules that load with a page's first screen. */
  firstScreens?: Record<string, string[]>;
}

type Graph = Pick<Rolldown.PluginContext, 'getModuleIds' | 'getModuleInfo'>;

const nameOf = (id: string) => path.basename(id, '.ts');

/** Returns, for each source file that a page or its first screen imports, the name of its output file. */
function planSharedFiles(graph: Graph, folders: SharingSettings): Map<string, string> {
  const entryAt = (id: string): Entry => {
    const sources = new Set([id]);
    for (const source of sources) {
      for (const imported of graph.getModuleInfo(source)?.importedIds ?? []) sources.add(imported);
    }
    return { id, sources };
  };
  const entries = [...graph.getModuleIds()]
    .filter((id) => {
      const info = graph.getModuleInfo(id);
      return info?.isEntry || info?.dynamicImporters.length;
    })
    .sort()
    .map(entryAt);
  const { pages, modules } = pagesAndModules(entries, folders);
  const bindings = new Map(entries.map((entry) => [entry, bindingOf(entry, folders)]));
  const isRoomy = (page: Entry) => folders.roomyPages?.includes(nameOf(page.id));
  const opensWith = (page: Entry, { id }: Entry) =>
    folders.firstScreens?.[nameOf(page.id)]?.includes(nameOf(id));
  const homePages = pages.filter((page) => bindings.get(page));
  const firstModules = modules.filter((one) => pages.some((page) => opensWith(page, one)));
  const keepsItsFile = (id: string) =>
    firstModules.some((one) => one.id === id) ||
    (liesIn(folders.pages, id) && graph.getModuleInfo(id)?.isEntry);

  /** A script without exports acts on every page that loads it, such as by listening to keys. */
  const onlyActs = (id: string) =>
    id.endsWith('.ts') && graph.getModuleInfo(id)?.exports.length === 0;

  const plan = new Map<string, string>();
  const names = new Map<string, string>();
  for (const id of new Set([...pages, ...firstModules].flatMap(({ sources }) => [...sources]))) {
    if (keepsItsFile(id)) continue;
    const imports = (entry: Entry) => entry.sources.has(id);
    const importing = modules.filter(imports);
    const startsWith = (page: Entry) =>
      imports(page) ||
      importing.some((one) => (isRoomy(page) ? one.pages.includes(page) : opensWith(page, one)));
    const firstUsers = homePages.filter(startsWith);
    const isShared = !onlyActs(id) && firstUsers.length > 1 && !firstUsers.every(isRoomy);
    const itsPages = pages.filter(
      (page) => imports(page) || (isRoomy(page) && (startsWith(page) || isShared)),
    );
    const itsScreens = pages.filter(
      (page) => !itsPages.includes(page) && importing.some((one) => opensWith(page, one)),
    );
    const loading = [...itsPages, ...itsScreens];
    const itsModules = importing.filter(
      (one) => !one.pages.every((page) => loading.includes(page)),
    );
    // Code that only one binding uses is bundled with that binding, whatever its layer.
    const itsBindings = new Set(entries.filter(imports).map((entry) => bindings.get(entry)));
    const [binding] = itsBindings.size === 1 ? itsBindings : [];
    const idsOf = (users: Entry[]) => users.map((one) => one.id).join();
    const users = [binding, idsOf([...itsPages, ...itsModules]), idsOf(itsScreens)].join('|');
    const label = binding ? nameOf(binding) : loading.map((page) => nameOf(page.id)).join('-');
    const part = itsScreens.length ? 'first' : 'page';
    if (!names.has(users)) names.set(users, `${label}-${part}-${names.size}`);
    plan.set(id, names.get(users) as string);
  }
  return plan;
}

/**
 * Source files share an output file when they have the same users, so no page loads code that it does not import. The
 * bundler does that by itself, but it would split a page's code into a hundred files, one for each set of modules.
 * Here a module does not count as a user of files that its page or its first screen has already loaded.
 */
export function sharedFiles(folders: SharingSettings): Plugin {
  let plan = new Map<string, string>();
  return {
    name: 'shared-files',
    buildEnd(error) {
      if (!error) plan = planSharedFiles(this, folders);
    },
    outputOptions: (options) => ({
      ...options,
      codeSplitting: {
        includeDependenciesRecursively: false,
        groups: [{ debugName: 'pages', name: (id) => plan.get(id) ?? null }],
      },
    }),
  };
}
