import { LOGGER } from '../../log/logger';
import { needs } from '../../needs';
import { vq } from '../../root';
import { EncryptionHandler } from './encryptionHandler';

declare global {
  interface VqRoot {
    /** Defined once the encryption module has loaded. */
    startKeyExchange?: typeof startKeyExchange;
  }
  var encryptLogin: (element: Element) => string;
}

vq.encryptHandler ??= new EncryptionHandler();
const handler = vq.encryptHandler;

/**
 * The app continues in any case: its requests wait for the key, or fail. The callback gets the
 * problem, if there is one.
 */
export function startKeyExchange(done: (problem?: string) => void = () => {}): void {
  if (needs.systemPreferences.isNeedEncryption() && !handler.isInitialized()) {
    handler.setup(
      () => {
        LOGGER.info(
          'Key exchange completed successfully. All subsequent communication will be encrupted.',
        );
        done();
      },
      (problem) => {
        LOGGER.error('Key exchange failed. The application may not load smoothly');
        done(problem);
      },
    );
  } else {
    LOGGER.info(
      'Either encryption has been disabled or Key exchange has already been completed successfully.',
    );
    done();
  }
}

vq.startKeyExchange = startKeyExchange;
globalThis.encryptLogin = (element) => handler.encryptForm(element);
startKeyExchange();
