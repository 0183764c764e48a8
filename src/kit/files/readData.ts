import { decode } from '#core/values/encoding';

/** Returns the data that a server has sent in place of a document, if there are any. */
export function readData(text: string): object | undefined {
  try {
    return /^\s*{/.test(text) ? decode(text) : undefined;
  } catch {
    return undefined;
  }
}
