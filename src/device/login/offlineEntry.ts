/*
 * Lets a user log in without a network by comparing a slow hash of the typed password with one
 * kept in browser storage. A successful save replaces the single entry, so only the last saved
 * user can enter this way. The password itself is not stored.
 */
import { bytesToHex, hexToBytes } from '@noble/ciphers/utils.js';
import { LOGGER } from '#core/log/logger';
import { decode, encode } from '#core/values/encoding';

/** The last successful login, with which the same user can open the app without a network. */
interface KeptLogin {
  userId: string;
  salt: string;
  rounds: number;
  hash: string;
}

const key = 'offlineLogin';

/** A thief of the stored data needs this many rounds for every guess. */
const rounds = 600_000;

export async function keepLogin(userId: string, password: string): Promise<void> {
  try {
    const salt = bytesToHex(crypto.getRandomValues(new Uint8Array(16)));
    const hash = await slowHash(password, salt, rounds);
    localStorage.setItem(key, encode({ userId, salt, rounds, hash } satisfies KeptLogin));
  } catch (error) {
    // A failed save also drops the earlier entry, so an outdated password cannot keep working.
    localStorage.removeItem(key);
    LOGGER.error('There will be no login without a network', error);
  }
}

export async function isKeptLogin(userId: string, password: string): Promise<boolean> {
  try {
    const kept: KeptLogin | null = decode(localStorage.getItem(key) ?? 'null');
    if (kept?.userId !== userId) return false;
    // Salt and rounds come from the entry, so it can still be checked after the constant changes.
    return (await slowHash(password, kept.salt, kept.rounds)) === kept.hash;
  } catch {
    return false;
  }
}

async function slowHash(password: string, salt: string, iterations: number): Promise<string> {
  const { subtle } = crypto;
  const typed = new TextEncoder().encode(password);
  const material = await subtle.importKey('raw', typed, 'PBKDF2', false, ['deriveBits']);
  const way = { name: 'PBKDF2', hash: 'SHA-256', salt: hexToBytes(salt), iterations };
  return bytesToHex(new Uint8Array(await subtle.deriveBits(way, material, 256)));
}
