import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import type { EncryptionHandler } from '#core/server/encryption/encryptionHandler';
import { getDomainUrl, setting } from '../settings/settings';

/** Returns true if the server encrypts its answer to the login. */
export const isNeedEncryptionForLogin = (): boolean =>
  setting('login-encryption-required') === 'true';

/**
 * Agrees on a key with the server, unless there is one already. Resolves with the problem, if any.
 */
export async function triggerLoginEncryption(): Promise<string | undefined> {
  try {
    if (!vq.encryptHandler) {
      await import('#core/server/encryption/startKeyExchange');
      prepare(vq.encryptHandler as unknown as EncryptionHandler);
    }
    return await new Promise((resolve) => vq.startKeyExchange?.(resolve));
  } catch (error) {
    LOGGER.error('The encryption could not be loaded', error);
    return '';
  }
}

/**
 * The page signs on before the server's preferences arrive, which would otherwise contain these
 * settings.
 */
function prepare(handler: EncryptionHandler): void {
  handler.keyRoad = () => ({
    publicKeyAddress: atServer(handler._publicKeyURL),
    handshakeAddress: atServer(handler._handshakeURL),
    pinned: needs.pinnedRequests,
    storesPublicKey: false,
  });
  needs.systemPreferences.setNeedEncryption?.(true);
}

const atServer = (path: string): string =>
  /^https?:/.test(path) ? path : joinAddress(getDomainUrl(), path);

Object.assign(globalThis, { isNeedEncryptionForLogin, triggerLoginEncryption });
