import { LOGGER } from '../log/logger';
import { isFunction } from '../values/kinds';

export interface Registry<Key extends unknown[], Entry, None> {
  registerHandler(...given: [...key: Key, entry: Entry | null]): void;
  getHandler(...key: Key): Entry | None;
  /**
   * If the entry is a function, runs it with the configuration. Returns any other entry unchanged.
   */
  executeHandler(...given: [...key: Key, configuration?: unknown]): unknown;
}

/**
 * A misspelt event or function is undefined, and nothing else tells a script why its handler never
 * runs.
 */
export function warnOfGap(given: unknown[]): void {
  if (given.includes(undefined)) LOGGER.warn('This handler lacks an id, event or function:', given);
}

const isPresent = (value: unknown): boolean => value !== undefined && value !== null;

/**
 * Creates a registry, in which code registers entries under a key and the framework looks them up.
 * The number of parameters of `key` determines how many arguments form the key. `none` is the
 * result if there is no entry.
 */
export function createRegistry<Key extends unknown[], Entry, None>(
  key: (...parts: Key) => string,
  none: () => None,
  isEntry: (value: unknown) => boolean = isPresent,
  entries: Record<string, unknown> = Object.create(null),
): Registry<Key, Entry, None> {
  const keyOf = (given: unknown[]) => key(...(given.slice(0, key.length) as Key));
  const find = (given: unknown[]) => {
    const entry = entries[keyOf(given)];
    return isEntry(entry) ? entry : undefined;
  };
  return {
    registerHandler: (...given) => {
      warnOfGap(given.slice(0, key.length + 1));
      entries[keyOf(given)] = given[key.length];
    },
    getHandler: (...given) => (find(given) as Entry | undefined) ?? none(),
    executeHandler: (...given) => {
      const entry = find(given) ?? {};
      return isFunction(entry) ? entry(given[key.length] as never) : entry;
    },
  };
}
