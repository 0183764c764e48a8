import { cbc } from '@noble/ciphers/aes.js';
import { bytesToHex, hexToBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { PKCS1_KEM } from 'micro-rsa-dsa-dh/rsa.js';

const keyBytes = 16;

/** Keys are sent and compared as hexadecimal texts. */
export const newKeyText = (): string => bytesToHex(randomBytes(keyBytes));

export const parseKey = (keyText: string): Uint8Array => hexToBytes(keyText);

/** The server expects the key itself as the initialisation vector. */
const cipher = (key: Uint8Array) => cbc(key, key);

export const encryptToHex = (text: string, key: Uint8Array): string =>
  bytesToHex(cipher(key).encrypt(utf8ToBytes(text)));

export const decryptBase64 = (sealed: string, key: Uint8Array): string =>
  new TextDecoder().decode(cipher(key).decrypt(base64ToBytes(sealed)));

/**
 * Encrypts a text so that only the owner of the public key can read it. The key is the JSON text of
 * its two numbers.
 */
export function encryptFor(publicKey: string, text: string): string {
  const { n, e } = JSON.parse(publicKey);
  const key = { n: BigInt(`0x${n}`), e: BigInt(`0x${e}`) };
  return bytesToHex(PKCS1_KEM.encrypt(key, utf8ToBytes(text)));
}

function base64ToBytes(text: string): Uint8Array {
  const characters = atob(text);
  const bytes = new Uint8Array(characters.length);
  for (let index = 0; index < bytes.length; index++) bytes[index] = characters.charCodeAt(index);
  return bytes;
}
