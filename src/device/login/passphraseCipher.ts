import { cbc } from '@noble/ciphers/aes.js';
import { bytesOf, deriveKey, newSalt, readLocked, textOf, writeLocked } from './passphraseText';

function cipher(passphrase: string, salt: Uint8Array) {
  const { key, vector } = deriveKey(passphrase, salt);
  return cbc(key, vector);
}

export function lock(text: string, passphrase: string): string {
  const salt = newSalt();
  return writeLocked(salt, cipher(passphrase, salt).encrypt(bytesOf(text)));
}

/** Throws if the text was encrypted with another passphrase, or not at all. */
export function unlock(locked: string, passphrase: string): string {
  const { salt, sealed } = readLocked(locked);
  return textOf(cipher(passphrase, salt).decrypt(sealed));
}
