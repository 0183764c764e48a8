import '#core/server/encryption/encryptionHandler';
import { vq } from '#core/root';
import { replace } from '../../replace';

/** Lets the page of the running test agree on a key with a marketplace that has all requests sealed. */
export function sealRequests(): void {
  const handler = Object.assign(new vq.security.EncryptionHandler(), {
    _publicKeyURL: '/fulfilment/gpk',
    _handshakeURL: '/fulfilment/hs',
  });
  replace(vq, 'encryptHandler', handler);
}
