import { LOGGER } from '../../log/logger';
import { needs } from '../../needs';
import { vq } from '../../root';
import { EncryptionHandler } from './encryptionHandler';

declare global {
  var encryptLogin: (element: Element) => string;
}

vq.encryptHandler ??= new EncryptionHandler();
const handler = vq.encryptHandler;

/** The app goes on either way: its requests wait for the key, or fail. */
export function startKeyExchange(): void {
  if (needs.systemPreferences.isNeedEncryption() && !handler.isInitialized()) {
    handler.setup(
      () =>
        LOGGER.info(
          'Key exchange completed successfully. All subsequent communication will be encrupted.',
        ),
      () => LOGGER.error('Key exchange failed. The application may not load smoothly'),
    );
  } else {
    LOGGER.info(
      'Either encryption has been disabled or Key exchange has already been completed successfully.',
    );
  }
}

globalThis.encryptLogin = (element) => handler.encryptForm(element);
startKeyExchange();
