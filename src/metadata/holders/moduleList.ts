import { apply } from '#core/values/copy';
import { metadataCache } from '../cache/metadataCache';
import { settingHolder, unset } from '../preferences/settingHolder';

declare global {
  interface VqMetadata {
    jsfilesLoader: typeof moduleList;
  }
}

export interface ModuleEntry {
  /** The path below the context root. */
  URL: string;
  /** The modules that must be loaded first, in this order. A server may write an empty text for none. */
  DPNDS?: string[] | '' | null;
  /** With "Y", the files must run one after the other. */
  preserveOrder?: string;
}

type ModuleEntries = Record<string, ModuleEntry | undefined>;

let contextRoot = '';
let modules: ModuleEntries = Object.create(null);

/**
 * Returns one text for each module to load. The module itself is last. For an unknown module, the
 * text is empty.
 */
function addressesOf(moduleId: string, askedFor: string[] = []): string[] {
  const entry = modules[moduleId];
  if (!entry) return [''];
  const asking = [...askedFor, moduleId];
  return [
    ...(entry.DPNDS || [])
      .filter((needed) => !asking.includes(needed))
      .flatMap((needed) => addressesOf(needed, asking)),
    contextRoot + entry.URL,
  ];
}

/** Knows the addresses of a module's files, and of the modules on which it depends. */
export const moduleList = {
  ...settingHolder({ getTotalCount: unset<number>() }),

  /** The list also contains the context root. */
  setJsFilesLoaderMetadata(list: Record<string, ModuleEntry | string | null>): void {
    const { URL_CONTEXT_ROOT, ...entries } = list;
    contextRoot = String(URL_CONTEXT_ROOT ?? '');
    modules = apply(Object.create(null), entries);
  },

  getJsMetaData: (moduleId: string): string => addressesOf(moduleId).join(','),

  isOrderRequired: (moduleId: string): string | undefined => {
    const entry = modules[moduleId];
    return entry ? entry.preserveOrder : 'N';
  },
};

Object.assign(metadataCache, { jsfilesLoader: moduleList });
