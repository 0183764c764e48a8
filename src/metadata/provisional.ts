/*
 * Puts simple services on vq as soon as the module loads: setting holders, a record cache and a
 * few hooks that do nothing. Each holder keeps its own values in memory, while cached records go
 * to localStorage and outlast a reload. A script loader on globalThis remembers which ids it has
 * already requested.
 */
import {
  defaultPreferences,
  defaultSystemPreferences,
  defaultWorkspace,
  type MetadataCache,
} from '../core/needs';
import { vq } from '../core/root';
import { getScripts } from '../core/startup/scripts';

// Stand-ins for the metadata services, until those are there.

type Members = Record<string, unknown>;

/** Two settings that are set under another name than they are asked for. */
const askedAs: Record<string, string> = { ApplicaionLayout: 'Layout', ControllerUrl: 'Controller' };

/** Keeps what any `set…` call gives, and answers the matching `get…` or `is…`. */
function holder(defaults: object = {}): object {
  const settings: Members = {};
  return new Proxy(settings, {
    get(_target, name: string) {
      // 'setDateFormat' splits into 'set' and 'DateFormat'. A name without such a verb, such as
      // 'then', gives undefined, so await does not take a holder for a promise.
      const [, verb, given = ''] = /^(get|is|set)(.+)$/.exec(name) ?? [];
      if (!verb) return undefined;
      const setting = askedAs[given] ?? given;
      if (verb !== 'set') {
        const byDefault = (defaults as Record<string, () => unknown>)[name];
        // A stored false or 0 is kept, since only null and undefined fall through to the default
        // and then to null.
        return () => settings[setting] ?? byDefault?.() ?? null;
      }
      return (value: unknown) => {
        settings[setting] = value;
      };
    },
  });
}

const storageKey = (type: string, id: string) => `metadata.${type}.${id}`;

const cache: MetadataCache = {
  getMetaData(type, id, callback, scope) {
    // The callback runs later even though localStorage answers at once, so callers can rely on one
    // order.
    setTimeout(() => callback.call(scope, localStorage.getItem(storageKey(type, id)) ?? ''));
  },
  storeMetaData(type, { id, value }, callback, scope) {
    localStorage.setItem(storageKey(type, id), String(value));
    setTimeout(() => callback.call(scope, true, value));
  },
};

const requested = new Set<string>();

Object.assign(vq, {
  preferences: holder(defaultPreferences),
  systempreferences: holder(defaultSystemPreferences),
  workspace: { metadata: holder(defaultWorkspace) },
  globalcurrency: { metadata: holder({ getCurrDecimalPlaceList: () => ({}) }) },
  entitlement: holder(),
  metadata: {
    ...cache,
    jsfilesLoader: holder(),
    menu: { initalize() {} },
    appcontainer: holder(),
  },
  downloadProvider: { reInitConstantobj() {} },
  templateManager: { reInitIsJsFile() {} },
});

globalThis.WUXDOWNLOADMGR = {
  requestScripts(node, callback) {
    // Takes one id or a list. Ids are marked before their scripts have loaded, so a later call
    // does not request them again.
    const missing = [node].flat().filter((id) => !requested.has(id));
    for (const id of missing) requested.add(id);
    getScripts(
      missing.map((id) => `fulfilment/module/${id}.js`),
      () => callback?.(),
    );
  },
};
