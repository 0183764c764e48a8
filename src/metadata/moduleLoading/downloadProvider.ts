import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';

type ProviderOperations = typeof downloadProvider;

declare global {
  interface VqDownloadProvider extends ProviderOperations {}
}

/** Maps the keys that callers use to the modules that they need. */
export type ModuleTable = Record<string, string | string[]>;

/** Each binding registers its own table, under its name in upper case. */
export const moduleTables: Record<string, ModuleTable> = Object.create(null);
let downloadConstantObj: ModuleTable = {};

export function registerModuleTable(framework: string, table: ModuleTable): void {
  moduleTables[framework] = table;
}

/**
 * Returns the modules of the current binding for a key. An unknown key is itself the id of a
 * module.
 */
export const downloadProvider = {
  getConstant: (key: string): string | string[] =>
    (Object.hasOwn(downloadConstantObj, key) && downloadConstantObj[key]) || key,

  isVarnelDefaultConstant: (key: string): boolean => downloadProvider.getConstant(key) !== key,

  getMergedArray(keys: string[]): string[] {
    if (isArray(keys)) return keys.flatMap(downloadProvider.getConstant).filter(Boolean);
    LOGGER.log('Unexpected object here..Array expected');
    return [];
  },

  reInitConstantobj(): void {
    const framework = needs.systemPreferences.getFramework() ?? '';
    downloadConstantObj = moduleTables[framework.toUpperCase()] ?? {};
  },
};

downloadProvider.reInitConstantobj();
vq.downloadProvider = downloadProvider;
