import { cbc } from '@noble/ciphers/aes.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { md5 } from '@noble/hashes/legacy.js';

/**
 * The text form that the server shares with `openssl enc -aes-256-cbc -md md5 -a -A`: a mark, the
 * salt and the encrypted text, in Base64. Key and initialisation vector are made from the
 * passphrase and the salt.
 */
const mark = utf8ToBytes('Salted__');
const saltBytes = 8;
const keyBytes = 32;
const vectorBytes = 16;

export function lock(text: string, passphrase: string): string {
  const salt = randomBytes(saltBytes);
  const sealed = cipher(passphrase, salt).encrypt(utf8ToBytes(text));
  return btoa(binaryText(concatBytes(mark, salt, sealed)));
}

/** Throws if the text was encrypted with another passphrase, or not at all. */
export function unlock(locked: string, passphrase: string): string {
  const bytes = Uint8Array.from(atob(locked), (character) => character.charCodeAt(0));
  const start = mark.length + saltBytes;
  const salt = bytes.subarray(mark.length, start);
  const opened = cipher(passphrase, salt).decrypt(bytes.subarray(start));
  return new TextDecoder('utf-8', { fatal: true }).decode(opened);
}

function cipher(passphrase: string, salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  let derived = new Uint8Array();
  let last = new Uint8Array();
  while (derived.length < keyBytes + vectorBytes) {
    last = md5(concatBytes(last, secret));
    derived = concatBytes(derived, last);
  }
  return cbc(derived.subarray(0, keyBytes), derived.subarray(keyBytes));
}

/**
 * Converts the bytes one by one, because a long answer has more bytes than a function can have
 * arguments.
 */
const binaryText = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
