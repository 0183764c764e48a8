import { isArray, isObject } from './kinds';

export const encode = (value: unknown): string => JSON.stringify(value) ?? 'null';

export const decode = (text: string) => JSON.parse(text);

function pair(name: string, value: unknown): string {
  const text = isObject(value) ? encode(value) : String(value ?? '');
  return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`;
}

/** The one form encoding, for plain and sealed requests alike: lists become repeated pairs. */
export const urlEncode = (record: Record<string, unknown>): string =>
  Object.entries(record)
    .flatMap(([name, value]) =>
      isArray(value) ? value.map((one) => pair(name, one)) : pair(name, value),
    )
    .join('&');

/** Returns the query parameter of a page address, or the empty text. */
export const queryParameter = (search: string, name: string): string =>
  new URLSearchParams(search).get(name) ?? '';
