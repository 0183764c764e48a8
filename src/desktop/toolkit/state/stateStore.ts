import { LOGGER } from '#core/log/logger';
import { decode, encode } from '#core/values/encoding';

const prefix = 'ys-';

/**
 * Stores the user's own arrangement, such as the columns of a list, until the session ends. An entry that can't be
 * stored or read counts as missing.
 */
export const stateStore = {
  get<Value>(key: string, fallback?: Value): Value | undefined {
    const text = sessionStorage.getItem(prefix + key);
    if (text === null) return fallback;
    try {
      return decode(text);
    } catch (error) {
      LOGGER.error(`The state of ${key} can't be read`, error);
      return fallback;
    }
  },

  set(key: string, value: unknown): void {
    try {
      sessionStorage.setItem(prefix + key, encode(value));
    } catch (error) {
      LOGGER.error(`The state of ${key} can't be kept`, error);
      stateStore.clear(key);
    }
  },

  clear(key: string): void {
    sessionStorage.removeItem(prefix + key);
  },

  keys: (): string[] =>
    Object.keys(sessionStorage)
      .filter((name) => name.startsWith(prefix))
      .map((name) => name.slice(prefix.length)),
};
