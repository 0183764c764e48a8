import { isArray, isEmpty, isFunction } from '../values/kinds';
import { holderOf, publish } from './publish';
import { createRegistry } from './registry';

declare global {
  var VGH: typeof globalHandlers;
}

const entries: Record<string, unknown> = Object.create(null);

const { registerHandler, getHandler } = createRegistry<[id: string], unknown, object>(
  (id) => id,
  () => ({}),
  (value) => !isEmpty(value),
  entries,
);

/** Handlers and data with ids that the framework or a screen knows. */
const globalHandlers = {
  registerHandler(id: string, entry: unknown, isRefused?: boolean): void {
    if (!isRefused) registerHandler(id, entry);
  },
  getHandler,
  /**
   * Returns the value as it was registered, for callers that need to distinguish false from a
   * missing value.
   */
  getData: (id: string): unknown => entries[id],
  executeHandler(id: string, given?: unknown, scope?: unknown): unknown {
    const entry = getHandler(id);
    if (!isFunction(entry)) return entry;
    return entry.apply(scope, (isArray(given) ? given : [given]) as never[]);
  },
};

export { globalHandlers as VGH };

publish('vq.globalhandlers', holderOf(globalHandlers));
globalThis.VGH = globalHandlers;
