import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import type { EncryptionHandler } from '#core/server/encryption/encryptionHandler';
import { container } from '../container/container';
import { getDomainUrl, setting } from '../settings/settings';

/** Returns true when the server seals its answer to the login. */
export const isNeedEncryptionForLogin = (): boolean =>
  setting('login-encryption-required') === 'true';

/** Agrees with the server on a key, unless that has been done. Gives the problem when there is one. */
export async function triggerLoginEncryption(): Promise<string | undefined> {
  try {
    if (!vq.encryptHandler) {
      await import(/* @vite-ignore */ `${container.pageRoot}fulfilment/module/VQ_ENCRYPTION.js`);
      prepare(vq.encryptHandler as unknown as EncryptionHandler);
    }
    return await new Promise((resolve) => vq.startKeyExchange?.(resolve));
  } catch (error) {
    LOGGER.error('The encryption could not be loaded', error);
    return '';
  }
}

/**
 * The page signs on before the server's preferences come, which would otherwise supply these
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
