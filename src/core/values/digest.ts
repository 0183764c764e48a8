import { md5 } from './md5';

const hex = (byte: number): string => byte.toString(16).padStart(2, '0');

/**
 * Returns a mark that tells texts apart without naming them. Anybody can find out a short text by trying, so no password
 * may be stored in this way.
 */
export const digestOf = (text: unknown): string =>
  Array.from(md5(new TextEncoder().encode(String(text))), hex).join('');
