import { vq } from '#core/root';

declare global {
  interface VqLib {
    /** A page may encrypt its addresses. */
    secure?: { encrypt(text: string): string; decrypt(text: string): string };
  }
}

/** Returns the text of a URL hash. */
export function textOfHash(hash: string): string {
  const text = hash.slice(hash.indexOf('#') + 1);
  return text && (vq.lib.secure?.decrypt(text) ?? text);
}

export const hashOfText = (text: string): string =>
  `#${text && (vq.lib.secure?.encrypt(text) ?? text)}`;

/** An address without pairs, such as "#prices", names a place in a text. The pairs may be encrypted. */
export const namesScreen = (hash: string): boolean =>
  !/^#[^=]+$/.test(hash) || textOfHash(hash).includes('=');
