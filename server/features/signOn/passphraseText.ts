import { createDecipheriv, createHash } from 'node:crypto';

/** Derives the key and the initialisation vector from the passphrase by repeated MD5. */
export function keyAndVector(passphrase: string, salt: Buffer) {
  let bytes = Buffer.alloc(0);
  while (bytes.length < 48) {
    const hash = createHash('md5').update(bytes.subarray(-16)).update(passphrase).update(salt);
    bytes = Buffer.concat([bytes, hash.digest()]);
  }
  return { key: bytes.subarray(0, 32), vector: bytes.subarray(32) };
}

/** Decrypts the output of `openssl enc -aes-256-cbc -md md5 -a -A`. Returns undefined if that fails. */
export function openPassphraseText(text: string, passphrase: string): string | undefined {
  const bytes = Buffer.from(text, 'base64');
  if (bytes.subarray(0, 8).toString() !== 'Salted__') return undefined;
  const { key, vector } = keyAndVector(passphrase, bytes.subarray(8, 16));
  const decipher = createDecipheriv('aes-256-cbc', key, vector);
  try {
    return Buffer.concat([decipher.update(bytes.subarray(16)), decipher.final()]).toString();
  } catch {
    return undefined;
  }
}
