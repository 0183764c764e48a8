/*
 * Stores named values for the session, as text in the session storage or, without one, as they are
 * in a map. Writing, reading and removing each choose the place anew, so all three agree as long
 * as the storage's presence doesn't change.
 */
import { LOGGER } from '#core/log/logger';
import { decode, encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';

/** Replaces the storage in web views that have none. */
const memory = new Map<unknown, unknown>();

const storage = (): Storage | undefined => globalThis.sessionStorage;

/**
 * The prefix sets these entries apart from others in the same storage; the map in memory uses the
 * bare name.
 */
const keyOf = (name: string): string => `zav_${name}`;

function isName(name: unknown): name is string {
  if (!isString(name)) LOGGER.error(`Key Should be String but actual is ${typeof name}`);
  return isString(name);
}

/** Keeps a value until the user signs off, even when pages are closed or reloaded. */
export function setGlobal(name: string, value: unknown, asJson = false): void {
  const store = storage();
  // Memory takes the value unencoded and doesn't check the name, so `asJson` matters only for the
  // storage.
  if (!store) memory.set(name, value);
  else if (isName(name)) store.setItem(keyOf(name), asJson ? encode(value) : String(value));
}

export function getGlobal(name: string): string | null | undefined;
export function getGlobal(name: string, asObject: boolean): unknown;
export function getGlobal(name: string, asObject = false): unknown {
  const store = storage();
  if (!store) return memory.get(name);
  if (!isName(name)) return undefined;
  const text = store.getItem(keyOf(name));
  // Null means that there is no entry and must not reach the decoder.
  if (!asObject || text === null) return text;
  try {
    return decode(text);
  } catch {
    // The caller still gets the text, so a value that was stored without `asJson` isn't lost.
    LOGGER.error('Stored value is not an Object / unable to deserialize.');
    return text;
  }
}

export function removeGlobal(name: string): void {
  const store = storage();
  if (store) store.removeItem(keyOf(name));
  else memory.delete(name);
}
