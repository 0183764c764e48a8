import { container } from '../container/container';
import {
  bytesOf,
  deriveKey,
  newSalt,
  readLocked,
  textOf,
  writeLocked,
} from '../login/passphraseText';

/** With this key, a copy of the storage is useless on another phone. */
const passphrase = (): string => container.device?.uuid ?? '';

/**
 * The browser's own cipher needs no code of the app. Browsers don't offer it to pages that come without a certificate,
 * so only these load another.
 */
async function run(
  step: 'encrypt' | 'decrypt',
  salt: Uint8Array,
  bytes: Uint8Array<ArrayBuffer>,
): Promise<Uint8Array> {
  const { key, vector } = deriveKey(passphrase(), salt);
  const subtle: SubtleCrypto | undefined = crypto.subtle;
  if (!subtle) {
    const { cbc } = await import('@noble/ciphers/aes.js');
    return cbc(key, vector)[step](bytes);
  }
  const algorithm = 'AES-CBC';
  const imported = await subtle.importKey('raw', key, algorithm, false, [step]);
  return new Uint8Array(await subtle[step]({ name: algorithm, iv: vector }, imported, bytes));
}

export async function lockForDevice(text: string): Promise<string> {
  const salt = newSalt();
  return writeLocked(salt, await run('encrypt', salt, bytesOf(text)));
}

/** Rejects if the text was encrypted on another phone, or not at all. */
export async function unlockOnDevice(locked: string): Promise<string> {
  const { salt, sealed } = readLocked(locked);
  return textOf(await run('decrypt', salt, sealed));
}
