import '#core/server/encryption/encryptionHandler';
import { vq } from '#core/root';
import { replace } from '../../replace';

/** Exchanges a key between the page of the running test and a marketplace that requires sealed requests. */
export function sealRequests(): void {
  const handler = Object.assign(new vq.security.EncryptionHandler(), {
    _publicKeyURL: '/fulfilment/gpk',
    _handshakeURL: '/fulfilment/hs',
  });
  replace(vq, 'encryptHandler', handler);
}
