import { isArray, isObject } from './kinds';

export const encode = (value: unknown): string => JSON.stringify(value) ?? 'null';

export const decode = (text: string) => JSON.parse(text);

function pair(name: string, value: unknown): string {
  const text = isObject(value) ? encode(value) : String(value ?? '');
  return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`;
}

/**
 * Encodes the fields of all requests, whether encrypted or not. A list becomes one pair for each
 * value.
 */
export const urlEncode = (record: Record<string, unknown>): string =>
  Object.entries(record)
    .flatMap(([name, value]) =>
      isArray(value) ? value.map((one) => pair(name, one)) : pair(name, value),
    )
    .join('&');

/** Returns the query parameter of a page address, or the empty text. */
export const queryParameter = (search: string, name: string): string =>
  new URLSearchParams(search).get(name) ?? '';
