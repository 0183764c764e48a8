import { md5 } from '#core/values/md5';

/**
 * The text form that the server shares with `openssl enc -aes-256-cbc -md md5 -a -A`: a mark, the
 * salt and the encrypted text, in Base64. Key and initialisation vector are made from the
 * passphrase and the salt.
 */
const mark = 'Salted__';
const saltBytes = 8;
const keyBytes = 32;
const vectorBytes = 16;

export const bytesOf = (text: string): Uint8Array<ArrayBuffer> => new TextEncoder().encode(text);

/** Throws if the bytes are no text, as after an attempt with another passphrase. */
export const textOf = (bytes: Uint8Array): string =>
  new TextDecoder('utf-8', { fatal: true }).decode(bytes);

export const newSalt = (): Uint8Array => crypto.getRandomValues(new Uint8Array(saltBytes));

export function deriveKey(passphrase: string, salt: Uint8Array) {
  const secret = [...bytesOf(passphrase), ...salt];
  const derived: number[] = [];
  let last: Uint8Array = new Uint8Array();
  while (derived.length < keyBytes + vectorBytes) {
    last = md5(Uint8Array.from([...last, ...secret]));
    derived.push(...last);
  }
  return {
    key: Uint8Array.from(derived.slice(0, keyBytes)),
    vector: Uint8Array.from(derived.slice(keyBytes)),
  };
}

/** Converts the bytes one by one, because a long answer has more bytes than a function can have arguments. */
export const writeLocked = (salt: Uint8Array, sealed: Uint8Array): string =>
  btoa(mark + Array.from([...salt, ...sealed], (byte) => String.fromCharCode(byte)).join(''));

export function readLocked(locked: string) {
  const bytes = Uint8Array.from(atob(locked), (character) => character.charCodeAt(0));
  const start = mark.length + saltBytes;
  return { salt: bytes.slice(mark.length, start), sealed: bytes.slice(start) };
}
