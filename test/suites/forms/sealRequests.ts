import '#core/server/encryption/encryptionHandler';
import { onTestFinished } from 'vitest';
import { vq } from '#core/root';

/** Lets the page of the running test agree on a key with a marketplace that has all requests sealed. */
export function sealRequests(): void {
  const { encryptHandler } = vq;
  vq.encryptHandler = Object.assign(new vq.security.EncryptionHandler(), {
    _publicKeyURL: '/fulfilment/gpk',
    _handshakeURL: '/fulfilment/hs',
  });
  onTestFinished(() => {
    vq.encryptHandler = encryptHandler;
  });
}
